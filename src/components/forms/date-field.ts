import { Component, computed, inject, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { calendarOutline, timeOutline } from 'ionicons/icons';
import { OverlayControllers } from '../../navigation/overlay-controllers';
import { PageStack } from '../../navigation/page-stack';
import { formatDate, formatMonth } from '../../util/dates';
import { PickedField } from './picked-field';

/** The service masks a date of birth that the user may not see: with "*", or as a day in the year 3000. */
const isMasked = (value: string) => /\*|^3000/.test(value);

function formatDay(value: string) {
  if (!isMasked(value)) return formatDate(value);
  return value.includes('*') ? value.slice(0, 10).split('-').reverse().join('/') : '**/**/****';
}

/** For each kind of field: which part of "YYYY-MM-DDTHH:mm" is its value (start and end index), and how that is shown. */
const KINDS = {
  date: { presentation: 'date', part: [0, 10], format: formatDay },
  month: { presentation: 'month-year', part: [0, 7], format: formatMonth },
  time: { presentation: 'time', part: [11, 16], format: (value: string) => value },
  moment: {
    presentation: 'date-time',
    part: [0, 16],
    format: (value: string) => formatDate(value, 'DD/MM/YYYY HH:mm'),
  },
} as const;

/** Adds the current hour or minute to those offered. Otherwise the picker would show another time than it returns. */
function withCurrent(offered: readonly number[] | undefined, current: string) {
  if (!offered || !current) return offered;
  return [...new Set([...offered, Number(current)])].sort((a, b) => a - b);
}

/**
 * A field that opens a date picker. Its value is a day "YYYY-MM-DD" or, depending on `kind`, a month "YYYY-MM", a time
 * "HH:mm" or a local date and time "YYYY-MM-DDTHH:mm". It is "" while nothing is selected.
 */
@Component({
  selector: 'date-field',
  imports: [PickedField],
  template: `
    <picked-field
      [field]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [text]="text()"
      [icon]="kind() === 'time' ? icons.timeOutline : icons.calendarOutline"
      [pick]="pick"
      (picked)="picked.emit($event)"
    >
      <ng-content />
    </picked-field>
  `,
})
export class DateField {
  readonly field = input.required<FieldTree<string>>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('Selecione');
  readonly kind = input<keyof typeof KINDS>('date');
  /**
   * The first and the last value that can be selected, written like the value; for a `moment`, only the day. Without `max`
   * the picker ends with this year.
   */
  readonly min = input<string>();
  readonly max = input<string>();
  /** The hours and minutes that the picker offers, in addition to the current ones; all by default. */
  readonly hours = input<readonly number[]>();
  readonly minutes = input<readonly number[]>();
  /** The picker has a button that empties the field. */
  readonly clearable = input(false);
  /** The label of the button that closes the picker without a change. */
  readonly no = input('Fechar');
  readonly picked = output<string>();

  private readonly overlays = inject(OverlayControllers);
  private readonly stack = inject(PageStack);

  protected readonly icons = { calendarOutline, timeOutline };
  protected readonly text = computed(() => KINDS[this.kind()].format(this.field()().value()));

  protected readonly pick = async () => {
    const selected = await this.openPicker(this.field()().value());
    return selected?.slice(...KINDS[this.kind()].part);
  };

  private async openPicker(value: string) {
    const modal = await this.stack.once('DatePicker', () => this.presentPicker(value));
    return (await modal?.onDidDismiss<string>())?.data;
  }

  private async presentPicker(value: string) {
    // Loaded only when it is needed: the picker is large, and most visits to a form don't open it.
    const { DatePicker } = await import('./date-picker');
    const { modals } = await this.overlays.load();
    const modal = await modals.create({
      component: DatePicker,
      cssClass: 'ion-datetime-button-overlay',
      componentProps: {
        presentation: KINDS[this.kind()].presentation,
        value: this.toDateTime(isMasked(value) ? '' : this.withinBounds(value)),
        min: this.toDateTime(this.min()),
        max: this.toDateTime(this.max()),
        hours: withCurrent(this.hours(), value.slice(-5, -3)),
        minutes: withCurrent(this.minutes(), value.slice(-2)),
        clearable: this.clearable(),
        no: this.no(),
      },
    });
    await modal.present();
    return modal;
  }

  /** `ion-datetime` would show the nearest allowed value, but still return the one out of bounds. */
  private withinBounds(value: string) {
    const min = this.min();
    const max = this.max();
    if (value && min && value < min) return min;
    if (value && max && value > max) return max;
    return value;
  }

  /** Adds a day to a time. `ion-datetime` would return a time without one, and can't render with it as `min` or `max`. */
  private toDateTime(value: string | undefined) {
    if (!value) return undefined;
    return this.kind() === 'time' ? `2000-01-01T${value}` : value;
  }
}
