import { ElementRef, inject } from '@angular/core';
import { Stack } from './stack';

export interface ThisPage<Result> {
  /**
   * Closes the page wherever it stands: in the stack, in a modal, in a popover. Resolves once it is gone; a second tap
   * meanwhile closes nothing more, and what follows it never runs.
   */
  close(result?: Result): Promise<void>;
}

/** `readonly page = thisPage<Pet>()`: how a page closes itself, and what its opener receives. */
export function thisPage<Result = void>(): ThisPage<Result> {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const stack = inject(Stack);
  let closing = false;
  return {
    close(result) {
      if (closing) return new Promise(() => undefined);
      closing = true;
      return stack.close(element, result);
    },
  };
}
