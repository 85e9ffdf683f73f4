/*
 * Builds one signal form and binds each entry of its model to a custom field component in the
 * template. The model signal holds the values, the schema function beside it holds the rules, and
 * both are set up once when the component is created. Data also moves between fields: the postal
 * code field's found event writes the address, and the unlock button shares a signal with the rule
 * that makes the CPF read-only. Submitting copies the whole model as JSON into a signal that the
 * output element shows.
 */
import { Component, signal } from '@angular/core';
import { form, readonly, submit } from '@angular/forms/signals';
import { DateField } from '../../src/components/forms/date-field';
import { MoneyField } from '../../src/components/forms/money-field';
import { must } from '../../src/components/forms/must';
import { NumberField } from '../../src/components/forms/number-field';
import { PickedField } from '../../src/components/forms/picked-field';
import { PostalCodeField } from '../../src/components/forms/postal-code-field';
import { RadioField } from '../../src/components/forms/radio-field';
import { Segment, SegmentField } from '../../src/components/forms/segment-field';
import { SelectField } from '../../src/components/forms/select-field';
import { SwitchField } from '../../src/components/forms/switch-field';
import { TextField } from '../../src/components/forms/text-field';
import { TicksField } from '../../src/components/forms/ticks-field';
import { UnlockButton } from '../../src/components/forms/unlock-button';
import { isValidCPF } from '../../src/text/documents';

/** A form with a field of each kind; "Enviar" shows what it holds. */
@Component({
  selector: 'all-fields',
  imports: [
    DateField,
    MoneyField,
    NumberField,
    PickedField,
    PostalCodeField,
    RadioField,
    SegmentField,
    SelectField,
    SwitchField,
    TextField,
    TicksField,
    UnlockButton,
  ],
  template: `
    <form class="ion-padding">
      <text-field label="Telefone" type="tel" [field]="form.phone" />
      <text-field label="CPF" type="cpf" [field]="form.cpf">
        <unlock-button slot="end" name="CPF" [field]="form.cpf" [(locked)]="locked" [unmask]="realCpf" />
      </text-field>
      <money-field label="Valor" [field]="form.price" />
      <money-field label="Saldo" [signed]="true" [field]="form.balance" />
      <number-field label="Parcelas" [field]="form.quotas" />
      <postal-code-field [field]="form.cep" (found)="form.address().value.set($event.streetAndDistrict)" />
      <text-field label="Endereço" [field]="form.address" />
      <picked-field
        label="Unidade"
        [field]="form.unit"
        [text]="form.unit().value()?.name"
        [pick]="pickUnit"
        [empty]="null"
      />
      <date-field label="Dia" [field]="form.day" />
      <select-field label="Folga" [options]="days" [field]="form.dayOff" />
      <switch-field
        label="Avisar"
        note="Os moradores recebem uma notificação a cada mudança."
        [field]="form.notify"
      />
      <segment-field label="Situação" [options]="states" [field]="form.paid" />
      <radio-field label="Quem vê" [options]="audiences" [field]="form.audience" />
      <ticks-field label="Dias" columnWidth="6rem" [options]="days" [field]="form.days" />
      <button type="button" (click)="send()">Enviar</button>
      <output>{{ sent() }}</output>
    </form>
  `,
})
export class AllFields {
  /**
   * Values count from 1, so 'Seg' is 1 and 'Qui' is 4. The select and the ticks share this list,
   * and the model's dayOff of 0 and its day 7 match no option here.
   */
  protected readonly days = ['Seg', 'Ter', 'Qua', 'Qui'].map((text, day) => ({ text, value: day + 1 }));
  protected readonly states: Segment<boolean>[] = [
    { text: 'Paga', value: true, color: 'success' },
    { text: 'Não paga', value: false, color: 'danger' },
  ];
  protected readonly audiences = [
    { text: 'Todos', value: 'ALL', note: 'Moradores e funcionários' },
    { text: 'Síndico', value: 'OWNER' },
  ];
  /**
   * Bound both ways to the unlock button and read by the schema below, so the CPF starts
   * read-only.
   */
  protected readonly locked = signal(true);
  protected readonly sent = signal('');
  /**
   * The casts widen the inferred types: without them price would be typed as null alone and could
   * take no number.
   */
  protected readonly form = form(
    signal({
      phone: '*****54321',
      cpf: '***.***.789-09',
      price: null as number | null,
      balance: -50 as number | null,
      quotas: null as number | null,
      cep: '',
      address: '',
      unit: { name: '101A' } as { name: string } | null,
      day: '',
      dayOff: 0,
      notify: false,
      paid: true,
      audience: 'ALL',
      days: [3, 7],
    }),
    path => {
      // Passed as a function so that the rule follows the signal. Angular skips validation on
      // read-only fields, so the masked CPF does not block submitting while locked.
      readonly(path.cpf, { when: () => this.locked() });
      must(path.cpf, isValidCPF, '* CPF inválido');
      must(path.unit, unit => !!unit, '* Unidade é obrigatória');
      // The predicate returns true for acceptable values: four days pass, a fifth gives the
      // message.
      must(path.days, days => days.length < 5, '* No máximo quatro dias');
    },
  );

  protected readonly pickUnit = () => Promise.resolve({ name: '202B' });
  protected readonly realCpf = async () => (await fetch('real-cpf')).text();

  /**
   * The action runs only if the form is valid; otherwise the output keeps its earlier text. It
   * must return a promise, hence the wrapping of set, and resolving to undefined reports no
   * errors.
   */
  protected send() {
    return submit(this.form, () => Promise.resolve(this.sent.set(JSON.stringify(this.form().value()))));
  }
}
