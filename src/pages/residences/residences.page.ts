import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { add, homeOutline, refresh, settingsOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { plainPage } from '../../components/page-imports';
import type { Notification } from '../../models/notification';
import { idOf } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { withTimeout } from '../../services/http/timeout';
import { PushNotificationService } from '../../services/push-notification.service';
import { matching } from '../../services/queries';
import { ResidenceService } from '../../services/residence.service';
import { escapePattern } from '../../util/accents';
import { UnitRow } from './unit-row';

const PAGE_SIZE = 50;

/** The units of the condominium, in two lists: those that somebody asks to join, and all others. */
@Component({
  selector: 'condo-residences-page',
  templateUrl: './residences.page.html',
  imports: [plainPage, UnitRow],
})
export class CondoResidencesPage implements OnInit {
  readonly notifications = input<readonly Notification[]>([]);

  private readonly here = inject(Here);
  private readonly service = inject(ResidenceService);
  private readonly push = inject(PushNotificationService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  protected readonly searchTerm = signal('');
  /** One request loads them: no further pages follow. */
  protected readonly residenceRequesters = new PagedList<Residence>({
    size: Infinity,
    timeoutMs: Infinity,
    load: () =>
      this.service.getResidences(this.here.condoId, {
        'requesters.0': { $exists: true },
        $limit: PAGE_SIZE,
        $sort: 'identification',
      }),
  });
  protected readonly residences = new PagedList<Residence, string>({
    size: PAGE_SIZE,
    filter: this.searchTerm,
    timeoutMs: Infinity,
    load: (page, text) => {
      const request = () =>
        this.service.getResidences(this.here.condoId, {
          'requesters.0': { $exists: false },
          $sort: 'identification',
          ...page,
          $and: text ? [{ $or: [{ identification: matching(escapePattern(text.trim())) }] }] : [],
        });
      // The user waits for the first page however long it takes. A further one can be asked for again.
      return page.$page ? withTimeout(request) : request();
    },
  });
  protected readonly heading = computed(() => {
    const lists = [this.residenceRequesters, this.residences];
    const total = lists.reduce((sum, list) => sum + (list.total() ?? 0), 0);
    const name = this.here.label('residence', { plural: true, capital: true });
    return lists.some(list => list.items().length) ? `${name} (${total})` : name;
  });
  protected readonly hasWriteAccess = computed(() => this.here.user().isManager());
  protected readonly icons = { homeOutline, refresh, settingsOutline };

  ngOnInit() {
    const ids = this.notifications().map(idOf);
    if (ids.length) this.push.readNotifications(ids);
  }

  ionViewWillEnter() {
    this.residenceRequesters.enter();
    this.residences.enter();
  }

  protected showResidencesConfig() {
    return this.pages.openModal('ModalResidencesConfig');
  }

  protected showResidenceCreationOptions() {
    return this.dialogs.showActions([
      { text: `Criar um(a) ${this.here.label('residence')}`, icon: add, callback: () => this.addResidence() },
      {
        text: `Criar várias ${this.here.label('residence', { plural: true })}`,
        icon: add,
        shouldShow: this.here.condo().isApartmentCondo(),
        callback: () => this.pages.push('ResidenceWizardStepOnePage'),
      },
    ]);
  }

  private async addResidence() {
    await this.pages.openModal('CreateResidenceModal');
    await this.residences.resume();
  }
}
