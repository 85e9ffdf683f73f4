import { Component, computed, inject, input, output } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { calendarOutline, timeOutline } from 'ionicons/icons';
import { OverlayControllers } from '../../navigation/overlay-controllers';
import { formatDate, formatMonth } from '../../util/dates';
import { PickedField } from './picked-field';

/** The service hides a date of birth behind "*", or in the year 3000: that is no date, but reads like one. */
const isHidden = (held: string) => /\*|^3000/.test(held);

function readDay(held: string) {
  if (!isHidden(held)) return formatDate(held);
  return held.includes('*') ? held.slice(0, 10).split('-').reverse().join('/') : '**/**/****';
}

/** What each kind of field holds, as a part of "YYYY-MM-DDTHH:mm", and how it reads. */
const KINDS = {
  date: { presentation: 'date', held: [0, 10], read: readDay },
  month: { presentation: 'month-year', held: [0, 7], read: formatMonth },
  time: { presentation: 'time', held: [11, 16], read: (held: string) => held },
  moment: {
    presentation: 'date-time',
    held: [0, 16],
    read: (held: string) => formatDate(held, 'DD/MM/YYYY HH:mm'),
  },
} as const;

/** Without it the wheels would show another time than the one that they answer with. */
function withHeld(offered: readonly number[] | undefined, held: string) {
  return offered && held ? [...new Set([...offered, Number(held)])].sort((a, b) => a - b) : offered;
}

/**
 * A day that is picked on wheels, as "YYYY-MM-DD", or, by its kind, a month "YYYY-MM", a time of day "HH:mm" or a local
 * moment "YYYY-MM-DDTHH:mm". Empty while nothing is picked.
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
  /** Without one, the placeholder names the field. */
  readonly label = input<string>();
  readonly placeholder = input('Selecione');
  readonly kind = input<keyof typeof KINDS>('date');
  /**
   * The earliest and the latest that can be picked, written like the value; of a moment, only its day. Without `max`
   * the wheels end with this year.
   */
  readonly min = input<string>();
  readonly max = input<string>();
  /** The hours and minutes on the wheels, beside those that the field holds already; all unless told. */
  readonly hours = input<readonly number[]>();
  readonly minutes = input<readonly number[]>();
  /** Offers to empty the field. */
  readonly clearable = input(false);
  /** The button that closes the wheels without a change. */
  readonly no = input('Fechar');
  readonly picked = output<string>();

  private readonly overlays = inject(OverlayControllers);

  protected readonly icons = { calendarOutline, timeOutline };
  protected readonly text = computed(() => KINDS[this.kind()].read(this.field()().value()));

  protected readonly pick = async () =>
    (await this.openWheels(this.field()().value()))?.slice(...KINDS[this.kind()].held);

  private async openWheels(value: string) {
    // The wheels are heavy, and most visits to a form need none.
    const { DatePicker } = await import('./date-picker');
    const modal = await (
      await this.overlays.load()
    ).modals.create({
      component: DatePicker,
      cssClass: 'ion-datetime-button-overlay',
      componentProps: {
        presentation: KINDS[this.kind()].presentation,
        value: this.forWheels(isHidden(value) ? '' : this.withinBounds(value)),
        min: this.forWheels(this.min()),
        max: this.forWheels(this.max()),
        hours: withHeld(this.hours(), value.slice(-5, -3)),
        minutes: withHeld(this.minutes(), value.slice(-2)),
        clearable: this.clearable(),
        no: this.no(),
      },
    });
    await modal.present();
    return (await modal.onDidDismiss<string>()).data;
  }

  /** The wheels would show the nearest bound, and still answer with the value beyond it. */
  private withinBounds(held: string) {
    const min = this.min();
    const max = this.max();
    if (held && min && held < min) return min;
    return held && max && held > max ? max : held;
  }

  /** Given a bare time, the wheels would answer with one; as a bound, it would keep them from being drawn. */
  private forWheels(held: string | undefined) {
    return (held && this.kind() === 'time' ? `2000-01-01T${held}` : held) || undefined;
  }
}
