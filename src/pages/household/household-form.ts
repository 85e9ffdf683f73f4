/*
 * Wraps a record's fields in a form frame and runs the save that the page supplies. A valid form
 * leads to `send`, which has the shared action runner show progress, limit the time and announce
 * the outcome, and then emits the saved record; a refused form only gets a message. The page owns
 * the form and the request, while this component owns the wording and the sequence.
 */
import { Component, inject, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { FormFrame } from '../../components/forms/form-frame';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import type { Step } from '../../services/http/timeout';
import { capitalizeFirstLetter } from '../../util/words';

/**
 * For the noun "pet", creating gives the heading "Criar pet", the button "Adicionar" and the
 * message "Pet cadastrado com sucesso."
 */
const CREATING = { title: 'Criar', button: 'Adicionar', verb: 'cadastrar', participle: 'cadastrado' };
const EDITING = { title: 'Atualizar', button: 'Atualizar', verb: 'atualizar', participle: 'atualizado' };

/** The frame of the forms for a household's records. Its texts name the record by the `noun`. */
@Component({
  selector: 'household-form',
  imports: [FormFrame],
  template: `
    <form-frame
      heading="{{ texts().title }} {{ noun() }}"
      [action]="texts().button"
      [form]="form()"
      (refused)="onInvalid()"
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
  /**
   * The value type is unknown because the form is only handed on to the frame, never read here.
   */
  readonly form = input.required<FieldTree<unknown>>();
  /** Sends the record, and returns it as saved. */
  readonly save = input.required<(step: Step) => Promise<Saved>>();
  readonly saved = output<Saved>();

  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  protected texts() {
    return this.isEditing() ? EDITING : CREATING;
  }

  protected onInvalid() {
    void this.dialogs.toast('Preencha os campos obrigatórios.', { duration: 2500 });
  }

  protected async send() {
    const { verb, participle } = this.texts();
    const saved = await this.actions.run({
      loading: true,
      timeoutMs: 30_000,
      send: this.save(),
      successToast: {
        message: `${capitalizeFirstLetter(this.noun())} ${participle} com sucesso.`,
        duration: 2500,
      },
      failure: { toast: `Não foi possível ${verb} o ${this.noun()}, tente novamente` },
    });
    // The runner wraps the record in `result`, so this tests whether the action succeeded, not
    // whether the record itself is truthy. After a failure nothing is emitted.
    if (saved) this.saved.emit(saved.result);
  }
}
