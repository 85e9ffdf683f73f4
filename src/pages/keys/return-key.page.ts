/*
 * Sends the return of the `key` input with an optional observation. The draft has a rule for the
 * observation but no required field, so the form can be sent untouched. After a result from
 * `Actions`, the page closes with the key changed by `RETURNED`; otherwise it stays open with the
 * draft as typed.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { formPage } from '../../components/page-imports';
import { withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import type { Key } from './key';
import { KeyService } from './key.service';
import { OBSERVATION_HINT, observationRule } from './observation';

/**
 * Clears what a loan sets: status, person, unit and date. The empty values are those that `Key`
 * uses when nobody has the key. `as const` keeps the status as the literal 'AVAILABLE', which
 * `KeyStatus` needs.
 */
const RETURNED = { status: 'AVAILABLE', person: '', residence: null, borrowDate: '' } as const;

/** Takes a lent key back, and closes with the key as it is then. */
@Component({
  selector: 'page-return-key',
  imports: [formPage],
  template: `
    <form-frame heading="Devolver chave" [form]="draft" (send)="save()">
      <h2 class="typed">Chave: {{ key().title }}</h2>
      <textarea-field label="Observação" [placeholder]="hint" [rows]="4" [field]="draft.obs" />
    </form-frame>
  `,
})
export class ReturnKeyPage {
  readonly key = input.required<Key>();

  readonly page = thisPage<Key>();
  private readonly here = inject(Here);
  private readonly keyService = inject(KeyService);
  private readonly actions = inject(Actions);

  protected readonly draft = form(signal({ obs: '' }), path => observationRule(path.obs));
  protected readonly hint = OBSERVATION_HINT;

  protected async save() {
    const returned = await this.actions.run({
      loading: true,
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      // The observation is read when the request is sent, and goes as '' if nothing was typed.
      send: () => this.keyService.returnKey(this.here.condoId, this.key()._id, this.draft.obs().value()),
      successToast: { message: 'Devolução registrada com sucesso', duration: 2500 },
      failure: { title: 'Ops...', message: 'Não foi possível registrar a devoluçao, tente novamente...' },
    });
    if (returned) await this.page.close(withChanges<Key>(this.key(), RETURNED));
  }
}
