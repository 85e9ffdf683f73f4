import { Component, DestroyRef, ElementRef, inject, input, OnInit, output, viewChild } from '@angular/core';
import { watchdog } from '../../components/cameras/watching';
import { LatestLoad } from '../../components/lists/latest-load';
import { Camera } from '../../models/camera';
import { Here } from '../../navigation/here';
import { CameraService } from '../../services/camera.service';

/** After so many milliseconds without a new picture, the stream counts as failed. */
const STALL_TIMEOUT = 30_000;

/** Plays the HLS stream of a camera that sends its film to a cloud. The service knows the stream's address. */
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
  private readonly destroyRef = inject(DestroyRef);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly loads = new LatestLoad({ timeoutMs: 15_000 });

  ngOnInit() {
    this.loads
      .run(() => this.cameras.getUrlById(this.here.condoId, this.camera()._id))
      .then(url => url && this.play(url.value))
      .catch(this.fail);
  }

  private async play(url: string) {
    const video = this.video().nativeElement;
    const stallTimer = watchdog(STALL_TIMEOUT, this.fail);
    video.ontimeupdate = stallTimer.feed;
    video.onloadeddata = () => this.handleSuccess.emit();
    // Chromium's own player fails on some live streams that hls.js can play.
    video.onerror = () => void this.playWithHlsJs(video, url).catch(this.fail);
    this.destroyRef.onDestroy(() => {
      stallTimer.stop();
      video.ontimeupdate = video.onloadeddata = video.onerror = null;
      // Otherwise the browser goes on loading the stream after the video has left the page.
      video.removeAttribute('src');
      video.load();
    });
    if (video.canPlayType('application/vnd.apple.mpegurl')) video.src = url;
    else await this.playWithHlsJs(video, url);
  }

  private async playWithHlsJs(video: HTMLVideoElement, url: string) {
    video.onerror = this.fail;
    const { default: Hls } = await import('hls.js/light');
    if (this.destroyRef.destroyed) return;
    if (!Hls.isSupported()) return this.fail();
    const player = new Hls({ backBufferLength: 0 });
    this.destroyRef.onDestroy(() => player.destroy());
    player.on(Hls.Events.ERROR, (_, { fatal }) => fatal && this.fail());
    player.loadSource(url);
    player.attachMedia(video);
  }

  private readonly fail = () => {
    if (!this.destroyRef.destroyed) this.handleError.emit();
  };
}
