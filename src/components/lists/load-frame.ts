import { afterRenderEffect, Component, input, untracked } from '@angular/core';
import { Loaded } from './loaded';
import { FAILED, LOADING, StateRow } from './state-row';

/** A part of a page that depends on a `Loaded` record. It starts the load, and shows its content once the record is there. */
@Component({
  selector: 'load-frame',
  imports: [StateRow],
  template: `
    @let record = loaded();
    @let hasContent = !record || record.value() !== undefined;
    @if (record?.status?.isError()) {
      <state-row retry [text]="error()" [pinned]="hasContent" (again)="record?.load()" />
    } @else if (!hasContent) {
      <state-row busy [text]="loading()" />
    }
    @if (hasContent) {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: inherit;
    }
  `,
})
export class LoadFrame {
  /** The record to wait for. If it is undefined, the content is shown at once. */
  readonly loaded = input.required<Loaded<unknown> | undefined>();
  readonly loading = input(LOADING);
  readonly error = input(FAILED);

  constructor() {
    afterRenderEffect(() => {
      const record = this.loaded();
      untracked(() => record?.start());
    });
  }
}
