import { Component, computed, DestroyRef, inject, input, linkedSignal, output } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { LabelKey } from '../../models/condo-settings';
import { sameId } from '../../models/read';
import { Role, User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoService } from '../../services/condo.service';
import { type Step, withTimeout } from '../../services/http/timeout';
import { UserService } from '../../services/user.service';
import { Members } from './members';

/** The roles to choose from, each with the key of its label in the condominium. */
const ROLES: readonly { readonly role: Role; readonly label: LabelKey }[] = [
  { role: 'OWNER', label: 'owner' },
  { role: 'GATEKEEPER', label: 'gatekeeper' },
  { role: 'USER', label: 'resident' },
  { role: 'ADMIN', label: 'admin' },
  { role: 'JANITOR', label: 'janitor' },
];

/** Shows and changes a user's roles in the condominium. A change is sent at once. */
@Component({
  selector: 'resident-roles',
  imports: [IonSelect, IonSelectOption],
  template: `
    <ion-select
      label="Perfil"
      labelPlacement="stacked"
      okText="Ok"
      cancelText="Fechar"
      [interfaceOptions]="{ header: 'Perfil' }"
      [multiple]="true"
      [value]="residentRoles()"
      (click)="onRoleClick()"
      (ionChange)="onRoleChange($event.detail.value)"
    >
      @for (option of options(); track option.role) {
        <ion-select-option [value]="option.role">{{ option.text }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: `
    :host {
      display: block;
      padding: 2px 16px;
      border-bottom: 1px solid var(--line);
    }
    ion-select {
      --highlight-height: 0;
    }
    ion-select::part(text) {
      white-space: normal;
    }
    /* Ionic scales the label down to 75 %. This makes it as large as the labels of the rows around it. */
    ion-select::part(label) {
      color: var(--quiet);
      font-size: calc(var(--text-s) / 0.75);
    }
  `,
})
export class ResidentRoles {
  readonly user = input.required<User>();
  /** The user as fetched after a change. */
  readonly rolesChange = output<User>();

  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly users = inject(UserService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly members = new Members();
  private readonly destroyRef = inject(DestroyRef);

  private readonly loadedRoles = computed<readonly Role[]>(() => this.user().role, {
    equal: (one, other) => one.join() === other.join(),
  });
  /** Those selected here, until the user is loaded again with other roles: a change may have been stored late. */
  protected readonly residentRoles = linkedSignal(this.loadedRoles);
  /** Those that were selected when the select was last opened. The user may have been loaded again since. */
  private residentCurrentRoles: readonly Role[] = [];
  protected readonly options = computed(() =>
    ROLES.map(({ role, label }) => ({
      role,
      text: this.here.label(label, { capital: true }),
    })),
  );

  protected onRoleClick() {
    this.residentCurrentRoles = this.residentRoles();
  }

  protected async onRoleChange(selected: readonly Role[]) {
    const previous = this.residentRoles();
    const resident = this.here.label('resident');
    if (!selected.length) {
      // A new array, so that the select takes its value again and shows the previous roles.
      this.residentRoles.set([...previous]);
      return this.askForRole();
    }
    this.residentRoles.set(selected);
    const saved = await this.actions.run({
      loading: 'Processando...',
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: step => this.changeUserRole(step, selected, this.residentCurrentRoles),
      failure: {
        title: 'Erro!',
        message: `Não foi possível alterar o perfil do ${resident}, tente novamente por favor.`,
      },
    });
    // The user may have been loaded with other roles meanwhile.
    if (!saved) return this.residentRoles.update(now => (now === selected ? previous : now));
    const { hasRoles, affectsCurrentUser, updatedUser } = saved.result;
    if (!updatedUser) return;
    if (affectsCurrentUser) return this.pages.setRoot('DashboardPage');
    this.residentRoles.set(updatedUser.role);
    if (!this.destroyRef.destroyed) this.rolesChange.emit(updatedUser);
    if (!hasRoles) await this.askForRole();
  }

  private askForRole() {
    const message = `Selecione pelo menos uma opção de perfil para o ${this.here.label('resident')}.`;
    return this.dialogs.alert({ title: 'Atenção!', message });
  }

  /**
   * Sends the roles that the user has now, with those added and removed here. Then it fetches the user shown. If the change
   * alters the signed-in user's own roles, that one is fetched instead: the whole app depends on them.
   */
  private async changeUserRole(step: Step, selected: readonly Role[], previous: readonly Role[]) {
    const currentUser = this.here.user();
    const user = this.user();
    const maySetOwner = currentUser.isManager();
    const stored = await withTimeout(() => this.members.get(user._id));
    const kept = stored.role.filter(role => selected.includes(role) || !previous.includes(role));
    const added = selected.filter(role => !previous.includes(role));
    const roles = [...kept, ...added].filter(role => role !== 'OWNER' || maySetOwner);
    const flags = {
      setAsUser: roles.includes('USER'),
      setAsJanitor: roles.includes('JANITOR'),
      setAsGatekeeper: roles.includes('GATEKEEPER'),
      setAsAdmin: roles.includes('ADMIN'),
      setAsOwner: roles.includes('OWNER'),
    };
    // Somebody else may just have taken the role that is left here.
    const hasRoles = Object.values(flags).includes(true);
    if (!hasRoles) return { hasRoles, affectsCurrentUser: false, updatedUser: stored };
    await step(() => withTimeout(() => this.condos.changeUserRoles(this.here.condoId, user._id, flags)));
    // A condominium has one owner: naming another one takes the role from the current owner.
    const affectsCurrentUser = sameId(user, currentUser) || (flags.setAsOwner && currentUser.isOwner());
    // The roles are saved by now, so a failed fetch is no failure of the change.
    const updatedUser = await step(() =>
      withTimeout<User | null>(
        () => (affectsCurrentUser ? this.users.refreshUser() : this.members.get(user._id)),
        { timeoutMs: 30_000 },
      ).catch(() => null),
    );
    return { hasRoles, affectsCurrentUser, updatedUser };
  }
}
