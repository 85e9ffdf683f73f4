import { Component, ErrorHandler, inject, input, linkedSignal } from '@angular/core';
import { drawQr, QrPicture } from './qr-picture';

/* eslint-disable @angular-eslint/no-input-rename */

/**
 * A text as a QR code: `<app-qrcode [qrc-value]="code" [qrc-scale]="10" />`. If the text is too long for one, the previous
 * code stays visible.
 */
@Component({
  selector: 'app-qrcode',
  template: `
    <div role="img" aria-label="QR Code">
      @if (picture(); as picture) {
        <!-- The size reserves the space before the picture has loaded, so that a page can scroll to it at once. -->
        <img alt="" [src]="picture.address" [width]="picture.size" [height]="picture.size" />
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
    img {
      max-width: min(100%, 100dvh - 7rem);
      height: auto;
    }
  `,
})
export class QrCodeComponent {
  readonly value = input('', { alias: 'qrc-value' });
  readonly margin = input(4, { alias: 'qrc-margin' });
  readonly scale = input(4, { alias: 'qrc-scale' });
  readonly width = input(0, { alias: 'qrc-width' });

  private readonly errors = inject(ErrorHandler);

  protected readonly picture = linkedSignal<QrPicture | undefined, QrPicture | undefined>({
    source: () => this.draw(),
    computation: (drawn, previous) => drawn ?? previous?.value,
  });

  private draw() {
    if (!this.value()) return undefined;
    try {
      return drawQr(this.value(), { margin: this.margin(), scale: this.scale(), width: this.width() });
    } catch (error) {
      this.errors.handleError(error);
      return undefined;
    }
  }
}
