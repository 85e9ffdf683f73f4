/*
 * Records that an action was carried out: on which day, at what cost, with which checklist
 * results, files and comment. For a recurring action it also loads the planned dates that the
 * execution can count for, and selects one. Saving may first ask about unchecked items, then waits
 * for those dates, and only then builds the task from the draft, the files and the selected date.
 */
import { Component, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { LoadedSelect } from '../../components/forms/loaded-select';
import { mustBeFilled } from '../../components/forms/must';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { File } from '../../models/file';
import { MaintenanceAction, MaintenanceTask } from '../../models/maintenance';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { withTimeout } from '../../services/http/timeout';
import { MaintenanceService } from '../../services/maintenance.service';
import { dayjs, formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';
import { ChecklistField, checklistOf, uncheckedItem } from './checklist-field';
import { saveOptions } from './save-options';

/** Asked before an execution is saved whose checklist has unchecked items. */
const NOT_CONFORMITY_CONFIRMATION = {
  title: 'Não conformidade',
  message: 'O checklist não está em conformidade!\nEnviar continuar mesmo assim?',
  no: 'Voltar',
  yes: 'Continuar',
};

/** Records one execution of an action. */
@Component({
  selector: 'page-create-maintenance-task',
  templateUrl: './create-task.page.html',
  imports: [formPage, ChecklistField, LoadedSelect],
})
export class CreateMaintenanceTaskPage implements OnInit {
  readonly maintenanceAction = input.required<MaintenanceAction>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  private readonly actions = inject(Actions);

  /** The form asks only for the day of the execution. Its time is when the page was opened. */
  private readonly openedAt = dayjs();
  /**
   * The planned items start unchecked and with empty notes. They are the first entries of the
   * list, and items added by the user follow them.
   */
  protected readonly draft = form(
    linkedSignal(() => ({
      day: dayOf(this.openedAt),
      value: null as number | null,
      items: this.maintenanceAction().checklistItems.map(uncheckedItem),
      comment: '',
    })),
    path => mustBeFilled(path.day, 'Data de execução é obrigatória'),
  );
  protected readonly files = signal<File[]>([]);
  /**
   * Holds the planned date as an ISO string, or an empty string for none. It has to be written
   * exactly like the option values below, or no option would match it.
   */
  protected readonly reference = form(signal(''));
  protected readonly referenceDates = new Loaded({
    load: async () => {
      const { _id } = this.maintenanceAction();
      const dates = await this.maintenance.getReferenceDatesOfActionId(this.here.condoId, _id);
      // Selects the first date of the reply. An empty reply gives undefined, which setReference
      // turns into "no date".
      this.setReference(dates.at(0));
      return dates.map(date => ({ value: date.toISOString(), text: formatDate(date, 'DD/MM/YYYY - HH[h]') }));
    },
    // If the dates can't be loaded, the action's next execution takes their place, so the record
    // still refers to a planned date where there is one.
    failed: () => this.setReference(this.maintenanceAction().nextExecution),
  });

  ngOnInit() {
    // An action without a rule has no dates to choose from, and its reference stays empty. The
    // required input isn't bound yet in the constructor, so loading starts here.
    if (this.maintenanceAction().rrule) this.referenceDates.start();
  }

  protected async save() {
    // Only an action with planned items leads to the question. With two planned items and one of
    // them checked the user is asked. With none planned, an unchecked item added by the user is
    // saved without asking.
    const hasPlannedItems = this.maintenanceAction().checklistItems.length > 0;
    const { status } = checklistOf(this.draft.items().value());
    const needsConfirmation = hasPlannedItems && status === 'NOT_CONFORMITY';
    const saved = await this.actions.run({
      ...saveOptions(
        'Não foi possível registrar esta execução. Verifique sua conexão e seus níveis de acesso e tente novamente.',
      ),
      confirm: needsConfirmation ? NOT_CONFORMITY_CONFIRMATION : undefined,
      send: async step => {
        // Without its reference date the execution would count for no planned date, and it can't be edited later.
        await this.referenceDates.settled();
        // The task is built inside the callback, after the wait, so it reads the date that loading
        // has just set. Built before the wait, it could still hold the empty one.
        return step(() =>
          withTimeout(() => this.maintenance.createMaintenanceTask(this.here.condoId, this.newTask())),
        );
      },
    });
    if (saved) await this.page.close();
  }

  /**
   * Takes null as well as undefined, since an action may have no next execution.
   */
  private setReference(date?: Date | null) {
    this.reference().value.set(date?.toISOString() ?? '');
  }

  private newTask() {
    const { day, value, items, comment } = this.draft().value();
    // Joins the chosen day with the time of opening: the day 2024-05-09 on a page opened at
    // 14:30:05.120 gives "2024-05-09T14:30:05.120". Without an offset this is read as local time,
    // so the execution stays on the chosen day.
    return new MaintenanceTask({
      maintenanceAction: this.maintenanceAction(),
      executedAt: dayjs(`${day}T${this.openedAt.format('HH:mm:ss.SSS')}`).toDate(),
      referenceExecutedAt: this.reference().value(),
      checklist: checklistOf(items),
      files: this.files(),
      value,
      comment,
    });
  }
}
