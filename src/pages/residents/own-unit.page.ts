/*
 * Lets users look through their own units, add one, accept residents and switch panic events. The
 * list, the selection and the household live in OwnUnits, which this page provides, so the page
 * and its parts share one state that begins anew with each page. Changes to people go through the
 * shared runner of OwnUnits, and the panic setting through Actions. Either way the result is
 * written back to the list in OwnUnits, which also updates the session's user.
 */
import { Component, inject, input } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { add, ellipsisVertical, homeOutline } from 'ionicons/icons';
import { UnitHousehold } from '../../components/household/unit-household';
import { Loaded } from '../../components/lists/loaded';
import { plainPage } from '../../components/page-imports';
import { UnitPicker } from '../../components/units/unit-picker';
import { UnitRequests } from '../../components/units/unit-requests';
import type { Notification } from '../../models/notification';
import { idOf, nested } from '../../models/read';
import type { Residence } from '../../models/residence';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import type { PopoverMenuItem } from '../../navigation/popover-menu';
import { CondoService } from '../../services/condo.service';
import { PushNotificationService } from '../../services/push-notification.service';
import { ResidenceService } from '../../services/residence.service';
import { capitalizeFirstLetter } from '../../util/words';
import { OwnUnits } from './own-unit/own-units';
import { UnitOwner } from './own-unit/unit-owner';
import { UnitResidents } from './own-unit/unit-residents';
import { UnitWaiting } from './own-unit/unit-waiting';
import { UnitRoles } from './unit-roles';

/** The user's own units, one at a time: the unit's owner, residents and household. */
@Component({
  selector: 'residence-page',
  templateUrl: './own-unit.page.html',
  styleUrl: './own-unit.page.css',
  imports: [
    plainPage,
    IonSelect,
    IonSelectOption,
    UnitHousehold,
    UnitOwner,
    UnitRequests,
    UnitResidents,
    UnitWaiting,
  ],
  providers: [OwnUnits],
})
export class ResidencePage {
  readonly notifications = input<readonly Notification[]>([]);

  private readonly condos = inject(CondoService);
  private readonly residences = inject(ResidenceService);
  private readonly push = inject(PushNotificationService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly unitPicker = new UnitPicker();
  private readonly actions = inject(Actions);
  private readonly unitRoles = new UnitRoles();
  protected readonly units = inject(OwnUnits);
  /**
   * The runner that OwnUnits built, not a new one: its callbacks show and fetch changes in the
   * very list that this page displays.
   */
  private readonly changes = this.units.changes;

  /** Shown to a user who asked to join a unit: one of them has to approve the request. */
  protected readonly condoAdmins = new Loaded({ load: () => this.getCondoAdmins() });
  protected readonly icons = { add, ellipsisVertical, homeOutline };

  /**
   * The two loads don't wait for each other. The household isn't loaded here, because an effect in
   * OwnUnits does that as soon as a unit is selected that the user owns or lives in.
   */
  constructor() {
    void this.units.userResidences.load();
    void this.condoAdmins.load();
  }

  /**
   * Ionic calls this each time the page is about to appear, also on the way back from a page
   * pushed over it, while the constructor runs only once.
   */
  ionViewWillEnter() {
    void this.units.household.resume();
  }

  /**
   * Hands over the notifications that the page was opened with when the user leaves it. Without
   * any, no call is made.
   */
  ionViewWillLeave() {
    const ids = this.notifications().map(idOf);
    if (ids.length) this.push.readNotifications(ids);
  }

  protected async showResidencePickerModal() {
    const { user } = this.units;
    // Units already in the list are hidden from the picker, because OwnUnits.add appends a unit
    // without looking for a duplicate. The fallback covers a list that has no value yet.
    const residencesToHide = (this.units.userResidences.value() ?? []).map(idOf);
    const unit = await this.unitPicker.one({ residencesToHide, canCreateResidence: true });
    if (!unit) return;
    await this.changes.run({
      loading: 'Adicionando...',
      send: async () => {
        // A unit that the user has just created in the picker has the user as its owner already.
        if (unit.isOwner(user)) return;
        await this.unitRoles.assign(unit, user, 'RESIDENT_ONLY', { approve: false });
      },
      // The picked unit isn't put in the list as it is: add fetches it by its identifier, appends
      // it, stores it in the session's user and selects it. This is also needed for a unit just
      // created, for which nothing is sent above.
      fetch: () => this.units.add(unit),
      failure: `Não foi possível adicionar este ${this.changes.resident}, tente novamente.`,
      fetchFailure: `Não foi possível atualizar esta(e) ${this.changes.unit}, tente novamente.`,
    });
  }

  protected confirmAddResident(unit: Residence, person: User) {
    return this.changes.accept(unit, person, {
      timeoutMs: 30_000,
      send: () => this.unitRoles.assign(unit, person, 'RESIDENT_ONLY'),
      failure: `Não foi possível aprovar o ${this.changes.resident}, tente novamente.`,
    });
  }

  /**
   * The entries are built at each tap, so they concern the unit selected at that moment. A user
   * without units still gets the entry to add one, and nothing else.
   */
  protected openPopover(event: Event) {
    const unit = this.units.selectedResidence();
    return this.dialogs.showMenu(event, [
      { text: `Adicionar ${this.changes.unit}`, callback: () => this.showResidencePickerModal() },
      ...(unit ? this.unitOptions(unit) : []),
    ]);
  }

  private unitOptions(residence: Residence): PopoverMenuItem[] {
    const { params } = residence;
    // Undefined without a user, and empty for a blank name. Both are falsy, so detail below
    // doesn't become a sentence without a name at its end.
    const lastChangedBy = nested(User, params?.lastPanicEventUpdatedBy)?.fullName.trim();
    return [
      { text: 'Acessos de visitantes', callback: () => this.pages.push('AccessHistoryModal', { residence }) },
      {
        text: 'Acessos de moradores',
        shouldShow: !this.units.condo.isDisabled('residenceHardwareEventsHistory'),
        callback: () => this.pages.push('HardwareEventsHistoryModal', { residence }),
      },
      {
        text: `${params?.residentCanUsePanicEvent ? 'Desativar' : 'Ativar'} eventos de pânico`,
        detail: lastChangedBy && `Ultima alteração por: ${lastChangedBy}`,
        callback: () => this.updatePanicEvent(residence),
      },
    ];
  }

  private async updatePanicEvent(unit: Residence) {
    // The new setting is the opposite of the present one, and a unit without the setting counts as
    // off: undefined gives true, and with it the words "ativar" and "ativado".
    const residentCanUsePanicEvent = !unit.params?.residentCanUsePanicEvent;
    const [verb, participle] = residentCanUsePanicEvent ? ['ativar', 'ativado'] : ['desativar', 'desativado'];
    const updated = await this.actions.run({
      confirm: {
        title: 'Eventos de pânico',
        message: `${capitalizeFirstLetter(verb)} eventos de panico na(o) ${this.changes.nameOf(unit)}?`,
      },
      loading: 'Aguarde...',
      timeoutMs: 30_000,
      send: () => this.residences.updatePanicEvent(this.units.condo._id, unit._id, residentCanUsePanicEvent),
      successToast: { message: `Eventos de pânico ${participle} com sucesso!`, duration: 2500 },
      failure: { toast: `Não foi possível ${verb} eventos de pânico` },
    });
    // Without a truthy result the list keeps the former setting, so the menu doesn't show a change
    // that didn't go through.
    if (!updated) return;
    const lastPanicEventUpdatedBy = this.units.user;
    // Nothing is fetched again, so the setting and its last editor are filled in here. The
    // function receives the unit as it is in the list now, not as it was before the question was
    // asked, and the spread carries its other params over into the new object.
    this.units.change(unit._id, ({ params }) => ({
      params: { ...params, residentCanUsePanicEvent, lastPanicEventUpdatedBy },
    }));
  }

  private async getCondoAdmins() {
    const { _id } = this.units.condo;
    // One of the three roles in this condominium is enough for a person to be listed.
    const { items } = await this.condos.getUsers(_id, {
      $populate: ['picture'],
      $or: [{ condosOwner: _id }, { condosAdmin: _id }, { condosGatekeeper: _id }],
    });
    return items;
  }
}
