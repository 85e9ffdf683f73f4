/*
 * Collects a borrower, an optional unit and an optional observation, and sends them as the loan of
 * the `key` input. The form frame calls `save` when the draft is sent, and a toast appears when it
 * is refused. `save` sends the request through `Actions` and goes on only if that gives a result.
 * The page then closes with the key's new state, so that the page that opened it can update its
 * list.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { UnitPicker } from '../../components/units/unit-picker';
import { withChanges } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import type { Key } from './key';
import { KeyService } from './key.service';
import { OBSERVATION_HINT, observationRule } from './observation';

/** Lends a key to somebody, and closes with the key as it is then. */
@Component({
  selector: 'page-borrow-key',
  imports: [formPage],
  template: `
    <form-frame
      heading="Retirar chave"
      [form]="draft"
      (refused)="dialogs.toast('Preencha a pessoa que está retirando a chave', { duration: 2500 })"
      (send)="save()"
    >
      <h2 class="typed">Chave: {{ key().title }}</h2>
      <picked-field
        placeholder="Selecionar {{ 'residence' | customLabel }}..."
        [label]="'residence' | customLabel: { capital: true }"
        [field]="draft.residence"
        [text]="draft.residence().value()?.identification"
        [pick]="selectResidence"
        [empty]="null"
      />
      <text-field label="Pessoa *" placeholder="Nome da pessoa..." [field]="draft.person" />
      <textarea-field label="Observação" [placeholder]="hint" [rows]="4" [field]="draft.obs" />
    </form-frame>
  `,
})
export class BorrowKeyPage {
  readonly key = input.required<Key>();

  readonly page = thisPage<Key>();
  protected readonly dialogs = inject(Dialogs);
  private readonly here = inject(Here);
  private readonly keyService = inject(KeyService);
  private readonly actions = inject(Actions);
  private readonly units = new UnitPicker();

  /**
   * The unit starts as null and has no rule, so a key can be lent without one. The person must be
   * filled in.
   */
  protected readonly draft = form(
    signal({ residence: null as Residence | null, person: '', obs: '' }),
    path => {
      mustBeFilled(path.person, '* Pessoa é obrigatória');
      observationRule(path.obs);
    },
  );
  protected readonly hint = OBSERVATION_HINT;

  /**
   * An arrow function, because the template hands it to the field as a value, and `this` must
   * still be the page when the field calls it.
   */
  protected readonly selectResidence = () => {
    const chosen = this.draft.residence().value();
    // The unit already chosen is passed as one to hide. With none chosen, the list of units to
    // hide is empty.
    return this.units.one({ residencesToHide: chosen ? [chosen._id] : [] });
  };

  protected async save() {
    const { residence, person, obs } = this.draft().value();
    // An empty observation goes as undefined and not as '', and so does the unit's id when no unit
    // is chosen.
    const body = { person, obs: obs || undefined, residence: residence?._id };
    const lent = await this.actions.run({
      loading: true,
      timeoutMs: 30_000,
      send: () => this.keyService.borrowKey(this.here.condoId, this.key()._id, body),
      successToast: { message: 'Retirada registrada com sucesso', duration: 2500 },
      failure: { toast: 'Não foi possível registrar a retirada, tente novamente...' },
    });
    // Without a result the page stays open and the draft keeps what was typed, for another try.
    if (!lent) return;
    // The time is taken from this device, as ISO text in UTC, and not from the server's reply.
    const borrowDate = new Date().toISOString();
    await this.page.close(
      withChanges<Key>(this.key(), { status: 'UNAVAILABLE', person, residence, borrowDate }),
    );
  }
}
