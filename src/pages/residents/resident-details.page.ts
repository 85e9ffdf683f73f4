import { Component, computed, inject, input, linkedSignal, OnInit } from '@angular/core';
import { form } from '@angular/forms/signals';
import { homeOutline, trashOutline } from 'ionicons/icons';
import { SelectField } from '../../components/forms/select-field';
import { Loaded } from '../../components/lists/loaded';
import { recordPage } from '../../components/page-imports';
import { PictureButton } from '../../components/people/picture-button';
import { UnitPicker } from '../../components/units/unit-picker';
import { ApiError } from '../../models/api-error';
import { idOf, sameId, withChanges } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { UserService } from '../../services/user.service';
import { Acceptance } from './acceptance';
import { Members } from './members';
import { ResidentData } from './resident-data';
import { ResidentRoles } from './resident-roles';
import { ResidentUnits } from './resident-units';
import { isResidenceRole, unitRoleLabels, unitRoleOptions } from './unit-roles';

const failure = ({ message }: ApiError) => ({ toast: message || 'Falha de comunicação' });

/** A user of the condominium, or somebody who asks to join it, as the condominium's staff see them. */
@Component({
  selector: 'condo-resident-detail-page',
  templateUrl: './resident-details.page.html',
  imports: [recordPage, PictureButton, ResidentData, ResidentRoles, ResidentUnits, SelectField],
})
export class CondoResidentDetailsPage implements OnInit {
  /** A user from a list, or only the identifier: then the user is loaded. */
  readonly resident = input.required<User | string>();

  readonly page = thisPage();
  private readonly condos = inject(CondoService);
  private readonly users = inject(UserService);
  private readonly here = inject(Here);
  private readonly members = new Members();
  private readonly acceptance = new Acceptance();
  private readonly unitPicker = new UnitPicker();
  protected readonly actions = inject(Actions);

  /** The requester as shown before the approval on this page. */
  private accepted?: User;
  protected readonly details = new Loaded<User>({
    load: () => this.getUserDetails(),
    arrived: user => this.refreshSession(user),
    failed: error => this.accepted && this.actions.explain(error, failure),
  });
  protected readonly residenceRequester = computed(() => {
    const user = this.details.value();
    const request = user?.isRequester() ? user.residenceRequester : null;
    return sameId(request?.condo, this.here.condo()) ? request : null;
  });
  // A reload that brings the same request keeps what was chosen instead.
  private readonly requestedUnit = computed(() => this.residenceRequester()?.residence, { equal: sameId });
  private readonly requestedRole = computed(() => this.residenceRequester()?.role ?? '');
  protected readonly selectedResidenceRequester = linkedSignal(this.requestedUnit);
  protected readonly selectedRoleRequester = form(linkedSignal(this.requestedRole));
  protected readonly roleOptions = computed(() => unitRoleOptions(this.here.condo(), 'list'));
  protected readonly icons = { homeOutline, trashOutline };

  ngOnInit() {
    const resident = this.resident();
    if (typeof resident !== 'string') this.details.set(this.here.asMember(resident));
  }

  protected async changeResidenceRequester() {
    const chosen = await this.unitPicker.one();
    if (chosen) this.selectedResidenceRequester.set(chosen);
  }

  protected async removeResidentFromCondo(user: User) {
    const who = `${this.here.label('resident')} ${user.fullName}`;
    const condo = this.here.label('condo');
    const removed = await this.actions.run({
      confirm: {
        destructive: true,
        title: 'Confirmação',
        message: user.isRequester()
          ? `Você realmente deseja recusar o ${who} a entrar neste(a) ${condo}?`
          : `Você realmente deseja remover o ${who} deste(a) ${condo}?`,
      },
      loading: 'Removendo...',
      timeoutMs: 30_000,
      send: () => this.condos.removeUserFromCondo(this.here.condoId, user._id),
      failure,
    });
    if (!removed) return;
    if (sameId(user, this.here.user())) this.users.refreshUser().catch(() => undefined);
    await this.page.close();
  }

  protected async confirmAddResident(user: User) {
    const condo = this.here.condo();
    const unit = this.selectedResidenceRequester();
    const role = this.selectedRoleRequester().value();
    const requestedUnit = unit && isResidenceRole(role) ? { unit, role } : undefined;
    const unitLabel = condo.label('residence');
    let unitQuestion = '';
    if (requestedUnit) {
      const roleLabel = unitRoleLabels(condo, 'confirmation')[requestedUnit.role];
      const unitName = `${unitLabel} ${requestedUnit.unit.identification ?? ''}`.trimEnd();
      unitQuestion = ` e "${roleLabel}" da(o) ${unitName}`;
    }
    const accepted = await this.actions.run({
      confirm: {
        title: 'Confirmação',
        message: `Deseja realmente aceitar ${user.fullName} como usuário deste(a) ${condo.label('condo')}${unitQuestion}?`,
      },
      loading: 'Processando...',
      ignoreServiceMessage: true,
      send: () => this.acceptance.send(user, requestedUnit),
      failure: `Não foi possível aceitar o usuário e adicioná-lo em um(a) ${unitLabel}. Tente novamente!`,
    });
    if (!accepted) return;
    this.accepted = user;
    await this.details.load();
  }

  /**
   * The whole app depends on the signed-in user's roles. A change of them may have been stored late, also by naming another
   * owner: a condominium has one.
   */
  private refreshSession(user: User) {
    const me = this.here.user();
    const isOutdated = sameId(user, me)
      ? user.role.join() !== me.role.join()
      : user.role.includes('OWNER') && me.role.includes('OWNER');
    if (isOutdated) this.users.refreshUser().catch(() => undefined);
  }

  /** After an approval the e-mail stays as shown: it may have been revealed, and the service would send it masked again. */
  private async getUserDetails(): Promise<User> {
    const fetched = this.acceptance.shown(await this.members.get(idOf(this.resident())));
    return this.accepted ? withChanges<User>(fetched, { email: this.accepted.email }) : fetched;
  }
}
