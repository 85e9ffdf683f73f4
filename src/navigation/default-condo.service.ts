import { inject, Injectable } from '@angular/core';
import { ApiError } from '../models/api-error';
import { idOf, sameId } from '../models/read';
import { type Step, withTimeout } from '../services/http/timeout';
import { PushNotificationService } from '../services/push-notification.service';
import { SessionService } from '../services/session.service';
import { UserService } from '../services/user.service';
import { Actions } from './actions';
import { Dialogs } from './dialogs';

/** Changes the session's condominium. Open pages stay open and keep the condominium they were opened in. */
@Injectable({ providedIn: 'root' })
export class DefaultCondoService {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly push = inject(PushNotificationService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  /**
   * Takes a condominium or its identifier, and resolves with whether it is the session's now. If it already was,
   * everything is fetched again.
   */
  async changeDefaultCondo(condo: unknown): Promise<boolean> {
    const done = await this.actions.run({
      loading: 'Alterando condomínio...',
      timeoutMs: 30_000,
      ignoreServiceMessage: true,
      send: step => this.change(step, idOf(condo)),
      failure: { title: 'Ops', message: 'Não foi possível alterar de condomínio, tente novamente.' },
    });
    return !!done?.result;
  }

  /**
   * Shows the condominium of a tapped notification, and resolves with whether it is on show now. If the user isn't a member of
   * it, an alert says so.
   */
  async showCondoOf({ condo }: { readonly condo?: unknown }): Promise<boolean> {
    const user = this.session.user();
    if (sameId(condo, user?.defaultCondo)) return true;
    if (user?.isApprovedOnCondo(condo)) return this.changeDefaultCondo(condo);
    await this.dialogs.alert({
      title: 'Ops...',
      message: 'Você não pertence ao condomínio desta notificação.',
    });
    return false;
  }

  /** Fetches the user again after a condominium has changed. The session's condominium stays the same. */
  async refresh(condo: string): Promise<void> {
    const user = this.session.user();
    if (sameId(user?.defaultCondo, condo) && user?.hasRoleOnCondo(condo))
      await this.changeDefaultCondo(condo);
    else await withTimeout(() => this.users.refreshUser()).catch(() => null);
  }

  private async change(step: Step, condo: string) {
    const user = this.session.user();
    if (!user?.isApprovedOnCondo(condo)) throw new ApiError('No member of this condominium', {});
    await withTimeout(() => this.users.changeUserDefaultCondo(user._id, condo));
    const [fresh, unread] = await step(() =>
      Promise.all([this.users.getMe(), this.push.loadUserNotifications()]),
    );
    // Ignore the reply if the user logged out meanwhile.
    if (!sameId(this.session.user(), fresh)) return false;
    this.session.setUser(fresh, fresh.findCondo(condo) ?? null);
    this.push.setUserNotifications(unread);
    return true;
  }
}
