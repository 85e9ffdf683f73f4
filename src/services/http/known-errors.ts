import { ErrorHandler, inject } from '@angular/core';
import { ApiError } from '../../models/api-error';

/**
 * Converts any error to an ApiError. An unexpected one is reported to Angular's ErrorHandler and has no message, so
 * the page shows its own.
 */
export function knownErrors(): (error: unknown) => ApiError {
  const errors = inject(ErrorHandler);
  return error => {
    if (error instanceof ApiError) return error;
    errors.handleError(error);
    return new ApiError('Unexpected error', {});
  };
}
