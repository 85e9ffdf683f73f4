/*
 * Creates a maintenance ticket or edits the one passed in. The text fields, the type and the unit
 * live in the form's draft, the files in a signal of their own, and both are joined on saving. A
 * new ticket is sent as entered, whereas an edit is merged into the freshly loaded ticket. After a
 * successful save the caller's callback runs, and then the page closes.
 */
import { Component, inject, input, linkedSignal, untracked } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Changes, unlessRefused } from '../../models/changes';
import { withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
import { compareTexts } from '../../util/words';
import { MaintenanceTicketService } from './maintenance-ticket.service';
import { saveOptions } from './save-options';
import { MAINTENANCE_TICKET_TYPES_LABEL, MaintenanceTicket } from './ticket';

/**
 * Sorted by the text the user sees and not by the key, once for all instances of the page.
 */
const TYPES = optionsOf<string>(MAINTENANCE_TICKET_TYPES_LABEL).sort((a, b) => compareTexts(a.text, b.text));

@Component({
  selector: 'page-create-maintenance-ticket',
  templateUrl: './create-ticket.page.html',
  imports: [formPage, UnitField],
})
export class CreateMaintenanceTicketPage {
  readonly maintenanceTicket = input<MaintenanceTicket>();
  /** Called with the saved ticket. */
  readonly callbacks = input<(saved: MaintenanceTicket) => void>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly service = inject(MaintenanceTicketService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly TYPES = TYPES;
  /**
   * Kept outside the draft, and so without a validation rule. It starts over together with the
   * draft if another ticket is bound.
   */
  protected readonly files = linkedSignal(() => this.maintenanceTicket()?.files ?? []);
  protected readonly draft = form(
    linkedSignal(() => {
      // Only these four fields are copied into the draft. The rest of an edited ticket is added
      // back by withChanges on saving.
      const { type, title, description, residence } = this.maintenanceTicket() ?? this.newTicket();
      return { type, title, description, residence };
    }),
    path => {
      mustBeFilled(path.type, 'Tipo é obrigatório');
      mustBeFilled(path.title, 'Título é obrigatório');
      mustBeFilled(path.description, 'Descrição é obrigatória');
    },
  );

  protected async save() {
    const edited = this.maintenanceTicket();
    // The files are added here because the draft doesn't hold them. Without this an edit would
    // lose sight of added or removed files.
    const entered = { ...this.draft().value(), files: this.files() };
    const ticket = withChanges(edited ?? new MaintenanceTicket(), entered);
    const saved = await this.actions.run({
      ...saveOptions('Não foi possível alterar o chamado, verifique sua conexão e tente novamente'),
      send: step =>
        edited
          ? this.update(step, edited, entered)
          : this.service.createMaintenanceTicket(this.here.condoId, ticket),
    });
    // A save that didn't succeed leaves the page open with its entries, and the caller hears
    // nothing.
    if (!saved) return;
    // The callback runs before the page closes, so the caller can already have the new values when
    // its own page shows again.
    this.callbacks()?.(ticket);
    await this.page.close();
  }

  /** Puts the changes into the ticket as it is stored now: somebody else may have moved it to another unit, for instance. */
  private update(step: Step, edited: MaintenanceTicket, entered: Partial<MaintenanceTicket>) {
    const { condoId } = this.here;
    return this.changes.save(entered, edited, async changes => {
      // The ticket is loaded before the update step starts, because the body sent there is built
      // from it.
      const stored = await unlessRefused(this.service.getMaintenanceTicketById(condoId, edited._id), edited);
      const { files } = stored;
      // The stored ticket is the base and gets just the changes, so a field the user left alone
      // keeps its stored value. The stored files are handed over as well, so that the changed list
      // is combined with them.
      const ticket = withChanges<MaintenanceTicket>(stored, this.changes.withAdded(changes, { files }));
      return step(() => this.service.updateMaintenanceTicket(condoId, ticket));
    });
  }

  /** A resident's new ticket starts with the resident's first unit. */
  private newTicket() {
    // This runs while the draft is computed. If the user signal were tracked, any later change of
    // it would compute the draft anew and discard what was typed.
    const user = untracked(this.here.user);
    // Gives false for anyone who isn't a resident, and undefined for a resident without units.
    // Both have to mean "no unit" to the ticket.
    return new MaintenanceTicket({ residence: user.isUser() && user.getResidences().at(0) });
  }
}
