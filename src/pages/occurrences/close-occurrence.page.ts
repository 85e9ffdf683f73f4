/*
 * Asks for the closing details of an occurrence and stores them together with the status "CLOSED".
 * The text lives in a signal form that the template's field edits, and sending the form starts the
 * request through `Actions`, which handles the loading and failure messages. The page closes only
 * after a successful request, handing the same text to its opener.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { formPage } from '../../components/page-imports';
import { Occurrence } from '../../models/occurrence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { OccurrenceService } from '../../services/occurrence.service';

/** The form that closes an occurrence. Gives the opener the closing details once they are saved. */
@Component({
  selector: 'close-occurrence',
  imports: [formPage],
  template: `
    <form-frame heading="Fechar ocorrência" action="Salvar" [form]="closingDetails" (send)="onSubmit()">
      <textarea-field
        label="Insira os detalhes do fechamento"
        placeholder="Detalhes do fechamento"
        [rows]="5"
        [field]="closingDetails"
      />
    </form-frame>
  `,
})
export class CloseOccurrenceComponent {
  readonly occurrence = input.required<Occurrence>();

  readonly page = thisPage<{ closingDetails: string }>();
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  protected readonly closingDetails = form(signal(''));

  protected async onSubmit() {
    // Read once before the request, so the text that is stored and the text given to the opener
    // are the same, even if the field changes meanwhile.
    const closingDetails = this.closingDetails().value();
    const closed = await this.actions.run({
      loading: 'Encerrando ocorrência',
      // The condominium comes from `Here`, not from the occurrence, so the occurrence passed in
      // has to belong to the current condominium.
      send: () =>
        this.occurrences.updateOcurrence(this.here.condoId, this.occurrence()._id, {
          status: 'CLOSED',
          closingDetails,
        }),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível encerrar, verifique sua conexão e tente novmente',
      },
    });
    // After a failure the page stays open with the typed text still in the form, so the user can
    // send it again without retyping.
    if (closed) await this.page.close({ closingDetails });
  }
}
