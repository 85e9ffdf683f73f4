/** A number is the error status of the camera's reply. */
export type ErrorCode = 'CONNECTION' | 'GARBAGE' | 'SILENCE' | 'UNSUPPORTED' | 'DECODER' | number;

/** Why a stream has failed. It has only a code, so that no address or password gets into the console. */
export class StreamError extends Error {
  constructor(readonly errorCode: ErrorCode) {
    super(`Stream: ${errorCode}`);
  }
}
