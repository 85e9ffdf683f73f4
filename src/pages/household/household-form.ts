import { Component, inject, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { FormFrame } from '../../components/forms/form-frame';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { capitalizeFirstLetter } from '../../util/words';

const CREATING = { title: 'Criar', button: 'Adicionar', verb: 'cadastrar', done: 'cadastrado' };
const EDITING = { title: 'Atualizar', button: 'Atualizar', verb: 'atualizar', done: 'atualizado' };

/** The frame of the forms of a household. They all say the same, each about its own `noun`. */
@Component({
  selector: 'household-form',
  imports: [FormFrame],
  template: `
    <form-frame
      heading="{{ words().title }} {{ noun() }}"
      [action]="words().button"
      [form]="form()"
      (refused)="refuse()"
      (send)="send()"
    >
      <ng-content />
    </form-frame>
  `,
  host: { class: 'ion-page' },
})
export class HouseholdForm<Saved> {
  readonly noun = input.required<string>();
  readonly isEditing = input.required<boolean>();
  readonly form = input.required<FieldTree<unknown>>();
  /** Sends the record, and answers it as the service now has it. */
  readonly save = input.required<() => Promise<Saved>>();
  readonly saved = output<Saved>();

  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected words() {
    return this.isEditing() ? EDITING : CREATING;
  }

  protected refuse() {
    void this.dialogs.toast('Preencha os campos obrigatórios.', { duration: 2500 });
  }

  protected async send() {
    const { verb, done } = this.words();
    const saved = await this.actions.run({
      loading: true,
      timeoutMs: 30_000,
      send: this.save(),
      successToast: { message: `${capitalizeFirstLetter(this.noun())} ${done} com sucesso.`, duration: 2500 },
      failure: { toast: `Não foi possível ${verb} o ${this.noun()}, tente novamente` },
    });
    if (saved) this.saved.emit(saved.result);
  }
}
