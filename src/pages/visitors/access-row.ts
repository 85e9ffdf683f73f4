import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { enterOutline, exitOutline } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { Access } from '../../models/access';
import { Here } from '../../navigation/here';
import { formatDate } from '../../util/dates';

/** One entry or exit in a list. */
@Component({
  selector: 'access-row',
  imports: [uiComponents],
  template: `
    @let shown = access();
    <item-row
      arrow="false"
      [person]="shown.contact"
      [detail]="lines()"
      [tappable]="atGate() && !shown.isCanceled()"
      (tap)="tap.emit()"
    >
      @if (shown.isCanceled()) {
        <status-chip tone="danger">{{ shown.statusLabel }}</status-chip>
      }
      @if (shown.isApproved() && shown.isInAccess()) {
        <ion-icon end class="toned" data-tone="success" [icon]="icons.enterOutline" aria-hidden="true" />
      }
      @if (shown.isApproved() && shown.isOutAccess()) {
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
  /** With all that the gate has recorded; there it can be tapped. */
  readonly atGate = input(false, { transform: booleanAttribute });
  readonly tap = output();

  private readonly here = inject(Here);
  protected readonly icons = { enterOutline, exitOutline };

  protected readonly lines = computed(() => {
    const {
      accessDate,
      accessTypeLabel,
      typeLabel,
      local,
      residence,
      condoVehicle: car,
      obs,
      approvedByAsString,
    } = this.access();
    const passage = [
      `Data: ${formatDate(accessDate, 'DD/MM/YYYY - HH:mm:ss')}`,
      `Tipo: ${[accessTypeLabel, typeLabel.toLowerCase()].filter(Boolean).join(' de ')}`,
    ];
    if (!this.atGate()) return [...passage, `Local: ${local || 'Não registrado'}`];
    return [
      ...passage,
      `Residência: ${residence?.identification || this.here.label('condo', { capital: true })}`,
      local && `Local: ${local}`,
      car && `Veículo: ${car.brandLabel} ${car.model} - ${car.plate || car.chassis}`,
      obs && `Observação: ${obs}`,
      approvedByAsString && `Liberado por: ${approvedByAsString}`,
    ];
  });
}
