import { afterNextRender, Component, ElementRef, input, signal, viewChild } from '@angular/core';
import { arrowBack, chevronBack, close } from '../../navigation/first-icons';
import { thisPage } from '../../navigation/this-page';
import { IconButton } from '../ui/icon-button';

/** The way back, as the platform's own apps draw it. */
export const backIcon = () => (document.documentElement.matches('.ios') ? chevronBack : arrowBack);

/**
 * The bar of every page. It leads back in the stack and closes a modal, unless something marked `start` takes that
 * place. What is marked `end` stands after the heading, what is marked `bar` in a second line. Pages get it with their
 * frame.
 */
@Component({
  selector: 'page-bar',
  imports: [IconButton],
  template: `
    <div class="line">
      <div #start class="start">
        <ng-content select="[start]" />
        <!-- A modal keeps the focus by handing it on to its first control: that must not be a hidden one. -->
        @if (leadsBack()) {
          <icon-button class="close" label="Fechar" [icon]="icons.close" (click)="page.close()" />
          <icon-button class="back" label="Voltar" [icon]="icons.back" (click)="page.close()" />
        }
      </div>
      @if (heading(); as heading) {
        @let lines = heading.split('\\n');
        <h1 [class.long]="lines[0].length > 24">
          {{ lines[0] }}
          @for (line of lines.slice(1); track $index) {
            <small>{{ line }}</small>
          }
        </h1>
      }
      <div class="end"><ng-content select="[end]" /></div>
    </div>
    <div class="more"><ng-content select="[bar]" /></div>
  `,
  styleUrl: './page-bar.css',
})
export class PageBar {
  /** What follows a line break is a subtitle. */
  readonly heading = input<string>();

  protected readonly page = thisPage();
  protected readonly icons = { back: backIcon(), close };
  protected readonly leadsBack = signal(true);
  private readonly start = viewChild.required<ElementRef<HTMLElement>>('start');

  constructor() {
    afterNextRender(() => this.leadsBack.set(this.start().nativeElement.children.length === 2));
  }
}
