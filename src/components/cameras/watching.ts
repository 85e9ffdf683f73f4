/** Shared by the viewers for snapshots, live streams and HLS. */

export type Picture = ImageBitmap | VideoFrame;

/** Draws a picture on a canvas, then frees the picture's memory. */
export function paint(canvas: HTMLCanvasElement, picture: Picture) {
  const [width, height] =
    'displayWidth' in picture
      ? [picture.displayWidth, picture.displayHeight]
      : [picture.width, picture.height];
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  canvas.getContext('2d', { alpha: false })?.drawImage(picture, 0, 0);
  picture.close();
}

/** Calls `onTimeout` when `feed` hasn't been called for so many milliseconds. Viewers feed it with each picture. */
export function watchdog(timeoutMs: number, onTimeout: () => void) {
  let timer = setTimeout(onTimeout, timeoutMs);
  return {
    feed() {
      clearTimeout(timer);
      timer = setTimeout(onTimeout, timeoutMs);
    },
    stop: () => clearTimeout(timer),
  };
}

/** Logs only a status or a code: addresses, headers and errors may contain the camera's password. */
export function logProblem(what: string, code: string | number) {
  // eslint-disable-next-line no-console
  console.warn(`${what}: ${code}`);
}
