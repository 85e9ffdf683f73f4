import encodeQR from 'qr';

export interface QrLook {
  /** Modules of quiet zone around the symbol. */
  readonly margin: number;
  /** Pixels for each module. */
  readonly scale: number;
  /** Pixels across, where they suffice for all modules: they go before the scale. */
  readonly width: number;
}

/** Where the dark modules lie, in pixels from the corner, and how many pixels the picture has across. */
export function layOutQr(text: string, { margin, scale, width }: QrLook) {
  // The renderer wants a border of its own; it goes, for ours to take its place.
  const rows = encodeQR(text, 'raw', { ecc: 'medium', border: 1 })
    .slice(1, -1)
    .map(row => row.slice(1, -1));
  const across = rows.length + 2 * margin;
  const size = width >= across ? width : across * scale;
  /** Whole pixels, so that no seams show between modules. */
  const edge = (module: number) => Math.round(((module + margin) * size) / across);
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
  /** Pixels across. */
  readonly size: number;
}

export function drawQr(text: string, look: QrLook): QrPicture {
  const { size, squares } = layOutQr(text, look);
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = size;
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#fff';
  pen.fillRect(0, 0, size, size);
  pen.fillStyle = '#000';
  for (const square of squares) pen.fillRect(...square);
  return { address: canvas.toDataURL(), size };
}
