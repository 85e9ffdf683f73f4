import { ErrorHandler, inject } from '@angular/core';
import { ApiError } from '../../models/api-error';

/**
 * Makes any error one that a screen can show. What nobody foresaw is reported, and has no words: the screen uses its own.
 */
export function knownErrors(): (error: unknown) => ApiError {
  const errors = inject(ErrorHandler);
  return error => {
    if (error instanceof ApiError) return error;
    errors.handleError(error);
    return new ApiError('Unexpected error', {});
  };
}
