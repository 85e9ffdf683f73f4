import { booleanAttribute, Component, input } from '@angular/core';
import { LoadFrame } from '../lists/load-frame';
import { Loaded } from '../lists/loaded';
import { FAILED, LOADING } from '../lists/state-row';
import { PageFrame } from './page-frame';
import { PullRefresh } from './pull-refresh';

/**
 * A page that shows one `Loaded` record. It starts the load, and shows its content once the record is there.
 *
 *     <record-frame heading="Chave" [loaded]="key">
 *       @if (key.value(); as key) { <page-section><value-row label="Nome" [value]="key.name" /></page-section> }
 *     </record-frame>
 */
@Component({
  selector: 'record-frame',
  imports: [LoadFrame, PageFrame, PullRefresh],
  template: `
    <page-frame [heading]="heading()">
      <ng-content select="[start]" ngProjectAs="[start]" />
      <ng-content select="[end]" ngProjectAs="[end]" />
      <ng-content select="[bar]" ngProjectAs="[bar]" />
      <ng-content select="add-button" ngProjectAs="add-button" />
      <ng-content select="[footer]" ngProjectAs="[footer]" />
      <pull-refresh over [load]="reload" [busy]="loaded().status.isRefreshing()" [disabled]="!pullable()" />
      <load-frame [loaded]="loaded()" [loading]="loading()" [error]="error()"><ng-content /></load-frame>
    </page-frame>
  `,
  host: { class: 'ion-page' },
})
export class RecordFrame {
  readonly heading = input<string>();
  /** The record to wait for. */
  readonly loaded = input.required<Loaded<unknown>>();
  readonly loading = input(LOADING);
  readonly error = input(FAILED);
  /** With pull to refresh. */
  readonly pullable = input(false, { transform: booleanAttribute });

  protected readonly reload = () => this.loaded().load();
}
