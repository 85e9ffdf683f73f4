import { Component, input } from '@angular/core';
import { plainPage } from '../../components/page-imports';
import { CondoContact } from '../../models/contact';
import { thisPage } from '../../navigation/this-page';

/** Asks to which of the visitors that hold a document it belongs. Two people may share an RG, but never a CPF. */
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
