/** What the three ways of watching a camera have in common. */

export type Picture = ImageBitmap | VideoFrame;

/** Shows a picture and frees its memory. */
export function paint(canvas: HTMLCanvasElement, picture: Picture) {
  const [width, height] =
    'displayWidth' in picture
      ? [picture.displayWidth, picture.displayHeight]
      : [picture.width, picture.height];
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  canvas.getContext('2d', { alpha: false })?.drawImage(picture, 0, 0);
  picture.close();
}

/** Gives up on a camera that has brought no picture for so many milliseconds, whatever else it does meanwhile. */
export function watchdog(patience: number, giveUp: () => void) {
  let timer = setTimeout(giveUp, patience);
  return {
    feed() {
      clearTimeout(timer);
      timer = setTimeout(giveUp, patience);
    },
    stop: () => clearTimeout(timer),
  };
}

/** The console learns a status or a code and no more: addresses, headers and errors hold the camera's password. */
export function logTrouble(what: string, code: string | number) {
  // eslint-disable-next-line no-console
  console.warn(`${what}: ${code}`);
}
