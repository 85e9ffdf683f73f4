import { ElementRef, inject } from '@angular/core';
import { PageStack } from './page-stack';
import { type ThisPage } from './page-table';

/**
 * Lets a page close itself and return a result to its opener: `readonly page = thisPage<Pet>()`. The field must be
 * public and named `page`, or the opener doesn't know the result's type.
 */
export function thisPage<Result = void>(): ThisPage<Result> {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const stack = inject(PageStack);
  return { close: result => stack.close(element, result) };
}
