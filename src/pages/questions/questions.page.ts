/*
 * Loads the condominium's questions into a searchable list and keeps that list in step with
 * changes. Creating and editing happen in a modal whose result goes back into the list. Deleting
 * happens here, through actions, and takes the row out only after success.
 */
import { Component, inject } from '@angular/core';
import { createOutline, helpCircleOutline, searchOutline, trashOutline } from 'ionicons/icons';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoFaq, FaqService } from './faq.service';

/** The condominium's frequent questions. Managers create, edit and delete them here. */
@Component({
  selector: 'condo-faq-page',
  templateUrl: './questions.page.html',
  imports: [listPage, LongPressDirective],
})
export class CondoFaqPage {
  protected readonly here = inject(Here);
  protected readonly pages = inject(PageNavigator);
  private readonly service = inject(FaqService);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly icons = { helpCircleOutline, searchOutline };
  protected readonly faqs = new SearchedList<CondoFaq>({
    // Reads the condominium's id at each load, not once at construction.
    load: () => this.service.getFaqs(this.here.condoId),
    // Ignores case and looks at the question only, not at the answer: "gar" finds "Garagem", since
    // "GARAGEM" includes "GAR". An empty text matches all questions.
    matches: text => faq => faq.question.toUpperCase().includes(text.toUpperCase()),
  });

  /**
   * Without a question the modal creates one; with a question it edits that one. The list resumes
   * only after the modal has closed.
   */
  protected async editFaq(faq?: CondoFaq) {
    await this.faqs.resume(await this.pages.openModal('CreateCondoFaqPage', { faq }), true);
  }

  /**
   * Offers the two changes for one question; each callback keeps the question it was opened for.
   */
  protected onPress(faq: CondoFaq) {
    return this.dialogs.showActions([
      { text: 'Editar pergunta', icon: createOutline, callback: () => this.editFaq(faq) },
      { text: 'Apagar pergunta', icon: trashOutline, destructive: true, callback: () => this.deleteFaq(faq) },
    ]);
  }

  private async deleteFaq(faq: CondoFaq) {
    const message = 'Não foi possível apagar a pergunta, verifique sua conexão e tente novamente.';
    const removed = await this.actions.remove({
      confirm: { title: 'Apagar pergunta', message: 'Deseja realmente apagar esta pergunta?' },
      loading: true,
      send: () => this.service.deleteFaq(this.here.condoId, faq._id),
      successToast: 'Pergunta excluída com sucesso!',
      failure: { title: 'Ops...', message, button: 'OK' },
    });
    // A falsy result leaves the row in place, so the list doesn't hide a question that still
    // exists.
    if (removed) this.faqs.remove(faq);
  }
}
