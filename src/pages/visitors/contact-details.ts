/*
 * Renders a contact's phone, optionally its e-mail, and one line per document, with a Portuguese
 * fallback text wherever a value is empty. It only displays what its inputs hold and changes
 * nothing.
 */
import { booleanAttribute, Component, input } from '@angular/core';
import { callOutline, idCardOutline, mailOutline } from 'ionicons/icons';
import { PhonePipe } from '../../components/text/pipes';
import { IconLine } from '../../components/ui/icon-line';
import { Contact } from '../../models/contact';
import { IdDocument } from '../../models/id-document';
import { MASKS } from '../../util/masks';

/** A contact's phone, e-mail and documents, for the row under its name. */
@Component({
  selector: 'contact-details',
  imports: [IconLine, PhonePipe],
  template: `
    <icon-line label="Telefone" [icon]="icons.callOutline">{{
      (contact().phone | phonePipe) || 'Não informado'
    }}</icon-line>
    @if (!withoutEmail()) {
      <icon-line label="E-mail" [icon]="icons.mailOutline">{{
        contact().email || 'Não informado'
      }}</icon-line>
    }
    @for (document of contact().ids; track $index) {
      <icon-line label="Documento" [icon]="icons.idCardOutline">
        <span class="strong">{{ document.typeLabel || document.type }}:</span>
        {{ numberOf(document) || 'Não registrado' }}
      </icon-line>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 2px;
      color: var(--quiet);
    }
  `,
})
export class ContactDetails {
  readonly contact = input.required<Contact>();
  /**
   * The transform lets a bare `withoutEmail` attribute in a template count as true, while the text
   * "false" still counts as false.
   */
  readonly withoutEmail = input(false, { transform: booleanAttribute });

  protected readonly icons = { callOutline, idCardOutline, mailOutline };

  /**
   * Only a CPF gets punctuation here; other types show the number as it is stored. An empty result
   * makes the template fall back to "Não registrado".
   */
  protected numberOf({ type, number }: IdDocument) {
    return type === 'CPF' ? MASKS.cpf(number) : number;
  }
}
