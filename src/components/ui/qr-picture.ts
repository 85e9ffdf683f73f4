import encodeQR from 'qr';

export interface QrLook {
  /** The width of the empty margin around the code, in modules (the squares that it consists of). */
  readonly margin: number;
  /** Pixels for each module. */
  readonly scale: number;
  /** The width of the picture in pixels. It replaces `scale`, unless it is too small for all modules. */
  readonly width: number;
  /** How much of the code may be damaged: from "L" (7 %) to "H" (30 %). */
  readonly errorCorrectionLevel?: keyof typeof ECC;
  /** The size of the code, from 1 to 40; without one, the smallest in which the text fits. */
  readonly version?: number;
}

const ECC = { L: 'low', M: 'medium', Q: 'quartile', H: 'high' } as const;

/** The dark modules, each as left, top, width and height in pixels, and the width of the picture. */
export interface QrLayout {
  readonly size: number;
  readonly squares: readonly (readonly [number, number, number, number])[];
}

export function layOutQr(text: string, look: QrLook): QrLayout {
  const { margin, scale, width, errorCorrectionLevel = 'M', version } = look;
  // The encoder always adds a border. Remove it, since `margin` replaces it.
  const rows = encodeQR(text, 'raw', { ecc: ECC[errorCorrectionLevel], version, border: 1 })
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

/** Draws the code over the whole canvas, and returns the canvas. */
export function drawQr(canvas: HTMLCanvasElement, { size, squares }: QrLayout, dark: string, light: string) {
  canvas.width = canvas.height = size;
  const context = canvas.getContext('2d')!;
  context.fillStyle = light;
  context.fillRect(0, 0, size, size);
  context.fillStyle = dark;
  for (const square of squares) context.fillRect(...square);
  return canvas;
}
