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
import { loadedStaff, Post, POSTS, Staff } from './staff';
import { appointment, dismissal, EXCLUDED, StaffChange } from './staff-changes';
import { StaffSection } from './staff-section';

/** Names the owner, the administrators, the gatekeepers and the janitors. */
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
  protected readonly POSTS = POSTS;
  protected readonly icons = { add, swapHorizontal };
  private readonly requests = {
    owner: { give: this.condos.changeCondoOwner, take: undefined },
    admin: { give: this.condos.addAdminToCondo, take: this.condos.removeAdminFromCondo },
    gatekeeper: { give: this.condos.addGatekeeperToCondo, take: this.condos.removeGatekeeperFromCondo },
    janitor: { give: this.condos.addJanitorToCondo, take: this.condos.removeJanitorFromCondo },
  };

  protected async appoint(post: Post, staff: Staff) {
    const usersToHide = EXCLUDED[post].flatMap(held => staff[held].map(idOf));
    const person = await this.pages.openModal('ModalResidentPicker', { usersToHide });
    if (!person) return;
    const words = appointment(this.here.condo(), post, person.fullName);
    await this.change(words, () => this.requests[post].give(this.here.condoId, person._id));
  }

  protected async remove(post: Post, person: User) {
    const { take } = this.requests[post];
    const words = dismissal(this.here.condo(), post, person.fullName, sameId(person, this.here.user()));
    if (take) await this.change(words, () => take(this.here.condoId, person._id));
  }

  private async change({ confirm, loading, failure, ownChange }: StaffChange, write: () => Promise<unknown>) {
    const done = await this.actions.run({
      confirm,
      loading,
      timeoutMs: 30_000,
      send: async () => {
        await withTimeout(write);
        // The change is made, whatever becomes of the fetch.
        return ownChange ? withTimeout(() => this.users.refreshUser()).catch(() => undefined) : undefined;
      },
      failure: { toast: failure, duration: 3000 },
    });
    if (!done) return;
    if (!ownChange) await this.staff.load();
    else if (done.result === undefined) await this.logInAgain(ownChange);
    // Whoever has no place left here is led elsewhere as it is.
    else if (done.result?.isApprovedOnCondo(this.here.condoId)) await this.pages.setRoot('DashboardPage');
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
