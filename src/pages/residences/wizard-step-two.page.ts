import { Component, inject, input, linkedSignal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { PageNavigator } from '../../navigation/page-navigator';
import type { Building } from './building';

/** Many apartments at once, step two: a name of its own for each block. */
@Component({
  selector: 'residence-wizard-step-two-page',
  imports: [formPage],
  template: `
    <form-frame heading="Cadastrar apartamento" action="Avançar" [form]="names" (send)="goToStepThree()">
      @for (name of names; track $index; let place = $index) {
        <text-field
          label="Nome do bloco {{ place + 1 }}"
          placeholder="Bloco {{ place + 1 }}"
          type="capitals"
          [field]="name"
        >
          <clear-button slot="end" name="bloco {{ place + 1 }}" [field]="name" />
        </text-field>
      }
    </form-frame>
  `,
})
export class ResidenceWizardStepTwoPage {
  readonly building = input.required<Building>();
  readonly signup = input(false);

  private readonly pages = inject(PageNavigator);

  /** In capitals, as the service will have them: "a" and "A" are one block. */
  protected readonly names = form(
    linkedSignal(() => Array.from({ length: +this.building().numberOfBlocks }, () => '')),
    all =>
      applyEach(all, path => {
        mustBeFilled(path, '* O nome do bloco é obrigatório');
        must(
          path,
          (name, { valueOf }) => valueOf(all).indexOf(name) === valueOf(all).lastIndexOf(name),
          '* Bloco já adicionado',
        );
      }),
  );

  protected goToStepThree() {
    const building = { ...this.building(), blockNames: this.names().value() };
    return this.pages.push('ResidenceWizardStepThreePage', { building, signup: this.signup() });
  }
}
