import { afterNextRender, booleanAttribute, Component, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageBar } from './page-bar';

/**
 * A page with its bar, its content in one column, and a footer. An attribute of each child says where it is shown: `start`,
 * `end` and `bar` in the bar (see `page-bar`), `over` fixed above the content, `footer` at the foot. `list-frame`,
 * `record-frame` and `form-frame` are built on it, and take the same attributes.
 *
 *     <page-frame heading="Configurações">
 *       <icon-button end label="Ajuda" [icon]="icons.help" (click)="help()" />
 *       <segment-bar bar [options]="tabs" [(value)]="tab" />
 *       <page-section heading="Conta">…</page-section>
 *       <ion-button footer (click)="leave()">Sair</ion-button>
 *     </page-frame>
 */
@Component({
  selector: 'page-frame',
  imports: [IonContent, PageBar],
  template: `
    <page-bar [heading]="heading()">
      <ng-content select="[start]" ngProjectAs="[start]" />
      <ng-content select="[end]" ngProjectAs="[end]" />
      <ng-content select="[bar]" ngProjectAs="[bar]" />
    </page-bar>
    <ion-content>
      <div slot="fixed" class="over"><ng-content select="[over], add-button" /></div>
      <div class="column stack" [class.flush]="flush()"><ng-content /></div>
    </ion-content>
    <div class="footer"><ng-content select="[footer]" /></div>
  `,
  styleUrl: './page-frame.css',
  host: { class: 'ion-page' },
})
export class PageFrame {
  readonly heading = input<string>();
  /** The content fills the screen without margins, for example a camera. */
  readonly flush = input(false, { transform: booleanAttribute });

  private readonly content = viewChild.required(IonContent);

  constructor() {
    // So that the keyboard can scroll the page even if it has no controls to focus.
    afterNextRender(async () => ((await this.content().getScrollElement()).tabIndex = 0));
  }

  scrollToTop() {
    return this.content().scrollToTop(300);
  }

  scrollToBottom() {
    return this.content().scrollToBottom(300);
  }
}
