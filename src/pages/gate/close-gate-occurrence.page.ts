/*
 * Asks for a closing text and attachments while the occurrence is open, and shows the saved ones
 * once it is closed. The text lives in the page's own form, the attachments in `Closing`, whose
 * signal the file picker writes to directly. On sending, the page passes only the text, and
 * `Closing` adds the attachments and the status before it saves and closes the page.
 */
import { Component, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { GateOccurrence } from '../../models/occurrence';
import { thisPage } from '../../navigation/this-page';
import { Closing } from './closing';

/** Closes a gate occurrence that is no delivery, or shows how it was closed. */
@Component({
  selector: 'close-generic-page',
  imports: [formPage],
  template: `
    @let isOpen = !occurrence().isClosed();
    <form-frame
      [heading]="isOpen ? 'Fechamento de ocorrência' : 'Detalhes da ocorrência'"
      [action]="isOpen ? 'Confirmar' : ''"
      attachLabel="Anexos"
      [attach]="isOpen"
      [form]="details"
      (send)="closing.send(details().value())"
    >
      @if (isOpen) {
        <textarea-field
          label="Detalhes"
          placeholder="Insira os detalhes do fechamento de ocorrência"
          [rows]="5"
          [field]="details.closingDetails"
        />
      } @else {
        <page-section heading="Detalhes" layout="box">
          <p class="typed">{{ occurrence().closingDetails }}</p>
        </page-section>
      }
      @if (isOpen || closing.attachments().length) {
        <page-section heading="Anexos" layout="stack">
          <file-picker-component
            useFileViewer
            [canAddFile]="isOpen"
            [canRemoveFile]="isOpen"
            [(files)]="closing.attachments"
          />
        </page-section>
      }
    </form-frame>
  `,
})
export class CloseGenericPage {
  readonly occurrence = input.required<GateOccurrence>();

  readonly page = thisPage<boolean>();
  /**
   * Must follow `occurrence` and `page`, since fields are set up in order and both are handed over
   * here.
   */
  protected readonly closing = new Closing(this.occurrence, this.page);
  /**
   * The key goes into the request body as it is, so it has to keep the name that the occurrence
   * uses for this text.
   */
  protected readonly details = form(signal({ closingDetails: '' }), path => {
    // The message speaks of a required text, but the rule asks for three characters: "ok" is
    // refused and "Foi" is accepted.
    must(path.closingDetails, text => text.length >= 3, '* Detalhes é obrigatório');
  });
}
