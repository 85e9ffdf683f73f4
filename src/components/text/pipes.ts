import { inject, Pipe, PipeTransform } from '@angular/core';
import { Condo } from '../../models/condo';
import type { LabelKey } from '../../models/condo-settings';
import { SessionService } from '../../services/session.service';
import { formatAmount } from '../../text/money';
import { formatPhone } from '../../text/phones';

/** Speaks the usual words, for people who have none yet. */
const ANY_CONDO = new Condo({});

/** The current condominium's own word: `{{ 'residence' | customLabel: true : true }}` is plural and capitalised. */
@Pipe({ name: 'customLabel', pure: false })
export class CustomLabelPipe implements PipeTransform {
  private readonly session = inject(SessionService);

  transform(key: LabelKey, plural = false, capital = false): string {
    return (this.session.condo() ?? ANY_CONDO).label(key, { plural, capital });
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
