/*
 * Shows the accesses of one condominium for the period the user picks, and offers cancelling an
 * access or opening the page that records a new one. The period's value is the list's filter, and
 * every load turns that period into a query condition for the service. Entering the page resumes
 * the list, while a finished cancellation or a callback from the creating page loads it again.
 */
import { Component, inject, viewChild } from '@angular/core';
import { closeCircleOutline, swapHorizontalOutline } from 'ionicons/icons';
import { PeriodField } from '../../components/forms/period-field';
import { ListFrame } from '../../components/frames/list-frame';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { Access } from '../../models/access';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { AccessService } from '../../services/access.service';
import { personAt, unitAt } from '../../services/queries';
import { ACCESSES_FAILED, AccessPeriod } from './access-period';
import { AccessRow } from './access-row';

/** The gate's register of entries and exits, newest first. */
@Component({
  selector: 'gate-access-list-page',
  templateUrl: './accesses.page.html',
  imports: [listPage, AccessRow, PeriodField],
})
export class GateAccessListPage {
  private readonly here = inject(Here);
  private readonly accesses = inject(AccessService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly frame = viewChild.required(ListFrame);

  protected readonly icons = { swapHorizontalOutline };
  protected readonly failed = ACCESSES_FAILED;
  protected readonly period = new AccessPeriod({ start: 0, earliest: 12 });
  protected readonly list = new SearchedList<Access>({
    // A function, so the period is read when the list asks for it and not fixed at construction.
    filter: () => this.period.value,
    load: () => this.getData(),
  });

  constructor() {
    // A visitor is waiting at the gate when this page is needed, so it has to open fast.
    this.pages.preload('GateNewAccessPage');
  }

  ionViewWillEnter() {
    void this.list.resume();
  }

  protected createAccess() {
    // The pushed page calls this just before it closes itself, after an access was registered or a
    // plate was issued. Issuing a QR code leaves that page open and doesn't call it.
    const VIEW_CALLBACK = () => {
      void this.frame().scrollToTop();
      void this.list.load();
    };
    return this.pages.push('GateNewAccessPage', { VIEW_CALLBACK });
  }

  protected showActionSheet(access: Access) {
    const run = () => this.cancelAccess(access);
    return this.dialogs.showActions([
      { text: 'Cancelar acesso', icon: closeCircleOutline, destructive: true, callback: run },
    ]);
  }

  private async cancelAccess(access: Access) {
    const canceled = await this.actions.run({
      confirm: {
        title: 'Cancelar acesso',
        message: 'Deseja cancelar o acesso selecionado?',
        destructive: true,
      },
      loading: 'Cancelando...',
      ignoreServiceMessage: true,
      send: () => this.accesses.updateAccess(this.here.condoId, access._id, { status: 'CANCELED' }),
      successToast: { message: 'Accesso cancelado com sucesso', duration: 2500 },
      failure: { title: 'Ops...', subtitle: 'Não foi possível cancelar o acesso, tente novamente' },
    });
    // Without a truthy result the row keeps its status and nothing is loaded.
    if (!canceled) return;
    // The row is changed first, from what is already known, and the load after it then brings the
    // stored state.
    this.list.change(access, { status: 'CANCELED' });
    await this.list.load();
  }

  private async getData() {
    // The period's condition is spread before `$sort`, so the order stays newest first even if the
    // condition had a `$sort` of its own.
    const items = await this.accesses.getCondoAccesses(this.here.condoId, {
      $populate: [
        personAt('condoContact'),
        unitAt(),
        personAt('approvedBy'),
        { path: 'condoVehicle', select: 'plate model type brand color pictures chassis' },
      ],
      ...this.period.condition(),
      $sort: '-createdAt',
    });
    return { items };
  }
}
