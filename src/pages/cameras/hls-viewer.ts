import { Component, DestroyRef, ElementRef, inject, input, OnInit, output, viewChild } from '@angular/core';
import { watchdog } from '../../components/cameras/watching';
import { latest } from '../../components/lists/latest';
import { Camera } from '../../models/camera';
import { Here } from '../../navigation/here';
import { CameraService } from '../../services/camera.service';

/** Milliseconds that a stream may stand still. */
const PATIENCE = 30_000;

/** A camera that films for the cloud: the service knows the address of its HLS stream. */
@Component({
  selector: 'hls-viewer',
  template: `<video
    #video
    autoplay
    playsinline
    disablepictureinpicture
    [muted]="true"
    [attr.aria-label]="camera().name"
  ></video>`,
  styleUrl: '../../components/cameras/viewer.css',
})
export class HlsViewer implements OnInit {
  readonly camera = input.required<Camera>();
  readonly handleSuccess = output();
  readonly handleError = output();

  private readonly here = inject(Here);
  private readonly cameras = inject(CameraService);
  private readonly life = inject(DestroyRef);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly loads = latest({ timeoutMs: 15_000 });

  ngOnInit() {
    this.loads
      .run(() => this.cameras.getUrlById(this.here.condoId, this.camera()._id))
      .then(url => url && this.play(url.value))
      .catch(this.fail);
  }

  private async play(url: string) {
    const video = this.video().nativeElement;
    const standstill = watchdog(PATIENCE, this.fail);
    video.ontimeupdate = standstill.feed;
    video.onloadeddata = () => this.handleSuccess.emit();
    // Chromium's own player gives up on some live streams that the library plays.
    video.onerror = () => void this.playByLibrary(video, url).catch(this.fail);
    this.life.onDestroy(() => {
      standstill.stop();
      video.ontimeupdate = video.onloadeddata = video.onerror = null;
      // Taken off the page, a video would go on fetching.
      video.removeAttribute('src');
      video.load();
    });
    if (video.canPlayType('application/vnd.apple.mpegurl')) video.src = url;
    else await this.playByLibrary(video, url);
  }

  private async playByLibrary(video: HTMLVideoElement, url: string) {
    video.onerror = this.fail;
    const { default: Hls } = await import('hls.js/light');
    if (this.life.destroyed) return;
    if (!Hls.isSupported()) return this.fail();
    const player = new Hls({ backBufferLength: 0 });
    this.life.onDestroy(() => player.destroy());
    player.on(Hls.Events.ERROR, (_, { fatal }) => fatal && this.fail());
    player.loadSource(url);
    player.attachMedia(video);
  }

  private readonly fail = () => {
    if (!this.life.destroyed) this.handleError.emit();
  };
}
