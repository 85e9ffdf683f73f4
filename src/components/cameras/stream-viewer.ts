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
import { logProblem } from './watching';

const ATTEMPTS = 2;

/** Plays a camera's live stream. After the first failure it tries again; the second one is reported. */
@Component({
  selector: 'app-dahua-rtsp-camera-viewer',
  template: `<canvas #canvas role="img" [attr.aria-label]="camera().name" [hidden]="isLoading()"></canvas>`,
  styleUrl: './viewer.css',
  // Recorders send a 16:9 picture squeezed to 960 x 1080 pixels, without saying so: it is stretched back.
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

  private readonly destroyRef = inject(DestroyRef);
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  protected readonly isLoading = signal(true);
  private player?: PlayerControl;
  private numberOfErrors = 0;

  ngOnInit() {
    this.destroyRef.onDestroy(() => this.player?.close());
    void this.loadCamera();
  }

  private async loadCamera() {
    this.isLoading.set(true);
    // Loaded only when such a camera is opened, because the player is large.
    const playerModule = await import('./player/player-control').catch(() => undefined);
    if (this.destroyRef.destroyed) return;
    if (!playerModule) return this.handleError.emit();

    const { host, port, rtspUrl, user, password } = this.camera();
    const wsURL = `ws://${host}:${port}/rtspoverwebsocket`;
    this.player = new playerModule.PlayerControl({ wsURL, rtspURL: rtspUrl, username: user, password });
    this.player.on('PlayStart', () => {
      this.isLoading.set(false);
      this.handleSuccess.emit();
    });
    this.player.on('Error', ({ errorCode }) => {
      logProblem('Stream', errorCode);
      if (++this.numberOfErrors < ATTEMPTS) void this.loadCamera();
      else this.handleError.emit();
    });
    this.player.init(this.canvas().nativeElement);
    this.player.connect();
  }
}
