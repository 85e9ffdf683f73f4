/*
 * Lists the liberations of the user's units and lets the user filter, edit, cancel, delete and
 * share them. The form holds the filter, query turns it into conditions, and LiberationFeed loads
 * the list with them. Changing the form doesn't load anything by itself here: reloadFromFilter and
 * resetFilter do that. Cancelling and deleting go through Actions with a confirmation and then
 * adjust the row in the list instead of loading it again. AccessKeys decides whether keys are in
 * use, which also rules out editing.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import {
  chatbubblesOutline,
  close,
  closeCircleOutline,
  createOutline,
  logoWhatsapp,
  personAddOutline,
  settingsOutline,
  trashOutline,
} from 'ionicons/icons';
import { CountButton } from '../../components/occurrences/count-button';
import { OccurrenceCard } from '../../components/occurrences/occurrence-card';
import { STATUS_TONES } from '../../components/occurrences/status-tones';
import { listPage } from '../../components/page-imports';
import { CondoContact } from '../../models/contact';
import { Notification } from '../../models/notification';
import { GateOccurrence } from '../../models/occurrence';
import { idOf, without } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { PERSONAL_DATA } from '../../services/contact-queries';
import type { Query } from '../../services/http/query';
import { OccurrenceService } from '../../services/occurrence.service';
import { filesAt, personAt } from '../../services/queries';
import { formatDate } from '../../util/dates';
import { AccessKeys } from './access-keys';
import { LiberationFeed } from './liberation-feed';
import { LiberationTerms } from './liberation-terms';

const INITIAL_FILTER = {
  opened: true,
  canceledExpired: false,
  shouldCall: 'all',
  visitors: [] as CondoContact[],
};

/**
 * The related data that each query asks for. It doesn't depend on the filter, so one list serves
 * all queries.
 */
const $populate = [
  filesAt('pictures'),
  '_comments',
  personAt('createdBy'),
  { path: 'residence', select: 'address number identification type' },
  personAt('userContacts'),
  personAt('condoContacts', PERSONAL_DATA),
];

/** The liberations of the user's own units: which visitors they announced to the gate. */
@Component({
  selector: 'page-access-liberation',
  templateUrl: './liberations.page.html',
  styles: `
    .visitors {
      --name-weight: 500;
      margin-block: 4px;
    }
  `,
  imports: [listPage, CountButton, LiberationTerms, OccurrenceCard],
})
export class AccessLiberationPage {
  readonly notifications = input<readonly Notification[]>([]);

  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected readonly icons = { chatbubblesOutline, close, logoWhatsapp, personAddOutline, settingsOutline };
  protected readonly tones = STATUS_TONES;
  protected readonly formatDate = formatDate;
  protected readonly shouldCallFilterValues = [
    { value: 'yes', text: 'Sim' },
    { value: 'no', text: 'Não' },
    { value: 'all', text: 'Todos' },
  ];
  protected readonly filter = form(signal(INITIAL_FILTER));
  /**
   * AccessKeys calls inject, so it has to be created in a field initializer or the constructor.
   */
  protected readonly keys = new AccessKeys();
  /**
   * This must come after notifications, whose signal is passed on at once. query runs only when
   * the feed calls it, so it can rely on the form above.
   */
  protected readonly feed = new LiberationFeed({
    size: 5,
    notifications: this.notifications,
    query: () => this.query(),
  });

  ionViewWillEnter() {
    this.feed.list.enter();
  }

  protected reloadFromFilter() {
    const { opened, canceledExpired } = this.filter().value();
    // With neither status selected nothing is loaded, and the list stays as it was beside the
    // toast.
    if (opened || canceledExpired) return this.feed.list.load();
    return this.dialogs.toast('É necessário selecionar um status', { duration: 3000 });
  }

  protected resetFilter() {
    // The form is reset first, because the load reads its conditions from it.
    this.filter().reset(INITIAL_FILTER);
    return this.feed.list.load();
  }

  protected async selectVisitor() {
    const picked = await this.pages.openModal('ContactsPickerPage', { hideFooter: true });
    // The picked visitors replace the earlier ones instead of joining them. A picker closed
    // without a result leaves the filter as it is.
    if (picked) this.filter.visitors().value.set(picked);
  }

  protected removeContact(visitor: CondoContact) {
    this.filter.visitors().value.update(visitors => without(visitors, visitor));
  }

  /** In condominiums with access keys a liberation can't be edited: its keys may have been sent already. */
  protected menuActionsFor(liberation: GateOccurrence) {
    // All entries are built first, and the filter at the end drops those the user may not use. The
    // permissions depend on both the liberation and the user.
    const user = this.here.user();
    return [
      {
        text: 'Editar',
        icon: createOutline,
        shouldShow: liberation.canEdit(user) && !this.keys.isQRCodeEnabled(),
        // The liberation comes from the feed, so its dates already cover whole days, as the edit
        // page requires.
        callback: () => this.pages.push('CreateAccessLiberationPage', { occurrence: liberation }),
      },
      {
        text: 'Cancelar liberação de visitante',
        icon: closeCircleOutline,
        destructive: true,
        shouldShow: liberation.canCancel(user),
        callback: () => this.cancelOccurrence(liberation),
      },
      {
        text: 'Apagar',
        icon: trashOutline,
        destructive: true,
        shouldShow: liberation.canDelete(user),
        callback: () => this.deleteOccurrence(liberation),
      },
    ].filter(({ shouldShow }) => shouldShow);
  }

  protected showActionSheet(liberation: GateOccurrence) {
    // The entries are worked out each time the sheet opens, so they match the liberation's present
    // status.
    return this.dialogs.showActions(this.menuActionsFor(liberation));
  }

  private async cancelOccurrence(liberation: GateOccurrence) {
    // The same object is sent and then applied to the row, so the list shows what was saved.
    const changes = { status: 'CANCELED' } as const;
    const canceled = await this.actions.run({
      confirm: {
        title: 'Cancelar Liberação',
        message:
          'Gostaria realmente de cancelar esta liberação de acesso? Esta ação não poderá ser desfeita.',
        destructive: true,
      },
      loading: 'Cancelando...',
      ignoreServiceMessage: true,
      timeoutMs: 30_000,
      send: () => this.occurrences.updateOcurrence(this.here.condoId, liberation._id, changes),
      failure: { title: 'Erro', message: 'Não foi possível cancelar a liberação de acesso, tente novamente' },
    });
    // Without a result from run, the row keeps its status.
    if (canceled) this.feed.list.change(liberation, changes);
  }

  private async deleteOccurrence(liberation: GateOccurrence) {
    const deleted = await this.actions.remove({
      confirm: {
        title: 'Apagar liberação de visitante',
        message: 'Deseja realmente apagar esta liberação de visitante?',
        yes: 'Apagar',
        no: 'Cancelar',
      },
      loading: 'Apagando...',
      send: () => this.occurrences.deleteOccurrence(this.here.condoId, liberation._id),
      failure: {
        title: 'Erro',
        message: 'Não foi possível apagar a liberação de visitante, tente novamente',
      },
    });
    // The row disappears only once the deletion has succeeded.
    if (deleted) this.feed.list.remove(liberation);
  }

  private query(): Query {
    const { opened, canceledExpired, shouldCall, visitors } = this.filter().value();
    const user = this.here.user();
    // Only "opened" gives OPENED, and only "canceledExpired" gives $in with the other three
    // statuses. If both are on or both off, this value isn't used and the status stays undefined
    // below.
    const status = opened ? 'OPENED' : { $in: ['PENDING', 'CANCELED', 'CLOSED'] };
    // A manager with the units u1 and u2 gets an $or with one condition for each, while other
    // users get an empty one. For shouldCall, "yes" becomes true, "no" becomes false and "all"
    // undefined. Without chosen visitors the $in list is empty, which is also the case with the
    // initial filter.
    return {
      $populate,
      // Residents are only sent their own liberations. Managers would be sent those of all units.
      $or: user.isManager() ? user.getResidences().map(({ _id }) => ({ residence: _id })) : [],
      status: opened === canceledExpired ? undefined : status,
      shouldCall: shouldCall === 'all' ? undefined : shouldCall === 'yes',
      condoContacts: { $in: visitors.map(idOf) },
    };
  }
}
