/** A number is the status with which the camera refused. */
export type ErrorCode = 'CONNECTION' | 'GARBAGE' | 'SILENCE' | 'UNSUPPORTED' | 'DECODER' | number;

/** Why a stream has ended. It holds a code alone, so that it can carry no address or password to the console. */
export class StreamError extends Error {
  constructor(readonly errorCode: ErrorCode) {
    super(`Stream: ${errorCode}`);
  }
}
