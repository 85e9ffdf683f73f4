import { inject } from '@angular/core';
import { Access } from '../../models/access';
import type { CondoContact, ContactType } from '../../models/contact';
import { liberationSettings } from '../../models/liberation-settings';
import { idOf } from '../../models/read';
import type { Unit } from '../../models/residence';
import type { User } from '../../models/user';
import type { CondoVehicle } from '../../models/vehicle';
import { Actions } from '../../navigation/actions';
import { Dialogs, type AlertOptions } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { AccessService } from '../../services/access.service';

/** Who stands at the gate, and for whom. */
export interface Visit {
  readonly visitor: CondoContact | null;
  readonly vehicle: CondoVehicle | null;
  readonly visitType: ContactType | '';
  readonly obs: string;
  readonly residence: Unit | null;
  readonly approvedBy: User | null;
  readonly source: 'OCCURRENCE' | 'GATE';
}

const DEVICES = {
  QR: { loading: 'Gerando QRCode...' },
  VEHICLE_PLATE: {
    loading: 'Gerando placa...',
    successToast: { message: 'Placa de visitante gerado com sucesso!', duration: 5000 },
  },
};

/** What the gate does about a visit. Each gives nothing when it didn't work, and has said why. */
export class GateActions {
  private readonly here = inject(Here);
  private readonly accesses = inject(AccessService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  registerAccess({ visitor, vehicle, visitType, ...visit }: Visit, isEntry: boolean) {
    const access = new Access({
      ...visit,
      [isEntry ? 'inDate' : 'outDate']: new Date().toISOString(),
      status: 'APPROVED',
      type: visitType,
      condoContact: visitor,
      condoVehicle: vehicle,
      approvedByName: visit.approvedBy?.fullName,
    });
    return this.actions.run({
      loading: 'Criando...',
      send: () => this.accesses.createAccess(this.here.condoId, access.createBackObject()),
      failure: { title: 'Ops...', message: 'Não foi possível registrar o acesso, tente novamente' },
    });
  }

  /** Gives the device's serial. */
  async generateDevice(type: keyof typeof DEVICES, visit: Visit): Promise<string | undefined> {
    const missing = this.missingForDevice(visit);
    if (missing) return void this.dialogs.alert(missing);
    const device = {
      condoContactId: idOf(visit.visitor),
      approvedByName: visit.approvedBy?.fullName ?? '',
      accessType: visit.visitType,
      serial: visit.vehicle?.plate,
      residenceId: idOf(visit.residence),
      condoVehicleId: idOf(visit.vehicle),
      obs: visit.obs,
    };
    const made = await this.actions.run({
      ...DEVICES[type],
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
    return made?.result;
  }

  private missingForDevice({ residence, visitor }: Visit): AlertOptions | undefined {
    const condo = this.here.condo();
    const rules = liberationSettings(condo);
    if (!residence && (condo.isBusinessCondo() || rules.gateKeeperMustRegisterResidence)) {
      return { title: 'Unidade', message: `Necessário selecionar um(a) ${this.here.label('residence')}` };
    }
    if (rules.gateKeeperMustRegisterVisitorDocument && !visitor?.ids.length) {
      return { title: 'Visitante', message: 'Necessário cadastrar documento do visitante' };
    }
    return undefined;
  }
}
