/*
 * Moves a two-way bound month back or forward, one month for each click on an arrow. The arrows
 * call step, which writes the new month into the model. That one write refreshes the name between
 * the arrows and also reaches the parent that bound the month.
 */
import { Component, computed, model } from '@angular/core';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { IconButton } from '../../components/ui/icon-button';
import { formatDate } from '../../util/dates';
import { type Month, stepMonth } from '../../util/months';

/** Shows a month between two arrows that change it. Made for the second line of a page's bar. */
@Component({
  selector: 'month-stepper',
  imports: [IconButton],
  template: `
    <icon-button label="Mês anterior" [icon]="icons.chevronBack" (click)="step(-1)" />
    <span class="strong" aria-live="polite">{{ monthName() }}</span>
    <icon-button label="Próximo mês" [icon]="icons.chevronForward" (click)="step(1)" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      border-radius: var(--radius-s);
      background: var(--segment-ground);
      /* With very large text, the month must still fit between its arrows. */
      font-size: min(var(--text-m), 6vmin);
    }
  `,
})
export class MonthStepper {
  readonly month = model.required<Month>();

  protected readonly monthName = computed(() => formatDate(this.month(), 'MMMM/YYYY'));
  protected readonly icons = { chevronBack, chevronForward };

  protected step(steps: number) {
    // Starts from the month held at that moment, so two quick clicks move two months. No limit is
    // applied in either direction.
    this.month.update(month => stepMonth(month, steps));
  }
}
