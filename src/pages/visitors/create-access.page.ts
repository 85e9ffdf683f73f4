import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { form } from '@angular/forms/signals';
import { add, carOutline, enterOutline, exitOutline, personAddOutline, qrCodeOutline } from 'ionicons/icons';
import { FormFrame } from '../../components/forms/form-frame';
import { mustBeFilled } from '../../components/forms/must';
import type { Option } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { QrCodeComponent } from '../../components/ui/qr-code';
import { UnitPicker } from '../../components/units/unit-picker';
import { CondoContact } from '../../models/contact';
import { GateOccurrence } from '../../models/occurrence';
import { sameId, withChanges } from '../../models/read';
import { toResidence, type Unit } from '../../models/residence';
import { User } from '../../models/user';
import { CondoVehicle } from '../../models/vehicle';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { ContactDetails } from './contact-details';
import { typeOptions } from './contact-types';
import { Contacts } from './contacts';
import { GateActions, type Visit } from './gate-actions';

const TYPES = ['RESIDENT', 'VISITOR', 'DELIVERYMAN', 'PROVIDER', 'SUPPLIER', 'OTHER'];

/**
 * One visitor at the gate. The page holds a `Visit` in its form; the buttons record it as an entry or exit, or issue a
 * device that opens the gate: a QR code or the vehicle's plate.
 */
@Component({
  selector: 'gate-new-access-page',
  templateUrl: './create-access.page.html',
  styles: `
    .ion-invalid item-row {
      border-radius: var(--radius-l);
      box-shadow: inset 0 0 0 2px var(--ion-color-danger);
    }
  `,
  imports: [formPage, ContactDetails, QrCodeComponent],
})
export class GateNewAccessPage {
  readonly contact = input<CondoContact>();
  /** The liberation that the visitor comes on: it names the unit and who authorises. */
  readonly occurrence = input<GateOccurrence>();
  readonly VIEW_CALLBACK = input<() => unknown>();
  /** Called with each visitor whose own record was changed here, so that the opener can load it again. */
  readonly visitorChanged = input<(visitor: CondoContact) => unknown>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  private readonly actions = inject(Actions);
  private readonly injector = inject(Injector);
  private readonly contacts = new Contacts();
  private readonly units = new UnitPicker();
  private readonly gateActions = new GateActions();
  private readonly frame = viewChild.required(FormFrame);
  private readonly qrCode = viewChild('qrCode', { read: ElementRef<HTMLElement> });

  protected readonly icons = { add, carOutline, enterOutline, exitOutline, personAddOutline, qrCodeOutline };
  protected readonly accessForm = form(
    linkedSignal(() => this.initialVisit()),
    path => {
      mustBeFilled(path.visitor, '* Selecione um visitante');
      mustBeFilled(path.visitType, '* Tipo é obrigatório');
      mustBeFilled(path.approvedBy, '* Liberado por é obrigatório');
    },
  );
  protected readonly visit = computed(() => this.accessForm().value());
  /** Vehicles that were created here, but may not be linked to the visitor. */
  private unlinkedVehicles: readonly CondoVehicle[] = [];
  /** The text of the QR code that was issued for the chosen visitor. */
  protected readonly qrData = signal('');

  protected readonly contactTypes = computed(() =>
    typeOptions(TYPES, this.here.label('resident', { capital: true })),
  );
  private readonly approvedByList = linkedSignal(() => [this.initialApprover()]);
  protected readonly approverOptions = computed(() =>
    this.approvedByList().map((value): Option<User | null> => ({ value, text: value.fullName })),
  );
  protected readonly vehicleOptions = computed((): Option<CondoVehicle | null>[] => {
    const vehicles = this.visit().visitor?.condoVehicles ?? [];
    return [
      { value: null, text: 'Nenhum' },
      ...vehicles.map(value => ({
        value,
        text: `${value.plate || value.chassis} - ${value.brandLabel} ${value.model}`,
      })),
    ];
  });

  protected async selectVisitor() {
    // Contacts can also be edited in the picker, which may then be closed without a choice.
    const edited = (contact: CondoContact) => {
      if (this.isChosen(contact)) this.setVisitor(contact);
      this.visitorChanged()?.(contact);
    };
    const picked = await this.pages.openModal('CondoContactsPickerPage', { edited });
    if (!picked) return;
    this.setVisitor(picked);
    if (picked.type) this.updateVisit({ visitType: picked.type });
  }

  protected editVisitor(contact: CondoContact) {
    return this.pages.push('NewCondoContactPage', {
      contact,
      unlinkedVehicles: this.unlinkedVehicles,
      VIEW_CALLBACK: saved => {
        this.unlinkedVehicles = [];
        this.setVisitor(saved);
        this.visitorChanged()?.(saved);
      },
    });
  }

  /** Creates a vehicle, and then links it to the visitor. */
  protected async createVehicle(visitor: CondoContact) {
    const vehicle = await this.pages.openModal('CreateVehiclePage', { isVisitorVehicle: true });
    if (!vehicle) return;
    const changes = { condoVehicles: [...visitor.condoVehicles, vehicle] };
    // The vehicle is stored by now: it can be chosen for this access even if the link fails.
    this.setVisitor(withChanges(visitor, changes));
    const linked = await this.actions.run({
      loading: true,
      ignoreServiceMessage: true,
      send: step => this.contacts.save(step, visitor, changes),
      failure: {
        title: 'Ops...',
        message:
          'Não foi possível vincular o veículo ao visitante. Ele pode ser usado neste acesso; para guardá-lo, edite e salve o visitante.',
      },
    });
    if (linked) this.visitorChanged()?.(linked.result);
    else this.unlinkedVehicles = [...this.unlinkedVehicles, vehicle];
  }

  /** With the people of the unit, also for janitors: one of them has authorised the visit. */
  protected readonly pickUnit = () => this.units.one({ canGetResidencesWithoutCondoUser: false });

  /** With a unit, one of its users must authorise. Without one the gate does, and `source` is the gate too. */
  protected unitPicked(unit: Unit | null) {
    if (unit) {
      this.approvedByList.set(toResidence(unit).users);
      this.updateVisit({ approvedBy: null });
    } else {
      this.approvedByList.set([]);
      this.updateVisit({ approvedBy: this.here.user(), source: 'GATE' });
    }
  }

  protected async registerAccess(isEntry: boolean) {
    if (!(await this.frame().submit())) return;
    if (await this.gateActions.registerAccess(this.visit(), isEntry)) await this.finish();
  }

  protected async generatePlate() {
    if (!(await this.frame().submit())) return;
    if (await this.gateActions.generateDevice('VEHICLE_PLATE', this.visit())) await this.finish();
  }

  protected async generateQRCode() {
    if (!(await this.frame().submit())) return;
    const serial = await this.gateActions.generateDevice('QR', this.visit());
    if (!serial) return;
    this.qrData.set(serial);
    const scrollToCode = () =>
      this.qrCode()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'center' });
    afterNextRender(scrollToCode, { injector: this.injector });
  }

  private initialVisit(): Visit {
    const visitor = this.contact() ?? null;
    const liberation = this.occurrence();
    return {
      visitor,
      vehicle: null,
      visitType: visitor?.type ?? '',
      obs: '',
      residence: liberation?.residence ?? null,
      approvedBy: this.initialApprover(),
      source: liberation ? 'OCCURRENCE' : 'GATE',
    };
  }

  private initialApprover(): User {
    // Untracked: the user is a new object after each fetch, which would reset the form.
    return this.occurrence()?.createdBy ?? untracked(this.here.user);
  }

  private isChosen(visitor: CondoContact | null) {
    return sameId(visitor, this.visit().visitor);
  }

  /** Chooses a visitor, or shows the chosen one as just saved. Another visitor's vehicle and QR code are dropped. */
  private setVisitor(visitor: CondoContact) {
    if (!this.isChosen(visitor)) this.qrData.set('');
    const vehicle = visitor.condoVehicles.find(own => sameId(own, this.visit().vehicle)) ?? null;
    this.updateVisit({ visitor, vehicle });
  }

  private updateVisit(changes: Partial<Visit>) {
    this.accessForm().value.update(visit => ({ ...visit, ...changes }));
  }

  private finish() {
    this.VIEW_CALLBACK()?.();
    return this.page.close();
  }
}
