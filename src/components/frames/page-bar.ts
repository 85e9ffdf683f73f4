import { afterNextRender, Component, ElementRef, input, signal, viewChild } from '@angular/core';
import { arrowBack, chevronBack, close } from '../../navigation/first-icons';
import { thisPage } from '../../navigation/this-page';
import { IconButton } from '../ui/icon-button';

/** The platform's usual icon for going back. */
export const backIcon = () => (document.documentElement.matches('.ios') ? chevronBack : arrowBack);

/**
 * The bar at the top of every page, which is part of each frame. It has a button that goes back or closes the modal, unless
 * the page has content marked `start`, which takes its place. Content marked `end` is shown after the heading, content
 * marked `bar` in a second line.
 */
@Component({
  selector: 'page-bar',
  imports: [IconButton],
  template: `
    <div class="line">
      <div #start class="start">
        <ng-content select="[start]" />
        <!-- Removed rather than hidden if not needed: a modal passes the focus to its first control, even to a hidden one. -->
        @if (hasBackButton()) {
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
  /** The lines after a line break are subtitles. */
  readonly heading = input<string>();

  protected readonly page = thisPage();
  protected readonly icons = { back: backIcon(), close };
  protected readonly hasBackButton = signal(true);
  private readonly start = viewChild.required<ElementRef<HTMLElement>>('start');

  constructor() {
    // The two buttons above are the only children unless the page has its own content there.
    afterNextRender(() => this.hasBackButton.set(this.start().nativeElement.children.length === 2));
  }
}
