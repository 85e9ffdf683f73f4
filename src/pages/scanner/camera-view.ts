import { Component, computed, ElementRef, input, output, signal, viewChild } from '@angular/core';
import { flash, flashOutline, videocamOffOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { type Camera, type CameraSide, openCamera, type ScanError } from '../../platform/scanner';
import { openSettings } from '../../platform/system-settings';

const NO_ACCESS =
  'Não foi possível acessar a câmera do seu dispositivo\nVerifique as permissões de acesso nas configurações';

/** With the camera that is offered instead. */
const FAILURES: Record<ScanError, { text: string; other?: CameraSide }> = {
  BACK_CAMERA_UNAVAILABLE: {
    text: 'Não foi possível acessar a câmera traseira do seu dispositivo\nTente usar a câmera frontal',
    other: 'FRONT',
  },
  FRONT_CAMERA_UNAVAILABLE: {
    text: 'Não foi possível acessar a câmera frontal do seu dispositivo\nTente usar a câmera traseira',
    other: 'BACK',
  },
  CAMERA_UNAVAILABLE: { text: 'Câmera não encontrada\nNão foi possível acessar a câmera de seu dispositivo' },
  CAMERA_ACCESS_DENIED: { text: NO_ACCESS },
  UNEXPECTED_ERROR: { text: NO_ACCESS },
};

/** What the camera sees, or why it doesn't. It tells every code in view, a few times a second. */
@Component({
  selector: 'camera-view',
  imports: [uiComponents],
  templateUrl: './camera-view.html',
  styleUrl: './camera-view.css',
  host: { '[class.failed]': 'failure()', '(document:visibilitychange)': 'followApp()' },
})
export class CameraView {
  /** A code is being dealt with: the picture fades meanwhile. */
  readonly busy = input(false);
  readonly scanned = output<string>();

  private readonly preview = viewChild.required<ElementRef<HTMLVideoElement>>('preview');
  protected readonly icons = { flash, flashOutline, videocamOffOutline };
  protected readonly openSettings = openSettings;
  protected readonly camera = signal<Camera | undefined>(undefined);
  protected readonly lightOn = signal(false);
  protected readonly scanError = signal<ScanError | null>(null);
  protected readonly failure = computed(() => {
    const error = this.scanError();
    return error && FAILURES[error];
  });
  private side: CameraSide = 'BACK';
  private off?: AbortController;

  async startScan(side = this.side) {
    this.stop();
    this.side = side;
    const { signal } = (this.off = new AbortController());
    const camera = await openCamera(this.preview().nativeElement, side, signal);
    if (signal.aborted) return;
    if (typeof camera === 'string') return this.scanError.set(camera);
    this.scanError.set(null);
    this.camera.set(camera);
    for (let text; (text = await camera.scan()) !== undefined;) this.scanned.emit(text);
  }

  stop() {
    this.off?.abort();
    this.off = undefined;
    this.camera.set(undefined);
    this.lightOn.set(false);
  }

  /** A phone takes the camera from an app that is not in front, and doesn't give it back. */
  protected followApp() {
    if (!this.off || !this.camera()) return;
    if (document.hidden) this.off.abort();
    else void this.startScan();
  }

  protected toggleLight(camera: Camera) {
    this.lightOn.update(on => !on);
    camera.setTorch(this.lightOn()).catch(() => undefined);
  }
}
