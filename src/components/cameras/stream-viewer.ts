import {
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Camera } from '../../models/camera';
import type { PlayerControl } from './player/player-control';
import { logTrouble } from './watching';

const ATTEMPTS = 2;

/** A camera's live stream. After a failure it is tried once more; the next one is told. */
@Component({
  selector: 'app-dahua-rtsp-camera-viewer',
  template: `<canvas #canvas role="img" [attr.aria-label]="camera().name" [hidden]="isLoading()"></canvas>`,
  styleUrl: './viewer.css',
  // Recorders squeeze a wide scene into fewer pixels (960 x 1080) and do not say so.
  styles: `
    canvas {
      max-width: calc(80vh * 16 / 9);
      margin-inline: auto;
      aspect-ratio: 16 / 9;
      object-fit: fill;
    }
  `,
})
export class DahuaRtspCameraViewerComponent implements OnInit {
  readonly camera = input.required<Camera>();
  readonly handleSuccess = output();
  readonly handleError = output();

  private readonly life = inject(DestroyRef);
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  protected readonly isLoading = signal(true);
  private player?: PlayerControl;
  private numberOfErrors = 0;

  ngOnInit() {
    this.life.onDestroy(() => this.player?.close());
    void this.loadCamera();
  }

  private async loadCamera() {
    this.isLoading.set(true);
    // Only those who open such a camera fetch the player.
    const code = await import('./player/player-control').catch(() => undefined);
    if (this.life.destroyed) return;
    if (!code) return this.handleError.emit();

    const { host, port, rtspUrl, user, password } = this.camera();
    const wsURL = `ws://${host}:${port}/rtspoverwebsocket`;
    this.player = new code.PlayerControl({ wsURL, rtspURL: rtspUrl, username: user, password });
    this.player.on('PlayStart', () => {
      this.isLoading.set(false);
      this.handleSuccess.emit();
    });
    this.player.on('Error', ({ errorCode }) => {
      logTrouble('Stream', errorCode);
      if (++this.numberOfErrors < ATTEMPTS) void this.loadCamera();
      else this.handleError.emit();
    });
    this.player.init(this.canvas().nativeElement);
    this.player.connect();
  }
}
