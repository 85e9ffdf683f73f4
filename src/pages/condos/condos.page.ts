/*
 * Lists the user's condominiums and lets them choose the current one, look at its details or join
 * another. The list is read from the user's own record whenever the page is entered. The mark
 * follows the tapped condominium while the change runs, and otherwise the one in `Here`.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { business, checkmark } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { listPage } from '../../components/page-imports';
import type { Condo } from '../../models/condo';
import { DefaultCondoService } from '../../navigation/default-condo.service';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { UserService } from '../../services/user.service';
import { joinWithDash } from '../../util/words';

/** The condominiums where the user has a role or has asked for one. Selecting one opens it in the whole app. */
@Component({
  selector: 'condo-list-page',
  templateUrl: './condos.page.html',
  imports: [listPage],
})
export class CondoListPage {
  protected readonly here = inject(Here);
  private readonly users = inject(UserService);
  private readonly defaultCondo = inject(DefaultCondoService);
  private readonly pages = inject(PageNavigator);

  protected readonly condos = new PagedList<Condo>({
    size: Infinity,
    // The user's record holds the whole list, so there is a single page without a size limit.
    load: async () => (await this.users.getMe()).getAllCondos(),
  });
  protected readonly condoTitle = computed(() => {
    const title = this.here.label('condo', { plural: true, capital: true });
    // Only the standard label gets "Meus" before it. A custom label such as "Chácaras" is shown as
    // it is, since the possessive might not agree with its gender.
    return title === 'Condomínios' ? 'Meus Condomínios' : title;
  });
  /** The condominium that is being selected. It is marked at once, and no longer if the change fails. */
  private readonly pendingId = signal<string | undefined>(undefined);
  /**
   * Once the pending id is cleared, this falls back to the current condominium: the new one after
   * a success, the old one after a failure.
   */
  protected readonly selected = computed(() => this.pendingId() ?? this.here.condoId);
  protected readonly icons = { business, checkmark };
  protected readonly dashed = joinWithDash;

  ionViewWillEnter() {
    this.condos.enter();
  }

  protected async selectCondo(condo: Condo) {
    // Ignores further taps while a change is running, so two changes cannot overlap.
    if (this.pendingId()) return;
    this.pendingId.set(condo._id);
    await this.defaultCondo.changeDefaultCondo(condo);
    this.pendingId.set(undefined);
  }

  protected goToCondoDetails(condo: Condo) {
    // The details page takes its condominium from `Here` and not from a parameter, so the tapped
    // one is passed on through `in`.
    return this.pages.in(condo).push('CondoUserPage');
  }

  protected addCondo() {
    return this.pages.push('SignUpStepTwoPage', { user: this.here.user() });
  }
}
