import { Component, inject } from '@angular/core';
import { add, swapHorizontal } from 'ionicons/icons';
import { recordPage } from '../../components/page-imports';
import { idOf, sameId } from '../../models/read';
import type { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionFlow } from '../../navigation/session-flow';
import { CondoService } from '../../services/condo.service';
import { withTimeout } from '../../services/http/timeout';
import { UserService } from '../../services/user.service';
import { loadedStaff, Staff, STAFF_ROLES, StaffRole } from './staff';
import { assignmentTexts, removalTexts, ROLES_TO_HIDE, StaffChangeTexts } from './staff-change-texts';
import { StaffSection } from './staff-section';

/** Shows and changes the condominium's owner, administrators, gatekeepers and janitors. */
@Component({
  selector: 'condo-admins-page',
  templateUrl: './staff.page.html',
  imports: [recordPage, StaffSection],
})
export class CondoAdminsPage {
  protected readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly staff = loadedStaff();
  protected readonly STAFF_ROLES = STAFF_ROLES;
  protected readonly icons = { add, swapHorizontal };
  private readonly requests = {
    owner: { assign: this.condos.changeCondoOwner, remove: undefined },
    admin: { assign: this.condos.addAdminToCondo, remove: this.condos.removeAdminFromCondo },
    gatekeeper: { assign: this.condos.addGatekeeperToCondo, remove: this.condos.removeGatekeeperFromCondo },
    janitor: { assign: this.condos.addJanitorToCondo, remove: this.condos.removeJanitorFromCondo },
  };

  protected async assign(role: StaffRole, staff: Staff) {
    const usersToHide = ROLES_TO_HIDE[role].flatMap(hidden => staff[hidden].map(idOf));
    const person = await this.pages.openModal('ModalResidentPicker', { usersToHide });
    if (!person) return;
    const texts = assignmentTexts(this.here.condo(), role, person.fullName);
    await this.change(texts, () => this.requests[role].assign(this.here.condoId, person._id));
  }

  protected async remove(role: StaffRole, person: User) {
    const { remove } = this.requests[role];
    if (!remove) return;
    const isSelf = sameId(person, this.here.user());
    const texts = removalTexts(this.here.condo(), role, person.fullName, isSelf);
    await this.change(texts, () => remove(this.here.condoId, person._id));
  }

  private async change(
    { confirm, loading, failure, ownRoleChanged }: StaffChangeTexts,
    send: () => Promise<unknown>,
  ) {
    const done = await this.actions.run({
      confirm,
      loading,
      timeoutMs: 30_000,
      send: async step => {
        await withTimeout(send);
        // The change is saved by now, so a failed fetch of the user is no failure of the change.
        return ownRoleChanged
          ? step(() => withTimeout(() => this.users.refreshUser()).catch(() => undefined))
          : undefined;
      },
      failure: { toast: failure, duration: 3000 },
    });
    if (!done) return;
    if (!ownRoleChanged) return this.staff.load();
    const user = done.result;
    if (user === undefined) return this.logInAgain(ownRoleChanged);
    // `SessionFlow` takes a user who has no role left in the condominium to another page.
    if (user?.isApprovedOnCondo(this.here.condoId)) await this.pages.setRoot('DashboardPage');
  }

  private async logInAgain(change: string) {
    await this.dialogs.alert({
      title: 'Falha de comunicação',
      message:
        `${change} com sucesso, porém não foi possível atualizar seus dados locais.\n` +
        'Por favor, entre novamente com seu usuário e senha.',
    });
    await this.sessionFlow.logOut();
  }
}
