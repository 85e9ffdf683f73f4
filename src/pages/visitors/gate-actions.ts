/*
 * Turns one visit at the gate into a registered access or into a device that lets the visitor in.
 * Callers hand over the whole visit with each call, and nothing of it is kept in between; the
 * condominium and its rules are read from Here each time. Both ways end in a request run by
 * Actions, which gets the loading text and the failure message along with it. Only the device is
 * first held against the condominium's rules, and no request is sent when something is missing.
 */
import { inject } from '@angular/core';
import { Access } from '../../models/access';
import type { CondoContact, ContactType } from '../../models/contact';
import { liberationSettings } from '../../models/liberation-settings';
import { idOf } from '../../models/read';
import type { Unit } from '../../models/residence';
import type { User } from '../../models/user';
import type { CondoVehicle } from '../../models/vehicle';
import { Actions } from '../../navigation/actions';
import { type AlertOptions, Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { AccessService } from '../../services/access.service';

/** One visitor at the gate: who it is, which unit is visited, and who authorises. */
export interface Visit {
  /**
   * May be null: an access is registered even so, and a device is refused for it only where the
   * condominium demands a document.
   */
  readonly visitor: CondoContact | null;
  readonly vehicle: CondoVehicle | null;
  readonly visitType: ContactType | '';
  readonly obs: string;
  readonly residence: Unit | null;
  readonly approvedBy: User | null;
  readonly source: 'OCCURRENCE' | 'GATE';
}

/**
 * The keys are also the device types sent to the service, and each entry is spread into the
 * options of the run. A further type therefore needs its texts here before generateDevice accepts
 * it.
 */
const DEVICE_MESSAGES = {
  QR: { loading: 'Gerando QRCode...' },
  VEHICLE_PLATE: {
    loading: 'Gerando placa...',
    successToast: { message: 'Placa de visitante gerado com sucesso!', duration: 5000 },
  },
};

/** What the gate can do with a visit. Each method resolves with nothing after a failure, which the user has been told. */
export class GateActions {
  private readonly here = inject(Here);
  private readonly accesses = inject(AccessService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  registerAccess(visit: Visit, isEntry: boolean) {
    // One moment, written in UTC, fills just one of the two dates: an exit leaves inDate undefined
    // and sets outDate.
    const now = new Date().toISOString();
    const access = new Access({
      type: visit.visitType,
      source: visit.source,
      status: 'APPROVED',
      inDate: isEntry ? now : undefined,
      outDate: isEntry ? undefined : now,
      condoContact: visit.visitor,
      condoVehicle: visit.vehicle,
      residence: visit.residence,
      approvedBy: visit.approvedBy,
      approvedByName: visit.approvedBy?.fullName,
      obs: visit.obs,
    });
    return this.actions.run({
      loading: 'Criando...',
      send: () => this.accesses.createAccess(this.here.condoId, access.createBackObject()),
      failure: { title: 'Ops...', message: 'Não foi possível registrar o acesso, tente novamente' },
    });
  }

  /** Issues a device that opens the gate to the visitor, and resolves with its serial. */
  async generateDevice(type: keyof typeof DEVICE_MESSAGES, visit: Visit): Promise<string | undefined> {
    // Checked before anything is sent. The alert is not awaited, so the caller gets its undefined
    // while the alert may still be open.
    const missing = this.missingForDevice(visit);
    if (missing) {
      void this.dialogs.alert(missing);
      return undefined;
    }
    // Both types send the same fields: the plate goes along as the serial for a QR code too, and
    // is undefined without a vehicle. The approver is sent by name only, as an empty text when
    // nobody approved.
    const device = {
      condoContactId: idOf(visit.visitor),
      approvedByName: visit.approvedBy?.fullName ?? '',
      accessType: visit.visitType,
      serial: visit.vehicle?.plate,
      residenceId: idOf(visit.residence),
      condoVehicleId: idOf(visit.vehicle),
      obs: visit.obs,
    };
    const generated = await this.actions.run({
      ...DEVICE_MESSAGES[type],
      // The service has to reach the gate's hardware first.
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: () => this.accesses.generateVisitorDeviceFromGatekeeper(this.here.condoId, type, device),
      failure: {
        title: 'Ops...',
        subtitle:
          'Não foi possível gerar o código de acesso, verifique se os dados do visitante estão preenchidos corretamente, se há conexão com a internet e tente novamente',
      },
    });
    return generated?.result;
  }

  /** What the condominium requires for a device, though not for an entry or exit. */
  private missingForDevice({ residence, visitor }: Visit): AlertOptions | undefined {
    // The unit comes first, so with unit and document both missing the user is told only about the
    // unit.
    const condo = this.here.condo();
    const rules = liberationSettings(condo);
    // A business condominium needs the unit whatever its setting says.
    const needsUnit = condo.isBusinessCondo() || rules.gateKeeperMustRegisterResidence;
    if (needsUnit && !residence) {
      return { title: 'Unidade', message: `Necessário selecionar um(a) ${this.here.label('residence')}` };
    }
    // True for a visitor without documents and also for no visitor at all, since the optional
    // chain then yields undefined.
    if (rules.gateKeeperMustRegisterVisitorDocument && !visitor?.ids.length) {
      return { title: 'Visitante', message: 'Necessário cadastrar documento do visitante' };
    }
    return undefined;
  }
}
