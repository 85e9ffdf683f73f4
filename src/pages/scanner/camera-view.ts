import { Component, computed, ElementRef, input, output, signal, viewChild } from '@angular/core';
import { flash, flashOutline, videocamOffOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { type Camera, type CameraSide, openCamera, type ScanError } from '../../platform/scanner';
import { openSettings } from '../../platform/system-settings';

const NO_ACCESS =
  'Não foi possível acessar a câmera do seu dispositivo\nVerifique as permissões de acesso nas configurações';

/** The messages of the errors, some with another camera to try instead. */
const ERRORS: Record<ScanError, { text: string; otherCamera?: CameraSide }> = {
  BACK_CAMERA_UNAVAILABLE: {
    text: 'Não foi possível acessar a câmera traseira do seu dispositivo\nTente usar a câmera frontal',
    otherCamera: 'FRONT',
  },
  FRONT_CAMERA_UNAVAILABLE: {
    text: 'Não foi possível acessar a câmera frontal do seu dispositivo\nTente usar a câmera traseira',
    otherCamera: 'BACK',
  },
  CAMERA_UNAVAILABLE: { text: 'Câmera não encontrada\nNão foi possível acessar a câmera de seu dispositivo' },
  CAMERA_ACCESS_DENIED: { text: NO_ACCESS },
  UNEXPECTED_ERROR: { text: NO_ACCESS },
};

/** Shows the camera's picture, or why there is none. While a code is in view, `scanned` emits it several times a second. */
@Component({
  selector: 'camera-view',
  imports: [uiComponents],
  templateUrl: './camera-view.html',
  styleUrl: './camera-view.css',
  host: { '[class.failed]': 'error()', '(document:visibilitychange)': 'onVisibilityChange()' },
})
export class CameraView {
  /** A code is being processed. The picture is dimmed meanwhile. */
  readonly busy = input(false);
  readonly scanned = output<string>();

  private readonly preview = viewChild.required<ElementRef<HTMLVideoElement>>('preview');
  protected readonly icons = { flash, flashOutline, videocamOffOutline };
  protected readonly openSettings = openSettings;
  protected readonly camera = signal<Camera | undefined>(undefined);
  protected readonly isTorchOn = signal(false);
  protected readonly scanError = signal<ScanError | null>(null);
  protected readonly error = computed(() => {
    const scanError = this.scanError();
    return scanError && ERRORS[scanError];
  });
  private side: CameraSide = 'BACK';
  /** Aborting it turns the running camera off. */
  private running?: AbortController;

  async startScan(side = this.side) {
    this.stop();
    this.side = side;
    const { signal } = (this.running = new AbortController());
    const camera = await openCamera(this.preview().nativeElement, side, signal);
    if (signal.aborted) return;
    if (typeof camera === 'string') return this.scanError.set(camera);
    this.scanError.set(null);
    this.camera.set(camera);
    let text = await camera.scan();
    while (text !== undefined) {
      this.scanned.emit(text);
      text = await camera.scan();
    }
  }

  stop() {
    this.running?.abort();
    this.running = undefined;
    this.camera.set(undefined);
    this.isTorchOn.set(false);
  }

  /** A phone takes the camera away from an app in the background, and does not give it back by itself. */
  protected onVisibilityChange() {
    if (!this.running || !this.camera()) return;
    if (document.hidden) this.running.abort();
    else void this.startScan();
  }

  protected toggleTorch(camera: Camera) {
    this.isTorchOn.update(isOn => !isOn);
    camera.setTorch(this.isTorchOn()).catch(() => undefined);
  }
}
