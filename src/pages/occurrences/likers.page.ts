/*
 * Loads the people who liked an occurrence and offers them to the template. The modal receives
 * only the identifier, so it fetches the occurrence and takes the likers from it.
 */
import { Component, inject, input } from '@angular/core';
import { thumbsUp } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { nestedList } from '../../models/read';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { OccurrenceService } from '../../services/occurrence.service';
import { personAt } from '../../services/queries';

/** The people who liked an occurrence. */
@Component({
  selector: 'likers-modal',
  imports: [recordPage],
  templateUrl: './likers.page.html',
})
export class LikersModal {
  readonly occurrenceId = input.required<string>();

  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  protected readonly icons = { thumbsUp };
  /**
   * The loader is a function because the required input cannot be read yet during construction.
   */
  protected readonly likers = new Loaded({ timeoutMs: Infinity, load: () => this.getLikers() });

  private async getLikers() {
    // Asks for the likers to be filled in as people, since the list below is built of User
    // objects.
    const { likers } = await this.occurrences.getOccurrenceById(this.here.condoId, this.occurrenceId(), {
      $populate: [personAt('likers')],
    });
    return nestedList(User, likers);
  }
}
