import { ApiConnectionError, ApiResponseError } from '../models/api-error';

export interface Transfer {
  /** Told the percentage that has been sent. */
  readonly progress?: (percent: number) => void;
  /** Ends it: nothing more is sent, and the upload fails. */
  readonly signal?: AbortSignal;
}

/** Sends a form and answers the service's reply. `fetch` can't tell how far an upload has come. */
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
      else reject(new ApiResponseError(request.response));
    };
    request.onerror = () => reject(new ApiConnectionError());
    request.onabort = () => reject(signal?.reason);
    request.onloadend = () => signal?.removeEventListener('abort', cancel);
    request.send(form);
  });
}
