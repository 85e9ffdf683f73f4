/*
 * Edits a copy of the question and answer, and sends it as an update or as a new entry, depending
 * on whether a question was given. After a successful save the page closes with the complete
 * entry, built from the sent text and the id, so the opener needs no further request to show it.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoFaq, FaqService } from './faq.service';

/** Creates a question with its answer, or edits the given one. */
@Component({
  selector: 'create-condo-faq',
  imports: [formPage],
  template: `
    <form-frame
      heading="{{ faq() ? 'Editar' : 'Criar' }} pergunta frequente"
      [action]="faq() ? 'Salvar' : 'Criar'"
      [form]="draft"
      (send)="onSubmit()"
    >
      <text-field label="Pergunta" placeholder="Digite a pergunta..." [field]="draft.question" />
      <textarea-field
        label="Resposta"
        placeholder="Digite aqui a resposta da pergunta..."
        [rows]="4"
        [maxlength]="3000"
        [field]="draft.answer"
      />
    </form-frame>
  `,
})
export class CreateCondoFaqPage {
  readonly faq = input<CondoFaq>();

  readonly page = thisPage<CondoFaq>();
  private readonly here = inject(Here);
  private readonly service = inject(FaqService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * The linked signal copies the texts into a new object, so typing never changes the given
   * question. If the input changes, the form starts again from the new texts.
   */
  protected readonly draft = form(
    linkedSignal(() => ({ question: this.faq()?.question ?? '', answer: this.faq()?.answer ?? '' })),
    path => {
      mustBeFilled(path.question, '* Pergunta é obrigatória', 3, '* Pergunta muito curta');
      mustBeFilled(path.answer, '* Resposta é obrigatória', 3, '* Resposta muito curta');
      // The same limit as the maxlength in the template, so change both together: 3000 characters
      // pass, 3001 don't.
      must(path.answer, text => text.length <= 3000, '* Resposta muito longa');
    },
  );

  protected async onSubmit() {
    const faq = this.faq();
    // Taken once before the wait, so the entry returned at the end holds exactly what was sent.
    const body = this.draft().value();
    const { condoId } = this.here;
    const message = 'Não foi possível criar esta pergunta frequente, verifique sua conexão e tente novmente';
    const saved = await this.actions.run({
      loading: 'Criando...',
      send: () =>
        faq
          ? this.changes.save(body, faq, () => this.service.updateFaq(condoId, faq._id, body))
          : this.service.createFaq(condoId, body),
      failure: { title: 'Ops...', message },
    });
    // An edited question keeps its own id; only a new one takes the id from the reply. Without a
    // successful save the page stays open with the typed text.
    if (saved) await this.page.close({ ...body, _id: idOf(faq ?? saved.result) });
  }
}
