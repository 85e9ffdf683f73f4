import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import {
  alertCircleOutline,
  checkmarkCircleOutline,
  informationCircleOutline,
  warningOutline,
} from 'ionicons/icons';
import { Tone } from './status-chip';

const ICONS: Partial<Record<Tone, string>> = {
  success: checkmarkCircleOutline,
  warning: warningOutline,
  danger: alertCircleOutline,
};

/** A highlighted note: `<note-box tone="warning">Esta reserva tem multa.</note-box>` */
@Component({
  selector: 'note-box',
  imports: [IonIcon],
  template: `
    <ion-icon [icon]="shownIcon()" aria-hidden="true" />
    <div>
      @if (heading()) {
        <strong>{{ heading() }}</strong>
      }
      <ng-content />
    </div>
    <ng-content select="[end]" />
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
      padding: 12px 16px;
      border-radius: var(--radius-s);
      background: var(--tone-soft);
      font-size: var(--text-s);
    }
    ion-icon {
      flex: none;
      color: var(--tone);
      font-size: 20px;
    }
    div {
      flex: 1;
      min-width: 0;
      overflow-wrap: break-word;
    }
    :host ::ng-deep > icon-button {
      align-self: start;
      margin: -12px -16px -12px -12px;
    }
    strong {
      display: block;
      color: var(--tone);
      font-weight: 600;
    }
    div ::ng-deep > :is(p, ion-button) {
      margin: 4px 0 0;
    }
  `,
  host: { '[attr.data-tone]': 'tone()' },
})
export class NoteBox {
  readonly tone = input<Tone>('info');
  readonly heading = input<string>();
  /** From ionicons/icons; by default the icon of the tone. */
  readonly icon = input<string>();

  protected readonly shownIcon = computed(
    () => this.icon() ?? ICONS[this.tone()] ?? informationCircleOutline,
  );
}
