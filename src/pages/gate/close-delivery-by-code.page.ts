/*
 * Displays the code of one delivery as a QR code, above the parcel's details. The address and the
 * code both derive from the `occurrence` input. The page sends nothing itself: the pickup is
 * confirmed from the resident's side, after the scan.
 */
import { Component, computed, inject, input } from '@angular/core';
import { plainPage } from '../../components/page-imports';
import { QrCodeComponent } from '../../components/ui/qr-code';
import { deliveryCode } from '../../models/app-code';
import { GateOccurrence } from '../../models/occurrence';
import { Here } from '../../navigation/here';
import { addressOf, mayHandOver } from './delivery';
import { ParcelDetails } from './parcel-details';

/** Shows a QR code at the gate. The resident scans it to confirm the pickup, instead of signing. */
@Component({
  selector: 'close-qrcode-delivery-page',
  imports: [plainPage, ParcelDetails, QrCodeComponent],
  template: `
    <page-frame
      [heading]="canEdit() ? 'Baixa de encomenda por QR Code' : 'Confirmação de recebimento de encomenda'"
    >
      <div class="box centered">
        <h2>{{ 'residence' | customLabel: { capital: true } }}(s): {{ addressOf(occurrence()) }}</h2>
        <p>Apresente o código abaixo para o {{ 'resident' | customLabel }}:</p>
        <app-qrcode [qrc-value]="code()" [qrc-width]="256" />
      </div>
      <div class="box"><parcel-details keywords [parcel]="occurrence()" /></div>
    </page-frame>
  `,
})
export class CloseQRCodeDeliveryPage {
  readonly occurrence = input.required<GateOccurrence>();

  private readonly here = inject(Here);
  /**
   * Templates reach only members of the class, so the imported function is exposed as one.
   */
  protected readonly addressOf = addressOf;
  /**
   * Decides only the heading. The code is shown in either case.
   */
  protected readonly canEdit = computed(() => mayHandOver(this.occurrence(), this.here.user()));
  /**
   * Worked out again when the input gets another occurrence, so the picture matches the address
   * above it.
   */
  protected readonly code = computed(() => deliveryCode(this.occurrence()));
}
