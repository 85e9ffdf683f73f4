/*
 * Shows a parcel's tracking codes, worked out by `trackingOf`, and adds its keywords as chips only
 * if the parent asks for them. The host makes no box of its own, so both blocks take part directly
 * in the parent's layout.
 */
import { booleanAttribute, Component, input } from '@angular/core';
import { uiComponents } from '../../components/page-imports';
import { GateOccurrence } from '../../models/occurrence';
import { trackingOf } from './delivery';

/** A parcel's tracking codes and, for the staff who look for the parcel, its keywords. */
@Component({
  selector: 'parcel-details',
  imports: [uiComponents],
  template: `
    <div class="small">
      <span class="quiet">Código(s) de rastreio:</span>
      <div class="typed">{{ trackingOf(parcel()) }}</div>
    </div>
    @if (keywords()) {
      <div class="small">
        <span class="quiet">Palavras-chave:</span>
        <div class="cluster">
          @for (tag of parcel().tags; track $index) {
            <status-chip class="typed">{{ tag }}</status-chip>
          } @empty {
            Nenhuma palavra-chave adicionada.
          }
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ParcelDetails {
  readonly parcel = input.required<GateOccurrence>();
  /**
   * The bare attribute is enough to turn it on.
   */
  readonly keywords = input(false, { transform: booleanAttribute });

  /**
   * A template reaches only the members of its class, hence this field for an imported function.
   */
  protected readonly trackingOf = trackingOf;
}
