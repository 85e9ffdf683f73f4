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
import { ChecklistField, checklistOf, unticked } from './checklist-field';
import { saving } from './saving';

const DESPITE_FAULTS = {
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

  /** Whichever day is picked, the execution has this time of day. */
  private readonly openedAt = dayjs();
  protected readonly draft = form(
    linkedSignal(() => ({
      day: dayOf(this.openedAt),
      value: null as number | null,
      items: this.maintenanceAction().checklistItems.map(unticked),
      comment: '',
    })),
    path => mustBeFilled(path.day, 'Data de execução é obrigatória'),
  );
  protected readonly files = signal<File[]>([]);
  protected readonly reference = form(signal(''));
  protected readonly referenceDates = new Loaded({
    load: async () => {
      const { _id } = this.maintenanceAction();
      const dates = await this.maintenance.getReferenceDatesOfActionId(this.here.condoId, _id);
      this.refer(dates.at(0));
      return dates.map(date => ({ value: date.toISOString(), text: formatDate(date, 'DD/MM/YYYY - HH[h]') }));
    },
    failed: () => this.refer(this.maintenanceAction().nextExecution),
  });

  ngOnInit() {
    if (this.maintenanceAction().rrule) this.referenceDates.start();
  }

  protected async save() {
    const isAmiss = checklistOf(this.draft.items().value()).status === 'NOT_CONFORMITY';
    const saved = await this.actions.run({
      ...saving(
        'Não foi possível registrar esta execução. Verifique sua conexão e seus níveis de acesso e tente novamente.',
      ),
      confirm: isAmiss && this.maintenanceAction().checklistItems.length ? DESPITE_FAULTS : undefined,
      send: async () => {
        // Sent sooner, it would answer no date, and could never be changed.
        await this.referenceDates.settled();
        return withTimeout(() => this.maintenance.createMaintenanceTask(this.here.condoId, this.task()));
      },
    });
    if (saved) await this.page.close();
  }

  private refer(date?: Date | null) {
    this.reference().value.set(date?.toISOString() ?? '');
  }

  private task() {
    const { day, value, items, comment } = this.draft().value();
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
