import { Component } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-back-button.js';

/** Shown where there is a page to go back to. The toolkit's own wrapper brings Angular's router along, which nobody here uses. */
@Component({ selector: 'ion-back-button', template: '', host: { 'aria-label': 'Voltar' } })
export class BackButton {
  constructor() {
    defineCustomElement();
  }
}
