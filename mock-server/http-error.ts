/** Thrown by a route to reply with an error. The app reads the text before the first colon as the error's code. */
export class HttpError extends Error {
  readonly status: number;
  readonly error: string;

  constructor(status: number, error: string) {
    super(error);
    this.status = status;
    this.error = error;
  }
}

export const notFound = (what: string) => new HttpError(404, `NOT_FOUND: ${what} not found`);
export const forbidden = () => new HttpError(403, 'FORBIDDEN: not allowed');
export const badRequest = (why: string) => new HttpError(400, `BAD_REQUEST: ${why}`);

/** Decodes a part of an address. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    throw badRequest('the address cannot be read');
  }
}
