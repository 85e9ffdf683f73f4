import { Component, computed, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { qrCodeOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { formFields, recordPage } from '../../components/page-imports';
import { ApiError } from '../../models/api-error';
import { readAppCode } from '../../models/app-code';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { OccurrenceService } from '../../services/occurrence.service';
import { dashed } from '../../util/words';
import { ONE_DELIVERY } from './gate-query';
import {
  DeliveryTrackingHistoryService,
  DeliveryTrackingSequence,
  DeliveryTrackingSequenceService,
} from './tracking.service';

/** A code that stays before the camera is read time and again. */
const BETWEEN_REMINDERS = 5000;
/** The scanner's buttons stand at the bottom. */
const OVER_THE_CAMERA = { atTop: true, duration: 3000 };

/** Moves parcels to a step of their way, one scanned code after the other. */
@Component({
  selector: 'app-deliveries-tracking',
  imports: [recordPage, formFields],
  template: `
    <record-frame
      heading="Rastreamento de encomendas"
      error="Ocorreu um erro ao carregar os dados"
      [loading]="'Carregando dados...\\nPor favor aguarde'"
      [of]="steps"
    >
      <note-box>
        Para transferir uma encomenda para outra etapa selecione a etapa abaixo e depois faça a leitura do QR
        Code impresso
      </note-box>
      @if (options().length) {
        <page-section><radio-field [options]="options()" [field]="nextStep" /></page-section>
      }
      @if (steps.value()) {
        <ion-button footer [disabled]="!nextStep().value()" (click)="openQRCodeScanner()">
          <ion-icon slot="start" [icon]="icons.qrCodeOutline" aria-hidden="true" />
          Ler QR Code
        </ion-button>
      }
    </record-frame>
  `,
})
export class DeliveriesTrackingPage {
  private readonly here = inject(Here);
  private readonly sequence = inject(DeliveryTrackingSequenceService);
  private readonly history = inject(DeliveryTrackingHistoryService);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  protected readonly icons = { qrCodeOutline };
  protected readonly steps = new Loaded({
    timeoutMs: Infinity,
    load: () => this.sequence.get(this.here.condoId),
  });
  protected readonly options = computed(() =>
    (this.steps.value() ?? []).map(value => ({ value, text: value.label })),
  );
  protected readonly nextStep = form(signal<DeliveryTrackingSequence | null>(null));
  private remindedAt = -Infinity;

  /** What has been moved is remembered for one visit to the scanner; after that the service decides. */
  protected openQRCodeScanner() {
    const step = this.nextStep().value();
    if (!step) return;
    const moved = new Set<string>();
    void this.pages.push('QRCodeScannerPage', {
      shouldDismissAfterScan: false,
      enabledMultipleScan: true,
      changeDefaultBehaviorCallback: async (scanned: string) => {
        if (!scanned) return;
        const delivery = readAppCode(scanned)?._id;
        // The scanner says so.
        if (!delivery) throw new Error('No code of a delivery');
        if (moved.has(delivery)) this.remind();
        else if (await this.transferDelivery(delivery, step)) moved.add(delivery);
      },
    });
  }

  private async transferDelivery(delivery: string, to: DeliveryTrackingSequence) {
    const { condoId } = this.here;
    const done = await this.actions.run({
      loading: 'Transferindo encomenda...',
      timeoutMs: 30_000,
      send: async () => {
        const { viewers } = await this.occurrences.getOccurrenceById(condoId, delivery, ONE_DELIVERY);
        await this.history.create(condoId, delivery, {
          condo: condoId,
          residence: viewers.residences.at(0)?._id,
          sequence: to._id,
          date: new Date(),
          createdBy: this.here.user()._id,
          obs: dashed(to.label, to.description),
        });
      },
      failure: error => void this.dialogs.toast(whyNotMoved(error), { ...OVER_THE_CAMERA, color: 'danger' }),
    });
    if (done)
      void this.dialogs.toast(`Encomenda transferida para a etapa '${to.label}'`, {
        ...OVER_THE_CAMERA,
        color: 'success',
      });
    return !!done;
  }

  private remind() {
    if (performance.now() - this.remindedAt < BETWEEN_REMINDERS) return;
    this.remindedAt = performance.now();
    void this.dialogs.toast(
      'Essa encomenda já foi processada. Por favor, utilize outro código.',
      OVER_THE_CAMERA,
    );
  }
}

function whyNotMoved({ type, originalErrorMessage }: ApiError) {
  if (type === 'E11000 duplicate key error collection') {
    return 'Essa encomenda já está nesta etapa. Por favor, utilize outro código ou troque a etapa de rastreamento.';
  }
  if (originalErrorMessage === 'DELIVERY_ALREADY_CLOSED') return 'Essa encomenda já foi entregue ao morador.';
  return 'Não foi possível transferir a encomenda. Tente novamente.';
}
