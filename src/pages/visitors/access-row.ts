/*
 * Draws one access as a row with the visitor, some lines of detail and a mark for its state. A
 * cancelled access gets a chip, and an approved one an icon for entry or exit. `atGate` switches
 * between the short and the full details and also decides whether the row reacts to a tap.
 */
import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { enterOutline, exitOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { Access } from '../../models/access';
import { CondoVehicle } from '../../models/vehicle';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';

/** One entry or exit in a list. */
@Component({
  selector: 'access-row',
  imports: [uiComponents],
  template: `
    <item-row
      arrow="false"
      [person]="access().contact"
      [detail]="details()"
      [tappable]="atGate() && !access().isCanceled()"
      (tap)="tap.emit()"
    >
      @if (access().isCanceled()) {
        <status-chip tone="danger">{{ access().statusLabel }}</status-chip>
      }
      @if (access().isApproved() && access().isInAccess()) {
        <ion-icon end class="toned" data-tone="success" [icon]="icons.enterOutline" aria-hidden="true" />
      }
      @if (access().isApproved() && access().isOutAccess()) {
        <ion-icon end class="toned" data-tone="danger" [icon]="icons.exitOutline" aria-hidden="true" />
      }
    </item-row>
  `,
  styles: `
    ion-icon {
      font-size: var(--text-xxl);
    }
  `,
})
export class AccessRow {
  readonly access = input.required<Access>();
  /** In the gate's own list, the row shows all that was recorded, and can be tapped. */
  readonly atGate = input(false, { transform: booleanAttribute });
  /**
   * Carries no value, so the parent has to know which access the row belongs to.
   */
  readonly tap = output();

  private readonly here = inject(Here);
  protected readonly icons = { enterOutline, exitOutline };

  /**
   * Computed from the access and `atGate`, so it follows a change of either.
   */
  protected readonly details = computed(() => {
    const {
      accessDate,
      accessTypeLabel,
      typeLabel,
      local,
      residence,
      condoVehicle,
      obs,
      approvedByAsString,
    } = this.access();
    const date = `Data: ${formatDate(accessDate, 'DD/MM/YYYY - HH:mm:ss')}`;
    // An empty label is left out together with the joining word: "Entrada" and "Visitante" give
    // "Tipo: Entrada de visitante", while "Visitante" alone gives "Tipo: visitante".
    const type = `Tipo: ${[accessTypeLabel, typeLabel.toLowerCase()].filter(Boolean).join(' de ')}`;
    // Here a missing place is stated as not registered, whereas the gate's list leaves that line
    // without text.
    if (!this.atGate()) return [date, type, `Local: ${local || 'Não registrado'}`];
    // The optional lines use `&&`, so one without a value remains in the array as a falsy entry
    // instead of a text. An access without a residence shows the condominium's label in its place.
    return [
      date,
      type,
      `Residência: ${residence?.identification || this.here.label('condo', { capital: true })}`,
      local && `Local: ${local}`,
      condoVehicle && vehicleLine(condoVehicle),
      obs && `Observação: ${obs}`,
      approvedByAsString && `Liberado por: ${approvedByAsString}`,
    ];
  });
}

/**
 * The chassis number stands in when the vehicle has no plate.
 */
function vehicleLine({ brandLabel, model, plate, chassis }: CondoVehicle) {
  return `Veículo: ${brandLabel} ${model} - ${plate || chassis}`;
}
