import { Component, inject, input, linkedSignal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { PageNavigator } from '../../navigation/page-navigator';
import type { Building } from './building';

/** Step two of creating many apartments: the names of the blocks, each different from the others. */
@Component({
  selector: 'residence-wizard-step-two-page',
  imports: [formPage],
  template: `
    <form-frame heading="Cadastrar apartamento" action="Avançar" [form]="names" (send)="goToStepThree()">
      @for (name of names; track $index; let index = $index) {
        <text-field
          label="Nome do bloco {{ index + 1 }}"
          placeholder="Bloco {{ index + 1 }}"
          type="capitals"
          [field]="name"
        >
          <clear-button slot="end" name="bloco {{ index + 1 }}" [field]="name" />
        </text-field>
      }
    </form-frame>
  `,
})
export class ResidenceWizardStepTwoPage {
  readonly building = input.required<Building>();
  readonly signup = input(false);

  private readonly pages = inject(PageNavigator);

  /** The fields turn the names into capitals, as they are stored, so "a" and "A" are refused as the same block. */
  protected readonly names = form(
    linkedSignal(() => Array.from({ length: +this.building().numberOfBlocks }, () => '')),
    names =>
      applyEach(names, path => {
        mustBeFilled(path, '* O nome do bloco é obrigatório');
        must(
          path,
          (name, { valueOf }) => valueOf(names).filter(other => other === name).length === 1,
          '* Bloco já adicionado',
        );
      }),
  );

  protected goToStepThree() {
    const building = { ...this.building(), blockNames: this.names().value() };
    return this.pages.push('ResidenceWizardStepThreePage', { building, signup: this.signup() });
  }
}
