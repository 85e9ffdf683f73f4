/*
 * Draws a text as a QR code in an effect and puts the result into the template's div. The effect
 * depends on the signals it reads on the way through `createQRCode`, so a change of text, size or
 * colour draws the code again. The new element is finished before the old one is replaced.
 */
import { Component, effect, ElementRef, ErrorHandler, inject, input, viewChild } from '@angular/core';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { drawQr, QrLook } from './qr-picture';

/* eslint-disable @angular-eslint/no-input-rename */

/**
 * A text as a QR code: `<app-qrcode [qrc-value]="code" [qrc-scale]="10" />`. What can't be drawn leaves the last code on
 * show.
 */
@Component({
  selector: 'app-qrcode',
  template: '<div #qrcElement role="img" aria-label="QR Code" [class]="cssClass()"></div>',
  styles: `
    div {
      display: grid;
      place-items: center;
      image-rendering: pixelated;
    }
    /* A long text has more modules than a narrow screen has room for. */
    :host ::ng-deep :is(img, canvas) {
      max-width: 100%;
    }
  `,
})
export class QrCodeComponent {
  /** "canvas", or anything else for a picture. */
  readonly elementType = input('url', { alias: 'qrc-element-type' });
  readonly cssClass = input('qrcode', { alias: 'qrc-class' });
  /**
   * `inject` works here because field initializers run in the injection context. Without a binding
   * the code holds the website's address.
   */
  readonly value = input(inject(BUILD_SETTINGS).websiteUrl, { alias: 'qrc-value' });
  readonly version = input<number | undefined>(undefined, { alias: 'qrc-version' });
  readonly errorCorrectionLevel = input<QrLook['errorCorrectionLevel']>('M', {
    alias: 'qrc-errorCorrectionLevel',
  });
  readonly margin = input(4, { alias: 'qrc-margin' });
  readonly scale = input(4, { alias: 'qrc-scale' });
  readonly width = input(10, { alias: 'qrc-width' });
  readonly colorDark = input('#000000', { alias: 'qrc-colorDark' });
  readonly colorLight = input('#ffffff', { alias: 'qrc-colorLight' });

  private readonly errors = inject(ErrorHandler);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('qrcElement');

  constructor() {
    effect(() => {
      // An empty text ends the effect before the div is touched, so the code drawn last stays.
      if (!this.value()) return;
      try {
        // The argument is evaluated first: if drawing throws, `replaceChildren` never runs and the
        // old code survives.
        this.container().nativeElement.replaceChildren(this.createQRCode());
      } catch (error) {
        // Reported here rather than thrown out of the effect; the next change of an input tries
        // again.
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
    // Only the exact word "canvas" returns the canvas itself; the default "url" goes on to the
    // picture.
    if (this.elementType() === 'canvas') return canvas;
    const picture = new Image();
    // The div around it already has the role and the label, so the picture stays silent for screen
    // readers.
    picture.alt = '';
    picture.src = canvas.toDataURL();
    return picture;
  }
}
