import { Component, inject, input, OnInit } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { arrowBack, thumbsUp } from 'ionicons/icons';
import { LoadFrame } from '../../components/lists/load-frame';
import { Loaded } from '../../components/lists/loaded';
import { pageFrame } from '../../components/page-frame';
import { PersonPicture } from '../../components/people/person-picture';
import { nestedList } from '../../models/read';
import { User } from '../../models/user';
import { thisPage } from '../../navigation/this-page';
import { OccurrenceService } from '../../services/occurrence.service';
import { SessionService } from '../../services/session.service';

/** The people who liked an occurrence. */
@Component({
  selector: 'likers-modal',
  imports: [pageFrame, IonItem, IonList, LoadFrame, PersonPicture],
  templateUrl: './likers.page.html',
  styleUrl: './likers.page.css',
})
export class LikersModal implements OnInit {
  readonly occurrenceId = input.required<string>();

  readonly page = thisPage();
  private readonly session = inject(SessionService);
  private readonly occurrences = inject(OccurrenceService);
  protected readonly icons = { arrowBack, thumbsUp };
  protected readonly likers = new Loaded({ load: () => this.getLikers() });

  ngOnInit() {
    void this.likers.load();
  }

  private async getLikers() {
    const condo = this.session.condo()?._id ?? '';
    const picture = { path: 'picture', select: 'url thumbnail type format name' };
    const { likers } = await this.occurrences.getOccurrenceById(condo, this.occurrenceId(), {
      $populate: [{ path: 'likers', select: 'firstName lastName picture', populate: [picture] }],
    });
    return nestedList(User, likers);
  }
}
