import { ElementRef, inject } from '@angular/core';
import { Navigator } from './navigator';

export interface ThisPage<Result> {
  /** Closes the page wherever it stands: in the stack, in a modal, in a popover. Resolves once it is gone. */
  close(result?: Result): Promise<void>;
}

/** `readonly page = thisPage<Pet>()`: how a page closes itself, and what its opener receives. */
export function thisPage<Result = void>(): ThisPage<Result> {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const navigator = inject(Navigator);
  return { close: result => navigator.close(element, result) };
}
