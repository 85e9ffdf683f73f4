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
import { mustHold } from '../../components/forms/must';
import type { Option } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { QrCodeComponent } from '../../components/ui/qr-code';
import { PickedUnit } from '../../components/units/picked-unit';
import { CondoContact } from '../../models/contact';
import { GateOccurrence } from '../../models/occurrence';
import { sameId } from '../../models/read';
import { toResidence, type Unit } from '../../models/residence';
import { User } from '../../models/user';
import { CondoVehicle } from '../../models/vehicle';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { ContactDetails } from './contact-details';
import { typeOptions } from './contact-types';
import { contactUpdate } from './contact-update';
import { Contacts } from './contacts';
import { GateActions, type Visit } from './gate-actions';

const TYPES = ['RESIDENT', 'VISITOR', 'DELIVERYMAN', 'PROVIDER', 'SUPPLIER', 'OTHER'];

/** One visitor at the gate: records the entry or the exit, or issues a QR code or a plate that opens the gate. */
@Component({
  selector: 'gate-new-access-page',
  templateUrl: './create-access.page.html',
  styles: `
    .ion-invalid item-row {
      border-radius: var(--radius-l);
      box-shadow: inset 0 0 0 2px var(--ion-color-danger);
    }
  `,
  imports: [formPage, ContactDetails, QrCodeComponent, PickedUnit],
})
export class GateNewAccessPage {
  readonly contact = input<CondoContact>();
  /** The liberation that the visitor comes on: it names the unit and who authorises. */
  readonly occurrence = input<GateOccurrence>();
  readonly VIEW_CALLBACK = input<() => unknown>();
  /** The visitor's own record has been changed here: the opener's copy is out of date. */
  readonly visitorChanged = input<() => unknown>();

  readonly page = thisPage();
  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  private readonly actions = inject(Actions);
  private readonly injector = inject(Injector);
  private readonly contacts = new Contacts();
  private readonly gate = new GateActions();
  private readonly frame = viewChild.required(FormFrame);
  private readonly code = viewChild('code', { read: ElementRef<HTMLElement> });

  protected readonly icons = { add, carOutline, enterOutline, exitOutline, personAddOutline, qrCodeOutline };
  protected readonly accessForm = form(
    linkedSignal((): Visit => ({
      visitor: this.contact() ?? null,
      vehicle: null,
      visitType: this.contact()?.type ?? '',
      obs: '',
      residence: this.occurrence()?.residence ?? null,
      approvedBy: this.occurrence()?.createdBy ?? untracked(this.here.user),
      source: this.occurrence() ? 'OCCURRENCE' : 'GATE',
    })),
    path => {
      mustHold(path.visitor, '* Selecione um visitante');
      mustHold(path.visitType, '* Tipo é obrigatório');
      mustHold(path.approvedBy, '* Liberado por é obrigatório');
    },
  );
  protected readonly visit = computed(() => this.accessForm().value());
  protected readonly qrData = signal('');

  protected readonly contactTypes = computed(() =>
    typeOptions(TYPES, this.here.label('resident', { capital: true })),
  );
  private readonly approvedByList = linkedSignal(() => [
    this.occurrence()?.createdBy ?? untracked(this.here.user),
  ]);
  protected readonly approvers = computed(() =>
    this.approvedByList().map((value): Option<User | null> => ({ value, text: value.fullName })),
  );
  private readonly visitor = computed(() => this.visit().visitor);
  protected readonly vehicles = computed((): Option<CondoVehicle | null>[] => [
    { value: null, text: 'Nenhum' },
    ...(this.visitor()?.condoVehicles ?? []).map(value => ({
      value,
      text: `${value.plate || value.chassis} - ${value.brandLabel} ${value.model}`,
    })),
  ]);

  protected async selectVisitor() {
    const edited = (contact: CondoContact) => {
      if (sameId(contact, this.visitor())) this.showVisitor(contact);
    };
    const picked = await this.pages.openModal('CondoContactsPickerPage', { edited });
    if (!picked) return;
    this.showVisitor(picked);
    if (picked.type) this.change({ visitType: picked.type });
  }

  protected editVisitor(contact: CondoContact) {
    return this.pages.push('NewCondoContactPage', {
      contact,
      VIEW_CALLBACK: saved => {
        this.showVisitor(saved);
        this.visitorChanged()?.();
      },
    });
  }

  protected async createVehicle(visitor: CondoContact) {
    const vehicle = await this.pages.openModal('CreateVehiclePage', { isVisitorVehicle: true });
    if (!vehicle) return;
    const changes = { condoVehicles: [...visitor.condoVehicles, vehicle] };
    // It exists by now, and can be chosen whatever becomes of the link.
    this.showVisitor(contactUpdate(visitor, changes).saved);
    const linked = await this.actions.run({
      loading: true,
      ignoreServiceMessage: true,
      send: () => this.contacts.save(visitor, changes),
      failure: {
        title: 'Ops...',
        message:
          'Não foi possível vincular o veículo ao visitante. Ele pode ser usado neste acesso; para guardá-lo, edite e salve o visitante.',
      },
    });
    if (linked) this.visitorChanged()?.();
  }

  /** Somebody of the unit must authorise. Without a unit the gate does, and no liberation counts any more. */
  protected followUnit(unit: Unit | null) {
    this.approvedByList.set(unit ? toResidence(unit).users : []);
    this.change(unit ? { approvedBy: null } : { approvedBy: this.here.user(), source: 'GATE' });
  }

  protected async registerAccess(isEntry: boolean) {
    if (!(await this.frame().submit())) return;
    if (await this.gate.registerAccess(this.visit(), isEntry)) await this.finish();
  }

  protected async generatePlate() {
    if (!(await this.frame().submit())) return;
    if (await this.gate.generateDevice('VEHICLE_PLATE', this.visit())) await this.finish();
  }

  protected async generateQRCode() {
    if (!(await this.frame().submit())) return;
    const serial = await this.gate.generateDevice('QR', this.visit());
    if (!serial) return;
    this.qrData.set(serial);
    const show = () => this.code()?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'center' });
    afterNextRender(show, { injector: this.injector });
  }

  /** The chosen vehicle and the code on show stay only as this visitor's. */
  private showVisitor(visitor: CondoContact) {
    if (!sameId(visitor, this.visitor())) this.qrData.set('');
    const vehicle = visitor.condoVehicles.find(own => sameId(own, this.visit().vehicle)) ?? null;
    this.change({ visitor, vehicle });
  }

  private change(changes: Partial<Visit>) {
    this.accessForm().value.update(visit => ({ ...visit, ...changes }));
  }

  private finish() {
    this.VIEW_CALLBACK()?.();
    return this.page.close();
  }
}
