/*
 * Loads the history of the delivery it is given and lists it as cards, with the step's title as
 * heading and the time as detail. `history` holds the state of the load, from which the frame gets
 * its loading text, error or content. The entries stay in the order of the reply, which is asked
 * for newest first, so the accent on the first card marks the latest step.
 */
import { Component, inject, input } from '@angular/core';
import { locationOutline, timeOutline } from 'ionicons/icons';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { GateOccurrence } from '../../models/occurrence';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';
import { DeliveryTrackingHistoryService } from './tracking.service';

/** The tracking steps that a delivery has been through, latest first. */
@Component({
  selector: 'app-deliveries-tracking-history',
  imports: [recordPage, TimeAgoPipe],
  template: `
    <record-frame
      heading="Histórico de rastreio"
      error="Ocorreu um erro ao carregar os dados"
      [loading]="'Carregando histórico...\\nPor favor aguarde'"
      [loaded]="history"
    >
      @for (entry of history.value(); track entry._id) {
        <item-card
          [detail]="entry.createdAt | timeAgo: 'dated'"
          [heading]="entry.sequence?.title"
          [icon]="icons.locationOutline"
          [tone]="$first ? 'accent' : undefined"
        >
          @if (entry.sequence?.description; as description) {
            <p class="typed">{{ description }}</p>
          }
          @if (entry.createdBy?.fullName?.trim(); as name) {
            <p class="small quiet">
              Registrado por {{ name }} em {{ formatDate(entry.createdAt, 'DD/MM/YY HH:mm') }}
            </p>
          }
        </item-card>
      } @empty {
        <state-row
          [icon]="icons.timeOutline"
          [text]="'Histórico vazio\\nEssa encomenda não possui nada registrado em seu histórico de rastreio ainda'"
        />
      }
    </record-frame>
  `,
})
export class DeliveriesTrackingHistoryPage {
  readonly delivery = input.required<GateOccurrence>();

  private readonly here = inject(Here);
  private readonly tracking = inject(DeliveryTrackingHistoryService);

  protected readonly icons = { locationOutline, timeOutline };
  protected readonly formatDate = formatDate;
  /**
   * `delivery` is a required input, and Angular throws if it is read before it has been set. It is
   * therefore read inside `load`, not while this field is initialised, and `load` must not run
   * before the input is there.
   */
  protected readonly history = new Loaded({
    timeoutMs: Infinity,
    load: () => this.tracking.getByDeliveryId(this.here.condoId, this.delivery()._id),
  });
}
