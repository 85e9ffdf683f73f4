/*
 * Shows a condominium with its staff and lets the user leave it. The staff is held in a loaded
 * value that is refreshed on returning to the page. Leaving is refused to managers. Others confirm
 * first, are then removed on the server, and are logged out.
 */
import { Component, inject, signal } from '@angular/core';
import { business } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { SessionFlow } from '../../navigation/session-flow';
import { CondoService } from '../../services/condo.service';
import { formatCep } from '../../util/postal-code';
import { loadedStaff, STAFF_ROLES } from './staff';
import { StaffSection } from './staff-section';

/** A condominium as its members see it, and the way to leave it. */
@Component({
  selector: 'condo-user-page',
  templateUrl: './condo-details.page.html',
  imports: [plainPage, StaffSection],
  styles: `
    /* Smaller than the heading of the whole section above them. */
    :host staff-section ::ng-deep h2 {
      color: var(--quiet);
      font-size: var(--text-s);
    }
  `,
})
export class CondoUserPage {
  protected readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  protected readonly staff = loadedStaff();
  protected readonly isLeaving = signal(false);
  protected readonly STAFF_ROLES = STAFF_ROLES;
  protected readonly icons = { business };
  protected readonly formatCep = formatCep;
  private wasLeft = false;

  ionViewDidLeave() {
    // Ionic can keep a page alive beneath the ones opened over it, so the same instance may be
    // entered again. The flag tells such a return from the first entry.
    this.wasLeft = true;
  }

  ionViewWillEnter() {
    // Loads again because the staff may have changed meanwhile. For a user who is still a
    // requester nothing is loaded here.
    if (this.wasLeft && !this.here.user().isRequester()) void this.staff.load();
  }

  protected async askToRemoveUser() {
    const user = this.here.user();
    const condo = this.here.label('condo');
    // An owner is named by the owner label. A manager who is not an owner is called an admin.
    if (user.isManager()) {
      const role = this.here.label(user.isOwner() ? 'owner' : 'admin');
      return this.dialogs.toast(`Você não pode deixar este(a) ${condo} enquanto for ${role}.`);
    }
    await this.actions.run({
      confirm: {
        title: 'Gostaria realmente de sair?',
        subtitle: `Você perderá todos os seus acessos e registros referente a este(a) ${condo}.`,
        destructive: true,
      },
      timeoutMs: 100_000,
      // The user can leave this page while the request runs, and is logged out wherever they are by then.
      concurrent: true,
      send: async () => {
        // Set inside `send` rather than before `run`, so that it belongs to the request and not to
        // the question before it.
        this.isLeaving.set(true);
        // The order matters: if the removal fails, the log-out is skipped and the user keeps the
        // session.
        await this.condos.removeUserFromCondo(this.here.condoId, user._id);
        await this.sessionFlow.logOut();
      },
      successToast: `${this.here.label('condo', { capital: true })} deixado com sucesso!`,
      failure: () => {
        // Needed only on failure, since success ends in the log-out.
        this.isLeaving.set(false);
        return { toast: `Não foi possivel realizar a sua saída do(a) ${condo}!` };
      },
    });
  }
}
