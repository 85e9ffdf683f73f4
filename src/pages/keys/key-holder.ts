/*
 * Turns its inputs into a row of lines, each with an icon and a label. The computed `details`
 * lists the candidates in display order and drops those without text, and the template draws the
 * rest.
 */
import { Component, computed, inject, input } from '@angular/core';
import { calendarOutline, homeOutline, informationCircleOutline, personOutline } from 'ionicons/icons';
import { IconLine } from '../../components/ui/icon-line';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';

/** Who has or had a key, from which unit and since when. Unknown details are left out. */
@Component({
  selector: 'key-holder',
  imports: [IconLine],
  template: `
    @for (detail of details(); track detail.icon) {
      <icon-line [label]="detail.label" [icon]="detail.icon">{{ detail.text }}</icon-line>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 16px;
    }
  `,
})
export class KeyHolder {
  readonly unit = input<string>();
  readonly person = input.required<string>();
  readonly date = input.required<string>();
  readonly obs = input<string>();

  private readonly here = inject(Here);

  /**
   * The filter drops undefined and '' alike. With a person and a date, but no unit and an empty
   * observation, two lines remain. Each icon occurs once here, so the template can track the lines
   * by it.
   */
  protected readonly details = computed(() =>
    [
      { icon: homeOutline, label: this.here.label('residence', { capital: true }), text: this.unit() },
      { icon: personOutline, label: 'Pessoa', text: this.person() },
      { icon: calendarOutline, label: 'Data', text: formatDate(this.date(), 'DD/MM/YY - HH:mm') },
      { icon: informationCircleOutline, label: 'Observação', text: this.obs() },
    ].filter(({ text }) => text),
  );
}
