import { Component, input } from '@angular/core';
import { arrowBack, chevronBack, close } from '../../navigation/first-icons';
import { thisPage } from '../../navigation/this-page';
import { IconButton } from '../icon-button';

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
      <div class="start">
        <icon-button class="back" label="Voltar" [icon]="icons.back" (click)="page.close()" />
        <icon-button class="close" label="Fechar" [icon]="icons.close" (click)="page.close()" />
        <ng-content select="[start]" />
      </div>
      @if (heading(); as heading) {
        <h1 [class.long]="heading.length > 24">{{ heading }}</h1>
      }
      <div class="end"><ng-content select="[end]" /></div>
    </div>
    <div class="more"><ng-content select="[bar]" /></div>
  `,
  styleUrl: './page-bar.css',
})
export class PageBar {
  readonly heading = input<string>();

  protected readonly page = thisPage();
  protected readonly icons = {
    back: document.documentElement.matches('.ios') ? chevronBack : arrowBack,
    close,
  };
}
