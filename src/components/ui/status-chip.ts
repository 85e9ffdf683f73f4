import { Component, input } from '@angular/core';

/** The meaning of a status or note. The theme has colours for each. */
export type Tone = 'neutral' | 'accent' | 'info' | 'success' | 'warning' | 'danger';

/** The status of a record in one or two words: `<status-chip tone="success">Aprovada</status-chip>` */
@Component({
  selector: 'status-chip',
  template: '<ng-content />',
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 4px;
      width: fit-content;
      max-width: 100%;
      padding: 3px 10px;
      border-radius: var(--radius-l);
      background: var(--tone-soft);
      color: var(--tone);
      font-size: var(--text-xs);
      font-weight: 600;
      line-height: 1.4;
      overflow-wrap: anywhere;
    }
    :host ::ng-deep ion-icon {
      flex: none;
    }
  `,
  host: { '[attr.data-tone]': 'tone()' },
})
export class StatusChip {
  readonly tone = input<Tone>('neutral');
}
