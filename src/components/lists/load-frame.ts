import { afterRenderEffect, Component, input, untracked } from '@angular/core';
import { Loaded } from './loaded';
import { FAILED, LOADING, StateRow } from './state-row';

/** A part of a page that is fetched whole. It starts the load, and shows its content once that is there. */
@Component({
  selector: 'load-frame',
  imports: [StateRow],
  template: `
    @let shown = of();
    @let isThere = !shown || shown.value() !== undefined;
    @if (shown?.status?.isError()) {
      <state-row retry [text]="error()" [pinned]="isThere" (again)="shown?.load()" />
    } @else if (!isThere) {
      <state-row busy [text]="loading()" />
    }
    @if (isThere) {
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
  /** Without one there is nothing to wait for. */
  readonly of = input.required<Loaded<unknown> | undefined>();
  readonly loading = input(LOADING);
  readonly error = input(FAILED);

  constructor() {
    afterRenderEffect(() => {
      const shown = this.of();
      untracked(() => shown?.start());
    });
  }
}
