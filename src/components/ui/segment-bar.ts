import { Component, input, model } from '@angular/core';

export interface Segment<Value> {
  readonly value: Value;
  readonly text: string;
  /** The number of new entries in this view, shown as a badge. */
  readonly count?: number;
}

/** Tabs for two to four views of a page, in its bar or in its content: `<segment-bar bar [options]="tabs" [(value)]="tab" />` */
@Component({
  selector: 'segment-bar',
  template: `
    @for (option of options(); track option.value) {
      <button
        type="button"
        role="tab"
        class="bare"
        [attr.aria-selected]="option.value === value()"
        (click)="value.set(option.value)"
      >
        {{ option.text }}
        @if (option.count) {
          <span>{{ option.count }}</span>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      overflow-x: auto;
      border-radius: var(--radius-s);
      background: var(--segment-ground, var(--line));
      color: var(--segment-ink, var(--ink));
      scrollbar-width: var(--strip-bar);
    }
    button {
      flex: 1 1 0;
      min-width: min-content;
      min-height: 44px;
      padding: 4px 8px;
      border: 3px solid transparent;
      border-radius: var(--radius-s);
      outline-offset: -2px;
      background-clip: padding-box;
      font-size: var(--text-s);
      font-weight: 600;
      line-height: 1.15;
      text-align: center;
      transition: background-color 0.15s;
    }
    [aria-selected='true'] {
      background-color: var(--brand);
      color: var(--on-brand);
    }
    span {
      padding: 1px 6px;
      border-radius: var(--radius-s);
      background: var(--ion-color-danger);
      color: #fff;
      font-size: var(--text-xs);
    }
  `,
  host: { role: 'tablist' },
})
export class SegmentBar<Value> {
  readonly options = input.required<readonly Segment<Value>[]>();
  readonly value = model.required<Value>();
}
