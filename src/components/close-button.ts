import { Component, ElementRef, inject } from '@angular/core';
import { close } from '../navigation/first-icons';
import { Navigator } from '../navigation/navigator';
import { IconButton } from './icon-button';

/** Closes the page that it stands on, without a result. */
@Component({
  selector: 'close-button',
  imports: [IconButton],
  template: `<icon-button label="Fechar" [icon]="icon" (click)="pages.close(element)" />`,
})
export class CloseButton {
  protected readonly element: HTMLElement = inject(ElementRef).nativeElement;
  protected readonly pages = inject(Navigator);
  protected readonly icon = close;
}
