import { ElementRef, inject } from '@angular/core';
import { PageStack } from './page-stack';
import { type ThisPage } from './page-table';

/** `readonly page = thisPage<Pet>()`: how a page closes itself, and what its opener receives. */
export function thisPage<Result = void>(): ThisPage<Result> {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const stack = inject(PageStack);
  return { close: result => stack.close(element, result) };
}
