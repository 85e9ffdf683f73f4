import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { SelectField } from '../../components/forms/select-field';
import { TextField } from '../../components/forms/text-field';
import { TextareaField } from '../../components/forms/textarea-field';
import { OccurrenceDraft } from '../../components/occurrences/occurrence-draft';
import { noUnitToReportFrom, UnitOffer } from '../../components/units/unit-offer';
import { Occurrence } from '../../models/occurrence';
import { idOf } from '../../models/read';
import { Here } from '../../navigation/here';

/** The first fields of every report: the unit that it comes from, if the user has several, the title and the description. */
@Component({
  selector: 'report-fields',
  imports: [TextareaField, SelectField, TextField],
  template: `
    @if (units.length > 1) {
      <select-field label="Residência" [options]="units" [field]="residence" />
    }
    <text-field
      label="Título"
      placeholder="Escreva um título para sua ocorrência"
      [field]="draft().form.title"
    />
    <textarea-field
      label="Descrição"
      placeholder="O que você gostaria de reportar?"
      [rows]="4"
      [field]="draft().form.description"
    />
  `,
  styles: ':host { display: contents; }',
})
export class ReportFields {
  readonly draft = input.required<OccurrenceDraft>();
  /** The report being changed. */
  readonly occurrence = input<Occurrence>();

  private readonly here = inject(Here);
  private readonly unitOffer = new UnitOffer();
  protected readonly units = this.here
    .user()
    .getResidences()
    .map(unit => ({ value: unit._id, text: unit.identification }));
  /** The identifier of the unit that the report comes from; empty if the user has none. */
  readonly residence = form(
    linkedSignal(() => idOf(this.occurrence()?.residence) || (this.units[0]?.value ?? '')),
  );

  /** The chosen unit's identifier. A user without a unit is told to choose one, and gets an empty text. */
  requireUnit(): string {
    const unit = this.residence().value();
    if (!unit) void this.unitOffer.offerUnit(noUnitToReportFrom(this.here.condo(), 'sua(seu) '));
    return unit;
  }
}
