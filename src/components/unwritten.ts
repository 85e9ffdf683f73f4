import { Component } from '@angular/core';
import { plainPage } from './kits';

/** Stands in for each page that isn't written yet; it goes with the last of them. */
@Component({
  selector: 'unwritten-page',
  imports: [plainPage],
  template: `
    <page-frame heading="Em construção"><state-row text="Esta página ainda não está pronta." /></page-frame>
  `,
})
export class UnwrittenPage {
  readonly acceptsAnything = true;
}
