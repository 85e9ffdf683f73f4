/*
 * Collects the size of a building and two numbering choices, shows a sample apartment number while
 * the user types, and hands the result to step two. One list of counts drives the questions, the
 * number fields and their validation, so the three stay in line. The form holds numbers or null,
 * and they become text when the building is handed over.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { exampleNumber } from './building';

/**
 * The keys must match the form's fields and the keys of the questions. The const assertion keeps
 * them as literal types, so that the compiler checks this.
 */
const COUNTS = [
  { key: 'numberOfBlocks', name: 'Número de blocos' },
  { key: 'numberOfFloors', name: 'Número de andares' },
  { key: 'numberOfApartmentsPerFloor', name: 'Número de apartamentos' },
] as const;

/** Step one of creating many apartments: the size of the building, and how its apartments are numbered. */
@Component({
  selector: 'residence-wizard-step-one-page',
  imports: [formPage],
  template: `
    <form-frame
      heading="Cadastrar apartamentos"
      action="Avançar"
      [form]="buildingForm"
      (send)="goToStepTwo()"
    >
      <segment-field
        label="Existem apartamentos no térreo?"
        [options]="answers"
        [field]="buildingForm.groundApartments"
      />
      @for (count of counts; track count.key) {
        <p class="small quiet">{{ questions()[count.key] }}</p>
        <number-field [placeholder]="count.name" [maxlength]="2" [field]="buildingForm[count.key]" />
      }
      <segment-field
        label="Adicionar zero á esquerda do número do apartamento?"
        [options]="answers"
        [field]="buildingForm.shouldAddZero"
      />
      @if (preview()) {
        <note-box heading="Exemplo:">Apartamento número 1 do primeiro andar = {{ preview() }}</note-box>
      }
    </form-frame>
  `,
  styles: 'p.small { margin: 4px 0 -8px; }',
})
export class ResidenceWizardStepOnePage {
  /** Whether the user is signing up and has just created the condominium. */
  readonly signup = input(false);

  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);

  /**
   * Null stands for a field that is still empty, which keeps it apart from a typed 0.
   */
  protected readonly buildingForm = form(
    signal({
      numberOfBlocks: null as number | null,
      numberOfFloors: null as number | null,
      numberOfApartmentsPerFloor: null as number | null,
      groundApartments: false,
      shouldAddZero: false,
    }),
    path => {
      for (const { key, name } of COUNTS) {
        must(path[key], typed => typed !== null, `* ${name} é obrigatório`);
        // A typed 0 breaks this rule alone, while an empty field breaks both this one and the one
        // above.
        must(path[key], typed => !!typed && typed > 0, `* ${name} não pode ser zero`);
      }
    },
  );
  /** An example of an apartment's number. Stays as it was while the number of floors is empty. */
  protected readonly preview = linkedSignal({
    source: this.buildingForm().value,
    // Clearing 12 floors keeps the example made for 12, and so does typing 0. Changing the zero
    // option meanwhile has no effect on it. Before the first number there is no previous value, so
    // the preview is empty and its box hidden.
    computation: ({ numberOfFloors, shouldAddZero }, previous?: { value: string }): string =>
      numberOfFloors ? exampleNumber(`${numberOfFloors}`, shouldAddZero) : (previous?.value ?? ''),
  });
  protected readonly counts = COUNTS;
  protected readonly questions = computed(() => ({
    numberOfBlocks: `Quantos blocos tem seu(sua) ${this.here.label('condo')}?`,
    numberOfFloors: 'Quantos andares existem em cada bloco?',
    numberOfApartmentsPerFloor: 'Quantos apartamentos possui cada andar?',
  }));
  protected readonly answers = [
    { value: false, text: 'Não' },
    { value: true, text: 'Sim' },
  ];

  protected goToStepTwo() {
    // What remains in the rest object is groundApartments and shouldAddZero, which pass on
    // unchanged.
    const { numberOfBlocks, numberOfFloors, numberOfApartmentsPerFloor, ...answers } =
      this.buildingForm().value();
    // The counts become text, as in 4 to "4", and step two turns the number of blocks back into a
    // number. A null would become the text "null", so this relies on the rules above having
    // passed. Step two fills in the block names.
    const building = {
      ...answers,
      numberOfBlocks: `${numberOfBlocks}`,
      numberOfFloors: `${numberOfFloors}`,
      numberOfApartmentsPerFloor: `${numberOfApartmentsPerFloor}`,
      blockNames: [],
    };
    return this.pages.push('ResidenceWizardStepTwoPage', { building, signup: this.signup() });
  }
}
