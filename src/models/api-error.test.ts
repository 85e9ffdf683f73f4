/*
 * Checks how the reply of a refused request becomes a type and a title, including replies that
 * aren't objects.
 */
import { describe, expect, it } from 'vitest';
import { ApiResponseError } from './api-error';

describe('a refusal of the service', () => {
  // The code is what stands before the first colon, so a text without a colon is unknown even if
  // it equals a code, as INACTIVE_USER does here. "toString" makes sure that names inherited by
  // every object don't count as codes.
  it.each([
    [
      { error: 'E11000 duplicate key error collection: users index: email' },
      'E11000 duplicate key error collection',
      'Registro já existente',
    ],
    [{ error: 'INVALID_PASSWORD: wrong' }, 'INVALID_PASSWORD', 'Senha inválida'],
    [{ error: 'INACTIVE_USER' }, 'UNKNOW_ERROR', ''],
    [{ error: 'NEVER_HEARD: of it' }, 'UNKNOW_ERROR', ''],
    [{ error: 'toString: of it' }, 'UNKNOW_ERROR', ''],
    [{ error: { nested: true } }, 'UNKNOW_ERROR', ''],
    [{ message: 'no code' }, '', ''],
    ['<html>', '', ''],
    [null, '', ''],
  ])('%j has type "%s" and title "%s"', (reply, type, title) => {
    const error = new ApiResponseError(reply);
    expect([error.type, error.messageTitle]).toEqual([type, title]);
  });

  it('keeps the whole text for screens that look into it', () => {
    expect(new ApiResponseError({ error: 'User already is condo user' }).originalErrorMessage).toBe(
      'User already is condo user',
    );
  });
});
