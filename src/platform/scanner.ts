import { BarcodeDetector, prepareZXingModule, purgeZXingModule } from 'barcode-detector/ponyfill';

export type CameraSide = 'BACK' | 'FRONT';

export type ScanError =
  'UNEXPECTED_ERROR' | 'CAMERA_ACCESS_DENIED' | 'CAMERA_UNAVAILABLE' | `${CameraSide}_CAMERA_UNAVAILABLE`;

/** A camera that is on, and shows what it sees. */
export interface Camera {
  readonly hasTorch: boolean;
  setTorch(on: boolean): Promise<void>;
  /** The text of the next QR code or barcode in view; nothing once the camera is off. */
  scan(): Promise<string | undefined>;
}

/** Milliseconds between two looks: often enough to feel at once, and the phone stays cool. */
const PAUSE = 100;

const FACING = { BACK: 'environment', FRONT: 'user' };
const SIZE = { width: { ideal: 1280 }, height: { ideal: 720 } };

/** Turns a camera on until `off` says so, also if that comes while the person is still asked for it. */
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
  // Only a silent film may start without a tap.
  Object.assign(preview, { srcObject: stream, muted: true, playsInline: true });
  preview.play().catch(() => undefined);

  return {
    hasTorch: !!(track.getCapabilities?.() as { torch?: boolean } | undefined)?.torch,
    setTorch: torch => track.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] }),
    async scan() {
      while (!off.aborted) {
        await new Promise(look => setTimeout(look, PAUSE));
        // It fails until the first picture is there. Beside a tilted barcode it may find a second, wrong one.
        const [first] = await detector.detect(preview).catch(() => []);
        if (first && !off.aborted) return first.rawValue;
      }
      return undefined;
    },
  };
}

/** A computer's camera faces no side, and serves for either. */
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

/** Its core comes with the app; left alone, it would be fetched from somebody else's server. */
const overrides = { locateFile: (name: string) => new URL(`assets/${name}`, document.baseURI).href };

async function createDetector() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true });
    return new BarcodeDetector({
      formats: ['qr_code', 'data_matrix', 'code_128', 'code_39', 'ean_13', 'ean_8', 'upc_a', 'itf'],
    });
  } catch {
    // A failure would be remembered, and met again by the next try.
    purgeZXingModule();
    return undefined;
  }
}
