import { Component, input } from '@angular/core';
import { plainPage } from '../../components/page-imports';
import { CondoContact } from '../../models/contact';
import { thisPage } from '../../navigation/this-page';

/**
 * Asks which of the registered visitors a typed document belongs to. For an RG it may be none of them: two people can have
 * the same one, but never the same CPF.
 */
@Component({
  selector: 'select-duplicated-contact-page',
  imports: [plainPage],
  template: `
    @let mustChoose = docType() === 'CPF';
    <page-frame heading="Escolher visitante">
      @if (mustChoose) {
        <span start></span>
      }
      <note-box
        tone="warning"
        heading="O documento de {{ docType() }} com número {{ docNumber() }} já está cadastrado no sistema."
      >
        Na lista abaixo, selecione o contato ao qual o documento pertence:
      </note-box>
      <page-section>
        @for (contact of contacts(); track contact._id) {
          <item-row tappable [person]="contact" (tap)="page.close(contact)" />
        }
        @if (!mustChoose) {
          <item-row tappable heading="Nenhum dos listados acima" [person]="null" (tap)="page.close()" />
        }
      </page-section>
      @if (mustChoose) {
        <p footer class="small quiet">
          * Como já existe um visitante cadastrado com esse CPF no sistema, você precisa selecionar um deles
          acima.
        </p>
      }
    </page-frame>
  `,
})
export class SelectDuplicatedContactPage {
  readonly contacts = input.required<readonly CondoContact[]>();
  readonly docType = input.required<'CPF' | 'RG'>();
  readonly docNumber = input('');

  readonly page = thisPage<CondoContact>();
}
