import encodeQR from 'qr';

export interface QrLook {
  /** The width of the empty margin around the code, in modules (the squares that it consists of). */
  readonly margin: number;
  /** Pixels for each module. */
  readonly scale: number;
  /** The width of the picture in pixels. It replaces `scale`, unless it is too small for all modules. */
  readonly width: number;
}

/** The dark modules, each as left, top, width and height in pixels, and the width of the picture. */
export function layOutQr(text: string, { margin, scale, width }: QrLook) {
  // The encoder always adds a border. Remove it, since `margin` replaces it.
  const rows = encodeQR(text, 'raw', { ecc: 'medium', border: 1 })
    .slice(1, -1)
    .map(row => row.slice(1, -1));
  const moduleCount = rows.length + 2 * margin;
  const size = width >= moduleCount ? width : moduleCount * scale;
  /** The position of a module, in whole pixels so that there are no gaps between modules. */
  const edge = (module: number) => Math.round(((module + margin) * size) / moduleCount);
  const squares = rows.flatMap((row, y) =>
    row.flatMap((dark, x) =>
      dark ? [[edge(x), edge(y), edge(x + 1) - edge(x), edge(y + 1) - edge(y)] as const] : [],
    ),
  );
  return { size, squares };
}

export interface QrPicture {
  /** A PNG picture in a data URL. */
  readonly address: string;
  /** Its width and height in pixels. */
  readonly size: number;
}

export function drawQr(text: string, look: QrLook): QrPicture {
  const { size, squares } = layOutQr(text, look);
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = size;
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#fff';
  context.fillRect(0, 0, size, size);
  context.fillStyle = '#000';
  for (const square of squares) context.fillRect(...square);
  return { address: canvas.toDataURL(), size };
}
