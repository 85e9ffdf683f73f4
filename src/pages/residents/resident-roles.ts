import { Component, computed, DestroyRef, inject, input, OnInit, output, signal } from '@angular/core';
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
import { withTimeout } from '../../services/http/timeout';
import { UserService } from '../../services/user.service';
import { Members } from './members';

/** The roles that staff give and take, and the condominium's own words for them. */
const ROLES: readonly { readonly role: Role; readonly label: LabelKey }[] = [
  { role: 'OWNER', label: 'owner' },
  { role: 'GATEKEEPER', label: 'gatekeeper' },
  { role: 'USER', label: 'resident' },
  { role: 'ADMIN', label: 'admin' },
  { role: 'JANITOR', label: 'janitor' },
];

/** What somebody is in the condominium. A choice is sent at once. */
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
    /* Ionic draws it at three quarters: as large as the captions around it. */
    ion-select::part(label) {
      color: var(--quiet);
      font-size: calc(var(--text-s) / 0.75);
    }
  `,
})
export class ResidentRoles implements OnInit {
  readonly user = input.required<User>();
  /** The person as fetched after a change of roles. */
  readonly rolesChange = output<User>();

  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly users = inject(UserService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly members = new Members();
  private readonly page = inject(DestroyRef);

  protected readonly residentRoles = signal<readonly Role[]>([]);
  protected readonly options = computed(() =>
    ROLES.map(({ role, label }) => ({
      role,
      text: this.here.label(label, { capital: true }),
    })),
  );

  ngOnInit() {
    this.residentRoles.set(this.user().role);
  }

  protected async onRoleChange(selected: readonly Role[]) {
    const before = this.residentRoles();
    const resident = this.here.label('resident');
    if (!selected.length) {
      // A new list, or the box would keep what was chosen.
      this.residentRoles.set([...before]);
      const message = `Selecione pelo menos uma opção de perfil para o ${resident}.`;
      return this.dialogs.alert({ title: 'Atenção!', message });
    }
    this.residentRoles.set(selected);
    const changed = await this.actions.run({
      loading: 'Processando...',
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: () => this.changeUserRole(selected),
      failure: {
        title: 'Erro!',
        message: `Não foi possível alterar o perfil do ${resident}, tente novamente por favor.`,
      },
    });
    if (!changed) return this.residentRoles.set(before);
    const { changesViewer, fresh } = changed.result;
    if (!fresh) return;
    if (changesViewer) await this.pages.setRoot('DashboardPage');
    else if (!this.page.destroyed) this.rolesChange.emit(fresh);
  }

  /** Sends the roles, and fetches whoever has other rights now: the viewer, or else the person shown. */
  private async changeUserRole(selected: readonly Role[]) {
    const viewer = this.here.user();
    const user = this.user();
    const mayNameOwner = viewer.isManager();
    const roles = selected.filter(role => role !== 'OWNER' || mayNameOwner);
    const flags = {
      setAsUser: roles.includes('USER'),
      setAsJanitor: roles.includes('JANITOR'),
      setAsGatekeeper: roles.includes('GATEKEEPER'),
      setAsAdmin: roles.includes('ADMIN'),
      setAsOwner: roles.includes('OWNER'),
    };
    await withTimeout(() => this.condos.changeUserRoles(this.here.condoId, user._id, flags));
    const changesViewer = sameId(user, viewer) || (flags.setAsOwner && viewer.isOwner());
    // The roles have changed, whatever becomes of the fetch.
    const fresh = await withTimeout(() =>
      changesViewer ? this.users.refreshUser() : this.members.get(user._id),
    ).catch(() => null);
    return { changesViewer, fresh };
  }
}
