import { Component, effect, ElementRef, ErrorHandler, inject, input, viewChild } from '@angular/core';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { drawQr, QrLook } from './qr-picture';

/** A text as a QR code. What can't be drawn leaves the last code on show. */
@Component({
  selector: 'app-qrcode',
  template: '<div #qrcElement role="img" aria-label="QR Code" [class]="cssClass()"></div>',
  styles: `
    div {
      display: flex;
      justify-content: center;
    }
  `,
})
export class QrCodeComponent {
  /** "canvas", or anything else for a picture. */
  readonly elementType = input('url');
  readonly cssClass = input('qrcode');
  readonly value = input(inject(BUILD_SETTINGS).websiteUrl);
  readonly version = input<number>();
  readonly errorCorrectionLevel = input<QrLook['errorCorrectionLevel']>('M');
  readonly margin = input(4);
  readonly scale = input(4);
  readonly width = input(10);
  readonly colorDark = input('#000000');
  readonly colorLight = input('#ffffff');

  private readonly errors = inject(ErrorHandler);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('qrcElement');

  constructor() {
    effect(() => {
      if (!this.value()) return;
      try {
        this.container().nativeElement.replaceChildren(this.createQRCode());
      } catch (error) {
        this.errors.handleError(error);
      }
    });
  }

  private createQRCode(): HTMLElement {
    const canvas = drawQr(this.value(), {
      version: this.version(),
      errorCorrectionLevel: this.errorCorrectionLevel(),
      margin: this.margin(),
      scale: this.scale(),
      width: this.width(),
      colorDark: this.colorDark(),
      colorLight: this.colorLight(),
    });
    if (this.elementType() === 'canvas') return canvas;
    const picture = new Image();
    picture.src = canvas.toDataURL();
    return picture;
  }
}
