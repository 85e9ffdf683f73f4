import { Component, ElementRef, inject } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-back-button.js';
import { Navigator } from '../navigation/navigator';

/**
 * Shown where there is a page to go back to, also when its page was opened over a modal. The toolkit's own wrapper brings
 * Angular's router along, which nobody here uses.
 */
@Component({
  selector: 'ion-back-button',
  template: '',
  host: {
    'aria-label': 'Voltar',
    // The toolkit shows the button then, and leaves the way back to us.
    '[attr.default-href]': 'isOverModal() ? "" : null',
    '(click)': 'isOverModal() && pages.close(element)',
  },
})
export class BackButton {
  protected readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly pages = inject(Navigator);

  constructor() {
    defineCustomElement();
  }

  protected isOverModal() {
    return !!this.element.closest('ion-modal');
  }
}
