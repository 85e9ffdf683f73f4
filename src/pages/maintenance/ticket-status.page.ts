/*
 * Collects a new status, a comment and pictures for one ticket, and sends them together as one
 * change. `save` builds the change from the draft and the pictures and lets `actions.run` send it.
 * The page closes only when that succeeds, so after a failure the input is still there for another
 * try.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { File } from '../../models/file';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { MaintenanceTicketService } from './maintenance-ticket.service';
import { saveOptions } from './save-options';
import { MAINTENANCE_TICKET_STATUS, MaintenanceTicket, MaintenanceTicketStatusChange } from './ticket';

/** Changes the status of a ticket, with a comment. */
@Component({
  selector: 'page-maintenance-ticket-status',
  templateUrl: './ticket-status.page.html',
  imports: [formPage],
})
export class MaintenanceTicketStatusPage {
  readonly maintenanceTicket = input.required<MaintenanceTicket>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly service = inject(MaintenanceTicketService);
  private readonly actions = inject(Actions);

  /**
   * Leaves WAITING, DOING, DONE and CANCELED. PENDING and REJECTED can't be chosen here.
   */
  protected readonly STATUSES = MAINTENANCE_TICKET_STATUS.filter(({ isSelectable }) => isSelectable);
  protected readonly MAX_LENGTH = 600;
  /**
   * Kept outside the form, so no rule applies to them and a change may have no pictures.
   */
  protected readonly pictures = signal<File[]>([]);
  protected readonly draft = form(signal({ type: '', comments: '' }), path => {
    mustBeFilled(path.type, 'Novo status é obrigatório');
    // Accepts from 1 to 600 characters.
    must(path.comments, text => !!text && text.length <= this.MAX_LENGTH, 'Comentários é obrigatório');
  });

  protected async save() {
    // The constructor reads the new status from `type`, so the draft's field must keep that name.
    // The chosen 'DOING', for example, becomes the whole status object, and `createBackObject`
    // reduces it to 'DOING' again.
    const change = new MaintenanceTicketStatusChange({ ...this.draft().value(), pictures: this.pictures() });
    const saved = await this.actions.run({
      ...saveOptions('Não foi possível alterar o stuats, tente novamente'),
      send: () =>
        this.service.changeMaintenanceTicketStatus(this.here.condoId, this.maintenanceTicket()._id, change),
    });
    if (saved) await this.page.close();
  }
}
