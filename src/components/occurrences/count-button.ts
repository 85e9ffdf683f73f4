/*
 * Draws an icon button whose label is the content put between its tags. It has no output of its
 * own: the parent listens for the click on the element itself, as `OccurrenceCounts` does. The
 * inputs only change how the button looks and whether the inner `ion-button` is disabled.
 */
import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';

/** A button with the number of likes or comments of a card. A red dot on its icon marks new ones. */
@Component({
  selector: 'count-button',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button fill="clear" [disabled]="disabled()">
      <span slot="start" [class.new]="hasNew()" [style.color]="color()">
        <ion-icon [icon]="icon()" aria-hidden="true" />
      </span>
      <ng-content />
    </ion-button>
  `,
  styles: `
    /* Aligns the buttons to the start of the card's last line. */
    :host(:last-of-type) {
      margin-inline-end: auto;
    }
    ion-button.button {
      --padding-start: 0;
      --padding-end: 8px;
      color: var(--quiet);
      font-weight: 500;
      /* Not dimmed while disabled: each tap disables it for a moment, and it would flicker. */
      opacity: 1;
    }
    span {
      position: relative;
      display: flex;
      margin-inline-end: 8px;
      font-size: var(--text-xl);
    }
    .new::after {
      position: absolute;
      top: -2px;
      right: -4px;
      width: 10px;
      height: 10px;
      border: 2px solid #fff;
      border-radius: 50%;
      background: var(--ion-color-danger);
      content: '';
    }
  `,
})
export class CountButton {
  /** From ionicons/icons. */
  readonly icon = input.required<string>();
  /**
   * Colours the icon only; the label keeps the quiet colour from the styles.
   */
  readonly color = input('#90949c');
  readonly hasNew = input(false);
  /**
   * Reaches only the inner `ion-button`. The guard against a second like while one is being sent
   * is in `OccurrenceActions.like`.
   */
  readonly disabled = input(false);
}
