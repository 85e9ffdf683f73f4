import { BarcodeDetector, prepareZXingModule, purgeZXingModule } from 'barcode-detector/ponyfill';

export type CameraSide = 'BACK' | 'FRONT';

export type ScanError =
  'UNEXPECTED_ERROR' | 'CAMERA_ACCESS_DENIED' | 'CAMERA_UNAVAILABLE' | `${CameraSide}_CAMERA_UNAVAILABLE`;

/** A running camera with its preview. */
export interface Camera {
  readonly hasTorch: boolean;
  setTorch(on: boolean): Promise<void>;
  /** Resolves with the text of the next QR code or barcode; undefined once the camera is off. */
  scan(): Promise<string | undefined>;
}

/** Milliseconds between two scans. More often would only heat the phone. */
const PAUSE = 100;

const FACING = { BACK: 'environment', FRONT: 'user' };
const SIZE = { width: { ideal: 1280 }, height: { ideal: 720 } };

/** Starts a camera, and stops it when `off` aborts, even while the permission is still being asked for. */
export async function openCamera(
  preview: HTMLVideoElement,
  side: CameraSide,
  off: AbortSignal,
): Promise<Camera | ScanError> {
  const [stream, detector] = await Promise.all([streamOf(side), createDetector()]);
  if (typeof stream === 'string') return stream;
  const [track] = stream.getVideoTracks();
  if (off.aborted || !detector) {
    track.stop();
    return 'UNEXPECTED_ERROR';
  }
  off.addEventListener('abort', () => track.stop());
  // Browsers only autoplay muted videos.
  Object.assign(preview, { srcObject: stream, muted: true, playsInline: true });
  preview.play().catch(() => undefined);

  return {
    hasTorch: !!(track.getCapabilities?.() as { torch?: boolean } | undefined)?.torch,
    setTorch: torch => track.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] }),
    async scan() {
      while (!off.aborted) {
        await new Promise(look => setTimeout(look, PAUSE));
        // It fails until the first frame has arrived. For a tilted barcode it may also find a second, wrong code.
        const [first] = await detector.detect(preview).catch(() => []);
        if (first && !off.aborted) return first.rawValue;
      }
      return undefined;
    },
  };
}

/** A computer's camera has no `facingMode`, and is used for both. */
async function streamOf(side: CameraSide): Promise<MediaStream | ScanError> {
  try {
    return await navigator.mediaDevices.getUserMedia({ video: { ...SIZE, facingMode: FACING[side] } });
  } catch (error) {
    if (/NotAllowed|Security/.test(String(error))) return 'CAMERA_ACCESS_DENIED';
    const devices = (await navigator.mediaDevices?.enumerateDevices().catch(() => undefined)) ?? [];
    const hasAnother = devices.filter(({ kind }) => kind === 'videoinput').length > 1;
    return hasAnother ? `${side}_CAMERA_UNAVAILABLE` : 'CAMERA_UNAVAILABLE';
  }
}

/** Use the .wasm file that comes with the app. By default it would be downloaded from a CDN. */
const overrides = { locateFile: (name: string) => new URL(`assets/${name}`, document.baseURI).href };

async function createDetector() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true });
    return new BarcodeDetector({
      formats: ['qr_code', 'data_matrix', 'code_128', 'code_39', 'ean_13', 'ean_8', 'upc_a', 'itf'],
    });
  } catch {
    // ZXing caches a failed load, so the next attempt would fail too.
    purgeZXingModule();
    return undefined;
  }
}
