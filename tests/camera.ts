import type { Page } from '@playwright/test';
import encodeQR from 'qr';

/** The widths of the bars and gaps of Code 128, for each of its 103 values. */
const BARS = (
  '212222 222122 222221 121223 121322 131222 122213 122312 132212 221213 221312 231212 112232 122132 122231 113222 ' +
  '123122 123221 223211 221132 221231 213212 223112 312131 311222 321122 321221 312212 322112 322211 212123 212321 ' +
  '232121 111323 131123 131321 112313 132113 132311 211313 231113 231311 112133 112331 132131 113123 113321 133121 ' +
  '313121 211331 231131 213113 213311 213131 311123 311321 331121 312113 312311 332111 314111 221411 431111 111224 ' +
  '111422 121124 121421 141122 141221 112214 112412 122114 122411 142112 142211 241211 221114 413111 241112 134111 ' +
  '111242 121142 121241 114212 124112 124211 411212 421112 421211 212141 214121 412121 111143 111341 131141 114113 ' +
  '114311 411113 411311 113141 114131 311141 411131'
).split(' ');

/** A picture of a Code 128 barcode, in dark (true) and light pixels. */
function barcode(text: string): boolean[][] {
  const values = [...text].map(letter => letter.charCodeAt(0) - 32);
  const check = values.reduce((sum, value, index) => sum + value * (index + 1), 104) % 103;
  const widths = ['211214', ...[...values, check].map(value => BARS[value]), '2331112'].join('');
  const row = [...widths].flatMap((width, index) => Array<boolean>(Number(width)).fill(index % 2 === 0));
  return Array<boolean[]>(60).fill(row);
}

/** The state of the fake cameras, in the browser. */
interface FakeCameras {
  /** What the cameras see, in dark (true) and light pixels. */
  picture: boolean[][];
  /** The name of the error that `getUserMedia` throws for the back or the front camera. */
  failures: Partial<Record<'environment' | 'user', string>>;
  torch: boolean;
  tracks: MediaStreamTrack[];
}

declare const fakeCameras: FakeCameras;

/**
 * Gives the browser the two cameras of a phone. Call it before the app is opened. The returned functions set what the
 * cameras see.
 */
export async function installCamera(page: Page) {
  await page.addInitScript(() => {
    const state: FakeCameras = { picture: [], failures: {}, torch: false, tracks: [] };
    Object.assign(window, { fakeCameras: state });

    function startStream() {
      const canvas = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 });
      const context = canvas.getContext('2d')!;
      const stream = canvas.captureStream();
      const track = Object.assign(stream.getVideoTracks()[0]!, {
        getCapabilities: () => ({ torch: true }),
        applyConstraints: async ({ advanced }: { advanced: FakeCameras[] }) =>
          void (state.torch = advanced[0]!.torch),
      });
      const draw = () => {
        const { picture } = state;
        const columns = picture[0]?.length ?? 1;
        const rows = picture.length || 1;
        const size = Math.min(10, Math.floor(1100 / columns), Math.floor(660 / rows));
        const left = (1280 - columns * size) >> 1;
        const top = (720 - rows * size) >> 1;
        context.fillStyle = '#ddd';
        context.fillRect(0, 0, 1280, 720);
        context.fillStyle = '#111';
        picture.forEach((row, y) =>
          row.forEach((dark, x) => dark && context.fillRect(left + x * size, top + y * size, size, size)),
        );
        if (track.readyState === 'live') setTimeout(draw, 40);
      };
      draw();
      state.tracks.push(track);
      return stream;
    }

    Object.assign(navigator.mediaDevices, {
      enumerateDevices: async () =>
        Object.values(state.failures).includes('NotFoundError') ? [] : Array(2).fill({ kind: 'videoinput' }),
      async getUserMedia({ video }: { video: { facingMode: keyof FakeCameras['failures'] } }) {
        const failure = state.failures[video.facingMode];
        if (failure) throw new DOMException('No camera', failure);
        return startStream();
      },
    });
  });

  const setPicture = (picture: boolean[][]) =>
    page.evaluate(value => void (fakeCameras.picture = value), picture);
  return {
    /** Shows a QR code to the cameras, until `takeAway` or the next one. */
    show: (text: string) => setPicture(encodeQR(text, 'raw', { ecc: 'low' })),
    /** Shows a parcel's barcode. */
    showBarcode: (text: string) => setPicture(barcode(text)),
    /** Shows the picture at an address, as if it were on another phone's screen. */
    showPicture: (address: string) =>
      page.evaluate(async src => {
        const image = Object.assign(new Image(), { src });
        await image.decode();
        const { width, height } = image;
        const context = new OffscreenCanvas(width, height).getContext('2d')!;
        context.drawImage(image, 0, 0);
        const { data } = context.getImageData(0, 0, width, height);
        fakeCameras.picture = Array.from({ length: height }, (_, y) =>
          Array.from({ length: width }, (_, x) => data[4 * (y * width + x)]! < 128),
        );
      }, address),
    takeAway: () => setPicture([]),
    fail: (failures: FakeCameras['failures']) =>
      page.evaluate(value => void (fakeCameras.failures = value), failures),
    isOn: () => page.evaluate(() => fakeCameras.tracks.some(({ readyState }) => readyState === 'live')),
    /** Whether the torch is on. */
    isLit: () => page.evaluate(() => fakeCameras.torch),
  };
}
