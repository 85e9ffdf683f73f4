/*
 * Shows the question as a heading and hands the answer to linked-text; the opener passes the
 * complete entry, so this page requests nothing.
 */
import { Component, input } from '@angular/core';
import { plainPage } from '../../components/page-imports';
import { LinkedText } from '../../components/text/linked-text';
import { CondoFaq } from './faq.service';

/** Shows one question with its answer. */
@Component({
  selector: 'condo-faq-details',
  imports: [plainPage, LinkedText],
  template: `
    <page-frame heading="Pergunta frequente">
      <article class="box">
        <h2 class="typed">{{ faq().question }}</h2>
        <linked-text [text]="faq().answer" />
      </article>
    </page-frame>
  `,
})
export class CondoFaqDetailsPage {
  readonly faq = input.required<CondoFaq>();
}
