import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  ErrorHandler,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { drawQr, layOutQr, type QrLayout, type QrLook } from './qr-picture';

/* eslint-disable @angular-eslint/no-input-rename */

/**
 * A text as a QR code: `<app-qrcode [qrc-value]="code" [qrc-scale]="10" />`. If the text is too long for one, the previous
 * code stays visible.
 */
@Component({
  selector: 'app-qrcode',
  template: `
    <div role="img" aria-label="QR Code" [class]="cssClass()">
      @if (layout(); as layout) {
        @if (elementType() === 'canvas') {
          <canvas #canvas></canvas>
        } @else {
          <!-- The size reserves the space before the picture has loaded, so that a page can scroll to it at once. -->
          <img alt="" [src]="address()" [width]="layout.size" [height]="layout.size" />
        }
      }
    </div>
  `,
  styles: `
    div {
      display: grid;
      place-items: center;
      image-rendering: pixelated;
    }
    /* The code of a long text may be larger than the screen, but a scanner must see all of it. */
    img,
    canvas {
      max-width: min(100%, 100dvh - 7rem);
      height: auto;
    }
  `,
})
export class QrCodeComponent {
  /** Without one, the code leads to the brand's website. */
  readonly value = input(inject(BUILD_SETTINGS).websiteUrl, { alias: 'qrc-value' });
  /** "canvas" draws on a canvas; anything else makes a picture, which the user can save or share. */
  readonly elementType = input('url', { alias: 'qrc-element-type' });
  readonly cssClass = input('qrcode', { alias: 'qrc-class' });
  readonly version = input('', { alias: 'qrc-version' });
  readonly errorCorrectionLevel = input<QrLook['errorCorrectionLevel']>('M', {
    alias: 'qrc-errorCorrectionLevel',
  });
  readonly margin = input(4, { alias: 'qrc-margin' });
  readonly scale = input(4, { alias: 'qrc-scale' });
  readonly width = input(10, { alias: 'qrc-width' });
  readonly colorDark = input('#000000', { alias: 'qrc-colorDark' });
  readonly colorLight = input('#ffffff', { alias: 'qrc-colorLight' });

  private readonly errors = inject(ErrorHandler);
  private readonly canvas = viewChild<ElementRef<HTMLCanvasElement>>('canvas');

  protected readonly layout = linkedSignal<QrLayout | undefined, QrLayout | undefined>({
    source: () => this.layOut(),
    computation: (found, previous) => found ?? previous?.value,
  });
  protected readonly address = computed(() => this.draw(document.createElement('canvas'))?.toDataURL());

  constructor() {
    afterRenderEffect(() => {
      const canvas = this.canvas();
      if (canvas) this.draw(canvas.nativeElement);
    });
  }

  private draw(canvas: HTMLCanvasElement) {
    const layout = this.layout();
    return layout && drawQr(canvas, layout, this.colorDark(), this.colorLight());
  }

  private layOut() {
    if (!this.value()) return undefined;
    try {
      return layOutQr(this.value(), {
        margin: this.margin(),
        scale: this.scale(),
        width: this.width(),
        errorCorrectionLevel: this.errorCorrectionLevel(),
        version: Number(this.version()) || undefined,
      });
    } catch (error) {
      this.errors.handleError(error);
      return undefined;
    }
  }
}
