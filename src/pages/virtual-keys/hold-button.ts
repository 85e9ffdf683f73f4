/*
 * Gives a button with the `hold` attribute a long press and a hint for a plain click.
 * LongPressDirective sits on the same element and its `longPress` output is passed on to the
 * parent. The fill is a background whose width grows from 0 to 100% in half a second while the
 * element has the class `holding`, and shrinks back in 0.15 seconds without it.
 */
import { Component, inject } from '@angular/core';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { Dialogs } from '../../navigation/dialogs';

/** A button that must be held. It fills up meanwhile, and a short tap shows a hint. */
@Component({
  selector: 'button[hold]',
  hostDirectives: [{ directive: LongPressDirective, outputs: ['longPress'] }],
  host: { type: 'button', '(click)': 'showHint()' },
  template: `<ng-content />`,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 12px;
      padding: 20px 12px;
      border: 1px solid var(--line);
      border-radius: var(--radius-l);
      background: linear-gradient(var(--fill, var(--brand-soft)) 0 0) left / 0 100% no-repeat var(--surface);
      color: var(--ink);
      font: inherit;
      font-weight: 600;
      overflow-wrap: anywhere;
      transition: background-size 0.15s;
    }
    :host(.main) {
      --surface: var(--brand);
      --fill: var(--ion-color-secondary-shade);
      justify-content: center;
      border: 0;
      font-size: var(--text-l);
    }
    :host(.holding) {
      background-size: 100% 100%;
      transition: background-size 0.5s linear;
    }
  `,
})
export class HoldButton {
  private readonly dialogs = inject(Dialogs);

  /**
   * Bound to the click, so it never opens anything: a page that uses the button has to listen to
   * `longPress` for that.
   */
  protected showHint() {
    return this.dialogs.toast('Pressione e segure para abrir');
  }
}
