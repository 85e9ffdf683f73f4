/*
 * Edits the key given as input, or creates one when there is none. The draft is derived from that
 * input, and `save` picks the update or the creation by the same test. When `Actions` gives a
 * result, the page closes with a `Key` built from the old key, the draft and the reply.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { Key } from './key';
import { KeyService } from './key.service';

const FAILED = 'Não foi possível executar sua solicitação, verifique sua conexão e tente novamente';

/** Creates or edits a key, and closes with the saved one. */
@Component({
  selector: 'page-create-key',
  imports: [formPage],
  template: `
    <form-frame
      heading="Criar chave"
      [action]="key() ? 'Salvar' : 'Criar'"
      [form]="draft"
      (refused)="dialogs.toast('Preencha todos os campos', { duration: 2500 })"
      (send)="save()"
    >
      <text-field label="Nome*" placeholder="Escreva o nome da chave" [field]="draft.name" />
      <text-field label="Código (opcional)" placeholder="Código da chave..." [field]="draft.code" />
      <switch-field label="Visível para portaria" [field]="draft.gate" />
    </form-frame>
  `,
})
export class CreateKeyPage {
  readonly key = input<Key>();

  readonly page = thisPage<Key>();
  protected readonly dialogs = inject(Dialogs);
  private readonly here = inject(Here);
  private readonly keyService = inject(KeyService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * The input isn't set yet while the fields are initialised. The linked signal reads it later,
   * starts again if it changes, and can still be written by the form.
   */
  protected readonly draft = form(
    linkedSignal(() => {
      // Without a key the defaults apply: empty texts, and a key that is visible to the gate.
      const { name = '', gate = true, code = '' } = this.key() ?? {};
      return { name, gate, code };
    }),
    path => mustBeFilled(path.name, 'Nome é obrigatório'),
  );

  protected async save() {
    // Read once before the request, so that the choice of request, the toast and the closing value
    // all rest on the same key.
    const key = this.key();
    const body = this.draft().value();
    const condo = this.here.condoId;
    const saved = await this.actions.run({
      loading: true,
      timeoutMs: 30_000,
      send: () =>
        key
          ? this.changes.save(body, key, () => this.keyService.updateKey(condo, key._id, body))
          : this.keyService.createKey(condo, body),
      successToast: { message: `Chave ${key ? 'atualizada' : 'registrada'} com sucesso`, duration: 2500 },
      failure: { toast: FAILED },
    });
    if (!saved) return;
    // Later spreads win. Editing a lent key keeps its own `_id` and its status 'UNAVAILABLE',
    // while name, code and gate come from the draft. A new key has nothing to spread, so it takes
    // the reply's id and 'AVAILABLE'. Building a `Key` also restores the `title` getter, which a
    // spread doesn't copy.
    await this.page.close(new Key({ _id: idOf(saved.result), status: 'AVAILABLE', ...key, ...body }));
  }
}
