/*
 * Feeds texts from the camera, or from a form when not on a phone, through one gate that handles a
 * single code at a time. Camera texts first pass a filter for repeats, which typed ones skip. The
 * outcome then decides whether the page closes, accepts the next code or stays open without
 * accepting more. Entering and leaving the page start and stop the camera.
 */
import { Component, input, OnDestroy, signal, viewChild } from '@angular/core';
import { form } from '@angular/forms/signals';
import { arrowBack } from 'ionicons/icons';
import { TextField } from '../../components/forms/text-field';
import { plainPage } from '../../components/page-imports';
import { thisPage } from '../../navigation/this-page';
import { isPhone } from '../../platform/platform';
import { CameraView } from './camera-view';
import { CodeCommands, type NextStep } from './code-commands';

/** Milliseconds until a code that stays in view is processed again. */
const RESCAN_DELAY = 1500;

/** Scans QR codes and barcodes. It runs the command of a code itself, unless its opener gives a callback for the text. */
@Component({
  selector: 'page-qr-code-scanner',
  imports: [plainPage, CameraView, TextField],
  template: `
    <page-frame heading="Ler QR Code" flush>
      <!-- Removes the back button: the one in the footer is easier to reach with the thumb. -->
      <span start></span>
      <camera-view [busy]="busy()" (scanned)="onScanned($event)" />
      <div footer class="stack">
        @if (!isPhone) {
          <form novalidate (submit)="$event.preventDefault(); checkCode(typed().value())">
            <text-field label="Data" [field]="typed" />
            <ion-button type="submit">Enviar</ion-button>
          </form>
        }
        <ion-button fill="outline" (click)="page.close()">
          <ion-icon slot="start" [icon]="icons.arrowBack" aria-hidden="true" />
          Voltar
        </ion-button>
      </div>
    </page-frame>
  `,
  styles: `
    form {
      flex-direction: row;
      align-items: center;
    }
    text-field {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class QRCodeScannerPage implements OnDestroy {
  /** Processes the text of each code instead of the scanner. If it throws or rejects, the code is shown as invalid. */
  readonly changeDefaultBehaviorCallback = input<(text: string) => unknown>();
  /**
   * Applies only with a callback, and takes precedence over `enabledMultipleScan`, which therefore
   * has no effect unless this is false.
   */
  readonly shouldDismissAfterScan = input(true);
  readonly enabledMultipleScan = input(false);
  /**
   * Called once per visit, after the camera is stopped. Its result isn't awaited.
   */
  readonly onLeaveCallback = input<() => unknown>();

  readonly page = thisPage();
  private readonly commands = new CodeCommands();
  private readonly camera = viewChild.required(CameraView);

  protected readonly icons = { arrowBack };
  protected readonly isPhone = isPhone;
  protected readonly typed = form(signal(''));
  protected readonly busy = signal(false);
  private lastScan = { text: '', time: 0 };
  /**
   * Makes leaving idempotent, since both the Ionic hook and the destruction of the page lead
   * there.
   */
  private isVisible = false;

  ionViewWillEnter() {
    this.isVisible = true;
    void this.camera().startScan();
  }

  ionViewWillLeave() {
    if (!this.isVisible) return;
    this.isVisible = false;
    this.camera().stop();
    this.onLeaveCallback()?.();
  }

  ngOnDestroy() {
    // Covers a page that is destroyed without a leave event. After a normal leave this does
    // nothing.
    this.ionViewWillLeave();
  }

  protected onScanned(text: string) {
    // The time is that of the end of processing. If a code was finished at 10000, the same text is
    // ignored up to 11500 and accepted after that, while a different text passes at once.
    const isRepeated = text === this.lastScan.text && performance.now() <= this.lastScan.time + RESCAN_DELAY;
    if (!isRepeated) void this.checkCode(text);
  }

  protected async checkCode(text: string) {
    // Codes that arrive during processing are dropped, not queued. The flag is set before the
    // first `await`, so two calls can't both get through.
    if (this.busy()) return;
    this.busy.set(true);
    const next = await this.process(text);
    if (next === 'close') return this.page.close();
    // `busy` stays true on purpose here: the picture remains dimmed and further codes are ignored.
    if (next === 'stop') return;
    this.lastScan = { text, time: performance.now() };
    this.busy.set(false);
  }

  private async process(text: string): Promise<NextStep | 'stop'> {
    const callback = this.changeDefaultBehaviorCallback();
    if (!callback) return this.commands.dispatch(text);
    try {
      // Awaiting inside the `try` catches a rejected promise as well as a direct throw.
      await callback(text);
    } catch {
      return this.commands.showInvalid();
    }
    if (this.shouldDismissAfterScan()) return 'close';
    // With both inputs false, one successful code ends the scanning but leaves the page open.
    return this.enabledMultipleScan() ? 'scan' : 'stop';
  }
}
