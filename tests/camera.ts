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

function barcode(text: string): boolean[][] {
  const values = [...text].map(letter => letter.charCodeAt(0) - 32);
  const check = values.reduce((sum, value, place) => sum + value * (place + 1), 104) % 103;
  const widths = ['211214', ...[...values, check].map(value => BARS[value]), '2331112'].join('');
  const row = [...widths].flatMap((width, place) => Array<boolean>(Number(width)).fill(place % 2 === 0));
  return Array<boolean[]>(60).fill(row);
}

interface Fake {
  /** Dark and light modules. */
  picture: boolean[][];
  /** The error that asking for a camera ends in, by the side it faces. */
  failures: Partial<Record<'environment' | 'user', string>>;
  torch: boolean;
  tracks: MediaStreamTrack[];
}

declare const fake: Fake;

/** Gives the browser a phone's two cameras, before the app is opened. They see what the test holds in front of them. */
export async function installCamera(page: Page) {
  await page.addInitScript(() => {
    const state: Fake = { picture: [], failures: {}, torch: false, tracks: [] };
    Object.assign(window, { fake: state });

    function film() {
      const canvas = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 });
      const pen = canvas.getContext('2d')!;
      const stream = canvas.captureStream();
      const track = Object.assign(stream.getVideoTracks()[0]!, {
        getCapabilities: () => ({ torch: true }),
        applyConstraints: async ({ advanced }: { advanced: Fake[] }) =>
          void (state.torch = advanced[0]!.torch),
      });
      const draw = () => {
        const { picture } = state;
        const across = picture[0]?.length ?? 1;
        const down = picture.length || 1;
        const size = Math.min(10, Math.floor(1100 / across), Math.floor(660 / down));
        const left = (1280 - across * size) >> 1;
        const top = (720 - down * size) >> 1;
        pen.fillStyle = '#ddd';
        pen.fillRect(0, 0, 1280, 720);
        pen.fillStyle = '#111';
        picture.forEach((row, y) =>
          row.forEach((dark, x) => dark && pen.fillRect(left + x * size, top + y * size, size, size)),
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
      async getUserMedia({ video }: { video: { facingMode: keyof Fake['failures'] } }) {
        const failure = state.failures[video.facingMode];
        if (failure) throw new DOMException('No camera', failure);
        return film();
      },
    });
  });

  const hold = (picture: boolean[][]) => page.evaluate(held => void (fake.picture = held), picture);
  return {
    /** Holds a QR code in view, until another one is shown or it is taken away. */
    show: (text: string) => hold(encodeQR(text, 'raw', { ecc: 'low' })),
    /** The same with a parcel's barcode. */
    showBarcode: (text: string) => hold(barcode(text)),
    /** Holds another phone's screen in view: the address of the picture that it shows. */
    showPicture: (address: string) =>
      page.evaluate(async src => {
        const shown = Object.assign(new Image(), { src });
        await shown.decode();
        const { width, height } = shown;
        const pen = new OffscreenCanvas(width, height).getContext('2d')!;
        pen.drawImage(shown, 0, 0);
        const { data } = pen.getImageData(0, 0, width, height);
        fake.picture = Array.from({ length: height }, (_, y) =>
          Array.from({ length: width }, (_, x) => data[4 * (y * width + x)]! < 128),
        );
      }, address),
    takeAway: () => hold([]),
    fail: (failures: Fake['failures']) => page.evaluate(given => void (fake.failures = given), failures),
    isOn: () => page.evaluate(() => fake.tracks.some(({ readyState }) => readyState === 'live')),
    isLit: () => page.evaluate(() => fake.torch),
  };
}
