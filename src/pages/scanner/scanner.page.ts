import { Component, input, OnDestroy, signal, viewChild } from '@angular/core';
import { form } from '@angular/forms/signals';
import { arrowBack } from 'ionicons/icons';
import { TextField } from '../../components/forms/text-field';
import { plainPage } from '../../components/page-imports';
import { thisPage } from '../../navigation/this-page';
import { isPhone } from '../../platform/platform';
import { CameraView } from './camera-view';
import { CodeCommands, type Next } from './code-commands';

/** Milliseconds until a code that stays in view counts again. */
const RESCAN = 1500;

/** The app's one reader of QR codes and barcodes. It does what a code stands for, unless its opener wants the text. */
@Component({
  selector: 'page-qr-code-scanner',
  imports: [plainPage, CameraView, TextField],
  template: `
    <page-frame heading="Ler QR Code" flush>
      <!-- The way back is at the foot, under the thumb that holds the phone. -->
      <span start></span>
      <camera-view [busy]="busy()" (scanned)="see($event)" />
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
  /** Gets every text, and is waited for. When it fails, the code counts as invalid. */
  readonly changeDefaultBehaviorCallback = input<(text: string) => unknown>();
  readonly shouldDismissAfterScan = input(true);
  readonly enabledMultipleScan = input(false);
  readonly onLeaveCallback = input<() => unknown>();

  readonly page = thisPage();
  private readonly commands = new CodeCommands();
  private readonly camera = viewChild.required(CameraView);

  protected readonly icons = { arrowBack };
  protected readonly isPhone = isPhone;
  protected readonly typed = form(signal(''));
  protected readonly busy = signal(false);
  private last = { text: '', at: 0 };
  private isOnShow = false;

  ionViewWillEnter() {
    this.isOnShow = true;
    void this.camera().startScan();
  }

  ionViewWillLeave() {
    if (!this.isOnShow) return;
    this.isOnShow = false;
    this.camera().stop();
    this.onLeaveCallback()?.();
  }

  ngOnDestroy() {
    this.ionViewWillLeave();
  }

  protected see(text: string) {
    if (text !== this.last.text || performance.now() > this.last.at + RESCAN) void this.checkCode(text);
  }

  protected async checkCode(text: string) {
    if (this.busy()) return;
    this.busy.set(true);
    const next = await this.handle(text);
    if (next === 'close') return this.page.close();
    if (next === 'rest') return;
    this.last = { text, at: performance.now() };
    this.busy.set(false);
  }

  private async handle(text: string): Promise<Next | 'rest'> {
    const callback = this.changeDefaultBehaviorCallback();
    if (!callback) return this.commands.dispatch(text);
    try {
      await callback(text);
    } catch {
      return this.commands.refuse();
    }
    if (this.shouldDismissAfterScan()) return 'close';
    return this.enabledMultipleScan() ? 'scan' : 'rest';
  }
}
