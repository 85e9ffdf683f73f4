import { ElementRef, inject } from '@angular/core';
import { type ThisPage } from './page-table';
import { Stack } from './stack';

/** `readonly page = thisPage<Pet>()`: how a page closes itself, and what its opener receives. */
export function thisPage<Result = void>(): ThisPage<Result> {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const stack = inject(Stack);
  return { close: result => stack.close(element, result) };
}
