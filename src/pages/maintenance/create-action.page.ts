/*
 * Edits a draft of a maintenance action and saves it as a new action or as an update. The draft is
 * a flat copy made by actionDraft, and actionFromDraft turns it back into an action with its
 * recurrence rule. Creating sends that action directly. Updating first loads the stored action,
 * lays the user's changes over it and sends the result, so the load has to finish before the body
 * is built.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes, unlessRefused } from '../../models/changes';
import { MaintenanceAction, MaintenancePlan } from '../../models/maintenance';
import { FREQ_INTEGER_VALUES } from '../../models/recurrence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
import { MaintenanceService } from '../../services/maintenance.service';
import { actionDraft, actionFromDraft, FREQUENCIES } from './action-draft';
import { lastPlannedDay } from './due';
import { HOURS, MONTHS, WEEK_DAYS } from './rule-options';
import { saveOptions } from './save-options';

/** Creates or edits an action of a plan, and how often it recurs. */
@Component({
  selector: 'page-create-maintenance-action',
  templateUrl: './create-action.page.html',
  imports: [formPage],
})
export class CreateMaintenanceActionPage {
  readonly maintenancePlan = input.required<MaintenancePlan>();
  readonly maintenanceAction = input<MaintenanceAction>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  private readonly actions = inject(Actions);
  /**
   * Both halves of an update, finding the changes and merging them, go through this one instance.
   */
  private readonly changes = new Changes();

  protected readonly FREQUENCIES = FREQUENCIES;
  protected readonly HOURLY = FREQ_INTEGER_VALUES.hour;
  /** What the picker of the first date offers. */
  protected readonly START = {
    hours: HOURS.selectionFor().filter(hour => hour >= 6),
    minutes: [0, 15, 30, 45, 59],
    lastDay: lastPlannedDay(),
  };
  /**
   * The keys are names of draft fields. "as const" keeps them as literal types, so they can index
   * the draft, which a plain string could not.
   */
  protected readonly LIMITS = [
    { key: 'byweekday', label: 'Dias da semana', choices: WEEK_DAYS },
    { key: 'bymonth', label: 'Meses', choices: MONTHS },
    { key: 'byhour', label: 'Horas', choices: HOURS },
  ] as const;

  /**
   * The linked signal can be written by the form, yet starts over from the input if another action
   * is bound. Without an action, actionDraft supplies the starting values.
   */
  protected readonly draft = form(
    linkedSignal(() => actionDraft(this.maintenanceAction())),
    path => {
      mustBeFilled(path.name, 'Nome é obrigatório');
      mustBeFilled(path.description, 'Descrição é obrigatória');
      // Compared with null because 0 is a valid frequency, which a truthiness test would refuse. A
      // stored rule with an unknown frequency arrives here as null, and the user has to select
      // one.
      must(path.freq, freq => freq !== null, 'Frequência é obrigatório');
      // An empty interval counts as 1 and passes, while 0 is refused.
      must(path.interval, interval => (interval ?? 1) >= 1, 'O intervalo deve ser no mínimo 1 (um)');
    },
  );

  /**
   * The input is read once, so the error text and the request agree on whether this is an edit.
   * The page stays open with the entries unless the save succeeds.
   */
  protected async save() {
    const edited = this.maintenanceAction();
    const saved = await this.actions.run({
      ...saveOptions(
        `Não foi possível ${edited ? 'atualizar' : 'criar'} a ação de manutenção, verifique sua conexão e tente novamente`,
      ),
      send: step => (edited ? this.update(step, edited) : this.create()),
    });
    if (saved) await this.page.close();
  }

  private create() {
    const action = actionFromDraft(this.draft().value(), this.maintenancePlan()._id);
    return this.maintenance.createMaintenanceAction(this.here.condoId, action);
  }

  /** Puts the changes into the action as it is stored now: it may have been executed since the form was opened. */
  private update(step: Step, edited: MaintenanceAction) {
    const { condoId } = this.here;
    return this.changes.save(this.draft().value(), actionDraft(edited), async changes => {
      const stored = await unlessRefused(
        this.maintenance.getMaintenanceActionById(condoId, edited._id),
        edited,
      );
      const { checklistItems } = stored;
      // The order matters: the stored values come first and the changes overwrite them. If the
      // user changed only the name, a description that was altered elsewhere in the meantime
      // survives.
      const draft = { ...actionDraft(stored), ...this.changes.withAdded(changes, { checklistItems }) };
      // Passing the stored action keeps what the form doesn't show, such as a rule's count, and
      // also the action's own plan.
      const body = actionFromDraft(draft, this.maintenancePlan()._id, stored).createBackObject();
      // The body leaves out an emptied cost, and then the service would keep the stored one.
      const emptied = 'value' in changes && { value: 0 };
      // The body is spread last, so a cost changed from 10 to 20 goes out as 20. A cleared cost is
      // missing from the body, and the 0 remains. If the cost wasn't touched, "emptied" is false
      // and adds nothing.
      return step(() =>
        this.maintenance.updateMaintenanceAction(condoId, edited._id, { ...emptied, ...body }),
      );
    });
  }
}
