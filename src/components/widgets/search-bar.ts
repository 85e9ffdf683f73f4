import { afterNextRender, Directive, ElementRef, inject, input } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';

/** The toolkit calls the parts of its search bar by English names, which only those hear who don't see the screen. */
@Directive({ selector: 'ion-searchbar' })
export class SearchBarNames {
  readonly placeholder = input('');

  constructor() {
    const bar: HTMLIonSearchbarElement = inject(ElementRef).nativeElement;
    afterNextRender(async () => {
      const field = await bar.getInputElement();
      field.ariaLabel = this.placeholder();
      bar.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', 'Limpar busca');
    });
  }
}

/** `<ion-searchbar placeholder="Nome do condômino" />`, for a page's `imports`. */
export const searchBar = [IonSearchbar, SearchBarNames] as const;
