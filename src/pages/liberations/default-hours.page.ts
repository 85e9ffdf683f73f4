/*
 * Lets the user change the start and end time that new liberations begin with. The form opens with
 * the fallback hours, gets the stored ones in ngOnInit and writes both times back on submit.
 */
import { Component, inject, OnInit, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { formPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { FALLBACK_HOURS, readDefaultHours, storeDefaultHours } from './default-hours';

/** Edits the default hours of new liberations. */
@Component({
  selector: 'resident-access-liberation-config',
  imports: [formPage],
  template: `
    <form-frame heading="Horários padrões" [form]="hours" (send)="submit()">
      <date-field kind="time" label="Horário Inicial" [field]="hours.startTime" />
      <date-field kind="time" label="Horário Final" [field]="hours.endTime" />
    </form-frame>
  `,
})
export class ResidentAccessLiberationConfig implements OnInit {
  private readonly actions = inject(Actions);

  protected readonly hours = form(signal(FALLBACK_HOURS));

  async ngOnInit() {
    // If reading fails, the form keeps the fallback hours and ngOnInit doesn't reject.
    this.hours().value.set(await readDefaultHours().catch(() => FALLBACK_HOURS));
  }

  protected submit() {
    return this.actions.run({
      // The form is read when send runs, so the times stored are those it holds at that moment.
      send: () => storeDefaultHours(this.hours().value()),
      successToast: { message: 'Configurações salvas com sucesso!', duration: 2500 },
      failure: 'Não foi possível salvar as configurações, tente novamente',
    });
  }
}
