import { ApiConnectionError, ApiResponseError } from '../models/api-error';

export interface Transfer {
  /** Called with the percentage that has been sent. */
  readonly progress?: (percent: number) => void;
  /** Cancels the upload, which then fails. */
  readonly signal?: AbortSignal;
}

/** Uploads a form and resolves with the reply. It uses XMLHttpRequest, since `fetch` reports no progress. */
export function upload(
  address: string,
  authorization: string,
  form: FormData,
  { progress, signal }: Transfer = {},
): Promise<unknown> {
  return new Promise((resolve, reject) => {
    signal?.throwIfAborted();
    const request = new XMLHttpRequest();
    const cancel = () => request.abort();
    signal?.addEventListener('abort', cancel);

    request.open('POST', address);
    request.setRequestHeader('Authorization', authorization);
    request.withCredentials = true;
    request.responseType = 'json';
    if (progress) {
      request.upload.onprogress = ({ lengthComputable, loaded, total }) => {
        if (lengthComputable) progress(Math.round((loaded / total) * 100));
      };
    }
    request.onload = () => {
      if (request.status < 300) resolve(request.response);
      else reject(new ApiResponseError(request.response, request.status));
    };
    request.onerror = () => reject(new ApiConnectionError());
    request.onabort = () => reject(signal?.reason);
    request.onloadend = () => signal?.removeEventListener('abort', cancel);
    request.send(form);
  });
}
