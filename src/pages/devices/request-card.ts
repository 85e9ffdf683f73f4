/*
 * Shows one device request as a card with its status, unit, resident, vehicle, type and quantity.
 * The card changes nothing itself: it emits `options`, and its parent acts on that and sets
 * `isDeciding` while a decision is on its way. The options are offered if the request can be
 * handled by the current user and no decision is being sent.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { uiComponents } from '../../components/page-imports';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { Tone } from '../../components/ui/status-chip';
import { Here } from '../../navigation/here';
import { DeviceRequest } from './device-request';

/**
 * The `undefined` in the value type makes the compiler ask for a fallback where a status is looked
 * up that has no entry here.
 */
const TONES: Record<string, Tone | undefined> = {
  PENDING: 'info',
  APPROVED: 'success',
  CANCELED: 'danger',
  REJECTED: 'danger',
};

@Component({
  selector: 'request-card',
  imports: [uiComponents, IonSpinner, TimeAgoPipe],
  template: `
    @let shown = request();
    <item-card
      [tone]="tone()"
      [person]="shown.createdBy"
      [detail]="shown.createdAt | timeAgo: 'dated'"
      [hasOptions]="!isDeciding() && shown.canBeHandledBy(here.user())"
      (options)="options.emit()"
    >
      @if (isDeciding()) {
        <ion-spinner end name="crescent" aria-label="Enviando" />
      }
      <div>
        <status-chip [tone]="tone()">{{ shown.statusLabel }}</status-chip>
      </div>
      <value-row
        label="{{ 'residence' | customLabel: { capital: true } }}:"
        [value]="shown.residence?.identification"
      />
      <value-row label="Usuario:" [value]="shown.user?.fullName" />
      @if (shown.condoVehicle?.model) {
        <value-row
          label="Veiculo:"
          value="{{ shown.condoVehicle?.model }} - {{ shown.condoVehicle?.plate }}"
        />
      }
      <value-row label="Tipo:" [value]="shown.typeLabel" />
      <value-row label="Quantidade:" [value]="shown.quantity" />
      <value-row label="Informações adicionais:" [value]="shown.requestDescription" />
      <value-row label="Conclusão:" [value]="shown.requestStatusDescription" />
    </item-card>
  `,
})
export class RequestCard {
  readonly request = input.required<DeviceRequest>();
  /** A decision is being sent. Meanwhile, the card has no options. */
  readonly isDeciding = input(false);
  /**
   * Carries no value, so the parent must know which request this card was given.
   */
  readonly options = output();

  protected readonly here = inject(Here);
  /**
   * 'APPROVED' gives 'success', while a status without an entry gives 'neutral'. The card and its
   * chip share the result.
   */
  protected readonly tone = computed(() => TONES[this.request().status] ?? 'neutral');
}
