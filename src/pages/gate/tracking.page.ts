/*
 * Loads the condominium's tracking steps, lets the user pick one and opens the scanner, which
 * stays open and calls back with what it reads. A code is turned into a delivery's identifier, and
 * the delivery is moved by adding an entry to its history. A set that belongs to one opening of
 * the scanner remembers the deliveries already moved, and a repeated code brings a reminder
 * instead. Outcomes are told by toasts, so that scanning can go on.
 */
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
import { joinWithDash } from '../../util/words';
import { ONE_DELIVERY } from './gate-query';
import {
  DeliveryTrackingHistoryService,
  DeliveryTrackingSequence,
  DeliveryTrackingSequenceService,
} from './tracking.service';

/** Milliseconds between two reminders. A code that stays in front of the camera is read several times a second. */
const REMINDER_INTERVAL = 5000;
/** The bottom of the scanner is taken by its buttons. */
const TOAST_OPTIONS = { atTop: true, duration: 3000 };

/** Moves deliveries to a tracking step, by scanning the QR code of one after the other. */
@Component({
  selector: 'app-deliveries-tracking',
  imports: [recordPage, formFields],
  template: `
    <record-frame
      heading="Rastreamento de encomendas"
      error="Ocorreu um erro ao carregar os dados"
      [loading]="'Carregando dados...\\nPor favor aguarde'"
      [loaded]="steps"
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
  /**
   * The value of an option is the step object itself, so the form holds a whole step, and its
   * label and description are at hand for the transfer. Until the steps are loaded the list is
   * empty, and the template leaves the field out.
   */
  protected readonly options = computed(() =>
    (this.steps.value() ?? []).map(value => ({ value, text: value.label })),
  );
  protected readonly nextStep = form(signal<DeliveryTrackingSequence | null>(null));
  /**
   * A time on the clock of `performance.now()`. Starting at -Infinity makes the first reminder due
   * at once.
   */
  private remindedAt = -Infinity;

  /** Moves each delivery once while the scanner is open. Later, the service refuses a second move to the same step. */
  protected openQRCodeScanner() {
    // Read once per opening: the codes scanned until the scanner closes go to this step.
    const step = this.nextStep().value();
    if (!step) return;
    // A new set for each opening, so that a delivery can be moved on to another step afterwards.
    const moved = new Set<string>();
    void this.pages.push('QRCodeScannerPage', {
      shouldDismissAfterScan: false,
      enabledMultipleScan: true,
      changeDefaultBehaviorCallback: async (scanned: string) => {
        if (!scanned) return;
        const delivery = readAppCode(scanned)?._id;
        // The scanner then shows that the code is invalid.
        if (!delivery) throw new Error('Not the code of a delivery');
        // Only a successful transfer is remembered. After a failure, scanning the same code tries
        // again.
        if (moved.has(delivery)) this.showReminder();
        else if (await this.transferDelivery(delivery, step)) moved.add(delivery);
      },
    });
  }

  /**
   * Resolves with whether the delivery was moved, which tells the caller if it should be
   * remembered.
   */
  private async transferDelivery(delivery: string, step: DeliveryTrackingSequence) {
    // Read before the first wait, so that the lookup and the new entry use the same condominium.
    const { condoId } = this.here;
    const transferred = await this.actions.run({
      loading: 'Transferindo encomenda...',
      timeoutMs: 30_000,
      send: async sendNext => {
        // The new entry names the delivery's unit, which the caller doesn't know, so the delivery
        // is fetched first. If that fails, no entry is created.
        const { viewers } = await this.occurrences.getOccurrenceById(condoId, delivery, ONE_DELIVERY);
        const entry = {
          condo: condoId,
          residence: viewers.residences.at(0)?._id,
          sequence: step._id,
          date: new Date(),
          createdBy: this.here.user()._id,
          obs: joinWithDash(step.label, step.description),
        };
        await sendNext(() => this.history.create(condoId, delivery, entry));
      },
      failure: error => void this.dialogs.toast(failureMessage(error), { ...TOAST_OPTIONS, color: 'danger' }),
    });
    if (transferred)
      void this.dialogs.toast(`Encomenda transferida para a etapa '${step.label}'`, {
        ...TOAST_OPTIONS,
        color: 'success',
      });
    return !!transferred;
  }

  private showReminder() {
    // After a reminder at 12,000 ms, a reading at 16,999 ms is passed over and one at 17,000 ms is
    // told. A reading that is passed over doesn't move `remindedAt`; otherwise a code held in
    // front of the camera would put off the next reminder again and again.
    if (performance.now() - this.remindedAt < REMINDER_INTERVAL) return;
    this.remindedAt = performance.now();
    void this.dialogs.toast(
      'Essa encomenda já foi processada. Por favor, utilize outro código.',
      TOAST_OPTIONS,
    );
  }
}

/**
 * Two refusals get a text that tells the user the cause. One is recognised by the error's type and
 * the other by its original message, both compared as a whole: with any other wording the general
 * text at the end is shown.
 */
function failureMessage({ type, originalErrorMessage }: ApiError) {
  if (type === 'E11000 duplicate key error collection') {
    return 'Essa encomenda já está nesta etapa. Por favor, utilize outro código ou troque a etapa de rastreamento.';
  }
  if (originalErrorMessage === 'DELIVERY_ALREADY_CLOSED') return 'Essa encomenda já foi entregue ao morador.';
  return 'Não foi possível transferir a encomenda. Tente novamente.';
}
