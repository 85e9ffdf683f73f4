/*
 * Lets templates format labels, amounts and phone numbers by passing the values on to shared
 * helpers. The label pipe is impure, since its result also depends on `Here`; the other two depend
 * on their input alone and run again only when it changes.
 */
import { inject, Pipe, PipeTransform } from '@angular/core';
import type { LabelForm } from '../../models/condo';
import type { LabelKey } from '../../models/condo-settings';
import { Here } from '../../navigation/here';
import { formatAmount } from '../../util/money';
import { formatPhone } from '../../util/phones';

/** The condominium's own word for something: `{{ 'residence' | customLabel: { plural: true, capital: true } }}`. */
@Pipe({ name: 'customLabel', pure: false })
export class CustomLabelPipe implements PipeTransform {
  private readonly here = inject(Here);

  /**
   * Runs at every change detection, so it must stay cheap.
   */
  transform(key: LabelKey, form?: LabelForm): string {
    return this.here.label(key, form);
  }
}

/** `{{ 1250000.25 | currencyPipe }}` reads "R$ 1.250.000,25". */
@Pipe({ name: 'currencyPipe' })
export class CurrencyPipe implements PipeTransform {
  readonly transform = formatAmount;
}

@Pipe({ name: 'phonePipe' })
export class PhonePipe implements PipeTransform {
  readonly transform = formatPhone;
}
