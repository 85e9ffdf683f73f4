// Widgets on a page of their own, as the app's pages use them.
import { Component, inject, signal } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp } from '@ionic/angular/ion-app';
import { IonContent } from '@ionic/angular/ion-content';
import { provideToolkit } from '../../src/app/toolkit';
import { LotmiraCalendarComponent } from '../../src/components/calendar/lotmira-calendar';
import type { CalendarDay } from '../../src/components/calendar/month';
import { UploadButtonComponent } from '../../src/components/files/upload-button';
import { QrCodeComponent } from '../../src/components/widgets/qr-code';
import { Dialogs } from '../../src/navigation/dialogs';
import { Navigator } from '../../src/navigation/navigator';
import { PAGE_TABLE } from '../../src/navigation/page-table';
import { SignatureModal } from '../../src/pages/media/signature.page';
import type { ChosenFile } from '../../src/platform/files';
import { BUILD_SETTINGS } from '../../src/services/build-settings';
import { AllFields } from './fields';

/**
 * Date.getDay counts from Sunday as 0.
 */
const TUESDAY = 2;

/**
 * Shows either the form or the other widgets, never both. The two QR codes read the same signal,
 * so typing in the text box redraws both, and the upload button is started through its template
 * reference by a separate button.
 */
@Component({
  selector: 'app-root',
  imports: [AllFields, IonApp, IonContent, LotmiraCalendarComponent, QrCodeComponent, UploadButtonComponent],
  template: `
    <ion-app>
      @if (showsFields) {
        <ion-content><all-fields /></ion-content>
      } @else {
        <ion-content>
          <lotmira-calendar
            [minDate]="minDate"
            [maxDate]="maxDate"
            [disabledDays]="['25/12']"
            (onDaysChanges)="mark($event)"
            (onDateSelect)="tell($event.toLocaleString('pt-BR'))"
          />
          <input aria-label="Texto" #text (input)="code.set(text.value)" />
          <app-qrcode [qrc-value]="code()" [qrc-margin]="5" [qrc-scale]="10" />
          <app-qrcode [qrc-value]="code()" qrc-element-type="canvas" />
          <upload-button #upload [displayButton]="false" [btnCallback]="take" />
          <button (click)="upload.callback()">Arquivos</button>
          <button (click)="showMenu($event)">Menu</button>
          <button (click)="sign()">Assinar</button>
          <img alt="Assinatura guardada" [src]="signature()" />
          <p role="status">{{ news() }}</p>
        </ion-content>
      }
    </ion-app>
  `,
})
class Widgets {
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(Navigator);
  /**
   * Read once at creation: a query such as ?fields picks the form, and so does any other query
   * containing that word.
   */
  protected readonly showsFields = location.search.includes('fields');
  /**
   * Months count from 0, so the range runs from 5 December 2024 at 18:00 to 10 February 2025 at
   * midnight, local time.
   */
  protected readonly minDate = new Date(2024, 11, 5, 18);
  protected readonly maxDate = new Date(2025, 1, 10);
  protected readonly news = signal('');
  protected readonly code = signal('LOTMIRA');
  protected readonly signature = signal('');

  protected readonly tell = (news: string) => this.news.set(news);
  /**
   * An arrow property, because the template hands it over as a value and it still needs this.
   * Files a.pdf and b.png give "a.pdf, b.png"; an empty list clears the message.
   */
  protected readonly take = (chosen: ChosenFile[]) => this.tell(chosen.map(({ name }) => name).join(', '));

  /**
   * Changes the calendar's day objects in place. Days of other months and days already disabled
   * are left alone; of the rest, Tuesday 10 December 2024 becomes disabled and reserved, while
   * Wednesday the 11th becomes available. Class names are appended, so the leading space keeps
   * them apart from those already there.
   */
  protected mark(days: CalendarDay[]) {
    for (const day of days.filter(({ isThisMonth, disabled }) => isThisMonth && !disabled)) {
      day.disabled = day.date.getDay() === TUESDAY;
      day.cssClass += day.disabled ? ' reserved' : ' available';
    }
  }

  protected showMenu(event: Event) {
    // The entries differ on purpose: one with an action, one with shouldShow false and one without
    // a callback.
    void this.dialogs.menu(event, [
      { text: 'Editar', callback: () => this.dialogs.alert({ title: 'Editando' }) },
      { text: 'Remover', callback: () => undefined, shouldShow: false },
      { text: 'Nada' },
    ]);
  }

  protected async sign() {
    // The name must be a key of the PAGE_TABLE provided below. An undefined result counts as
    // unsigned and also empties the image source, dropping any earlier signature.
    const signed = (await this.pages.openModal('SignatureModal')) as { signature: string } | undefined;
    this.tell(signed ? 'Assinado' : 'Sem assinatura');
    this.signature.set(signed?.signature ?? '');
  }
}

// The page table holds just the signature modal, already imported and so wrapped in a resolved
// promise to fit load. The cepUrl setting is the origin that served this page.
void bootstrapApplication(Widgets, {
  providers: [
    provideToolkit({ useSetInputAPI: true }),
    { provide: PAGE_TABLE, useValue: { SignatureModal: { load: () => Promise.resolve(SignatureModal) } } },
    { provide: BUILD_SETTINGS, useValue: { websiteUrl: 'https://lotmira.example', cepUrl: location.origin } },
  ],
});
