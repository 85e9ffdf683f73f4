import { Component, input } from '@angular/core';

/**
 * A part of a page with its heading. Content marked `end` is shown beside the heading.
 *
 *     <page-section heading="Pets">
 *       <ion-button end fill="clear" (click)="add()">Adicionar</ion-button>
 *       <item-row heading="Rex" />
 *     </page-section>
 */
@Component({
  selector: 'page-section',
  template: `
    <div class="head">
      @if (heading()) {
        <h2>
          {{ heading() }}
          @if (note()) {
            <span class="small quiet">{{ note() }}</span>
          }
        </h2>
      }
      <ng-content select="[end]" />
    </div>
    <div [class]="layout()"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: end;
      padding: 8px 4px;
    }
    .head:empty {
      display: none;
    }
    /* A heading may be a label that the condominium has typed in lower case. */
    h2::first-letter {
      text-transform: uppercase;
    }
    h2 {
      flex: 1 1 min-content;
      min-width: 0;
      margin: 0;
      font-size: var(--text-m);
      font-weight: 600;
      line-height: 1.4;
      overflow-wrap: break-word;
    }
    h2 span {
      font-weight: 400;
    }
    /* A button must not make the heading taller. Its label ends at the edge of the section. */
    .head ::ng-deep ion-button:is(.md, .ios) {
      margin-block: -11px;
      font-size: var(--text-s);
    }
    .head ::ng-deep ion-button.button-clear:not(.button-has-icon-only) {
      --padding-start: 8px;
      --padding-end: 4px;
    }
  `,
})
export class PageSection {
  readonly heading = input<string>();
  /** A smaller text after the heading. */
  readonly note = input('');
  /** `rows` and `box` (for text) have a white surface; `stack` is for cards and fields, which have their own; `grid` for tiles. */
  readonly layout = input<'rows' | 'box' | 'stack' | 'grid'>('rows');
}
