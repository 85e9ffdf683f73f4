/*
 * Shows a canvas to sign on and closes the page with the drawing as a data URL. The pad is created
 * once the page has entered, and the canvas is then sized from the measured content. A change of
 * orientation sizes it again after a delay, which also empties it. Saving an empty pad shows an
 * alert and leaves the page open.
 */
import { Component, DestroyRef, ElementRef, inject, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import SignaturePad from 'signature_pad';
import { PageFrame } from '../../components/frames/page-frame';
import { Dialogs } from '../../navigation/dialogs';
import { thisPage } from '../../navigation/this-page';
import { signatureSize } from './signature-size';

/** Milliseconds after a rotation of the phone until the screen has its new size. */
const ROTATION_TIME = 500;

/** Lets the user sign with the finger. Closes with the signature as the data URL of a PNG picture. */
@Component({
  selector: 'signature-modal',
  imports: [IonButton, PageFrame],
  template: `
    <page-frame flush heading="Assinatura">
      <div #content>
        <h2>Insira sua assinatura dentro do retângulo abaixo</h2>
        <canvas #canvas id="signature" role="img" aria-label="Assinatura"></canvas>
      </div>
      <ion-button footer fill="outline" (click)="clear()">Limpar</ion-button>
      <ion-button footer (click)="save()">Salvar</ion-button>
    </page-frame>
  `,
  styleUrl: './signature.page.css',
})
export class SignatureModal {
  private readonly dialogs = inject(Dialogs);
  readonly page = thisPage<{ signature: string }>();

  private readonly content = viewChild.required('content', { read: ElementRef<HTMLElement> });
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private pad?: SignaturePad;

  constructor() {
    const portrait = matchMedia('(orientation: portrait)');
    let timer: ReturnType<typeof setTimeout>;
    const onRotation = () => {
      clearTimeout(timer);
      // Each new rotation restarts the wait, so turning the phone back and forth quickly resizes,
      // and erases, only once.
      timer = setTimeout(() => this.setCanvasSize(), ROTATION_TIME);
    };
    portrait.addEventListener('change', onRotation);
    inject(DestroyRef).onDestroy(() => {
      portrait.removeEventListener('change', onRotation);
      clearTimeout(timer);
      this.pad?.off();
    });
  }

  ionViewDidEnter() {
    // The pad must exist before the canvas is sized, because sizing ends by clearing it.
    this.pad = new SignaturePad(this.canvas().nativeElement, { minWidth: 0.4, maxWidth: 1.7 });
    this.setCanvasSize();
  }

  protected clear() {
    this.pad?.clear();
  }

  protected async save() {
    if (!this.pad || this.pad.isEmpty()) {
      return this.dialogs.alert({
        title: 'Assinatura em branco',
        message: 'Sua assinatura não pode ser vazia.',
      });
    }
    return this.page.close({ signature: this.pad.toDataURL() });
  }

  /** Sizes the canvas for the screen's resolution. This erases what was drawn. */
  private setCanvasSize() {
    const { offsetWidth, offsetHeight, offsetTop } = this.content().nativeElement;
    const canvas = this.canvas().nativeElement;
    // A content area of 360 × 560 gives 345 × 336. If it starts at 0 and the canvas at 250, only
    // 560 − 250 − 8 = 302 pixels are left, so the height becomes 302.
    const size = signatureSize({ width: offsetWidth, height: offsetHeight });
    const { width } = size;
    // With large text, the heading leaves less space.
    const height = Math.min(size.height, offsetTop + offsetHeight - canvas.offsetTop - 8);
    Object.assign(canvas.style, { width: `${width}px`, height: `${height}px` });
    // The style holds the size in CSS pixels, the canvas its real pixels: at a ratio of 3, a width
    // of 345 needs 1035. Without this the strokes would look blurred.
    canvas.width = width * devicePixelRatio;
    canvas.height = height * devicePixelRatio;
    // Setting the width or height resets the context's transformation, so repeated calls don't
    // multiply the scale. It has to come after both assignments.
    canvas.getContext('2d')?.scale(devicePixelRatio, devicePixelRatio);
    // Resizing wipes the canvas but not the pad's own record of strokes. Without this call
    // `isEmpty` would stay false after a rotation, and a blank picture could be saved.
    this.pad?.clear();
  }
}
