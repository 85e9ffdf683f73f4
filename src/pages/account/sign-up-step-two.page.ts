/*
 * Searches condominiums by name, lets the user pick one and asks the service to add the user to
 * it. The selection is kept apart from the results, so it survives a new search. After joining,
 * the user is fetched again, and that copy shows whether the user was admitted or has to wait.
 * From this follow the session's current condominium and whether the page closes or the app is
 * opened.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import { businessOutline, searchOutline } from 'ionicons/icons';
import { PagedList } from '../../components/lists/paged-list';
import { plainPage } from '../../components/page-imports';
import { Condo } from '../../models/condo';
import { sameId, withChanges } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { SessionFlow } from '../../navigation/session-flow';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { withTimeout } from '../../services/http/timeout';
import { filesAt, matching } from '../../services/queries';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';
import { getRegexSearchString } from '../../util/accents';

const MIN_SEARCH_LENGTH = 2;

/** Sign-up, step two: finds a condominium and asks to join it. Members also come here, to join another one. */
@Component({
  selector: 'signup-step-one-two',
  templateUrl: './sign-up-step-two.page.html',
  styles: 'img { display: block; width: 100%; height: 160px; object-fit: cover; }',
  imports: [plainPage, NgTemplateOutlet],
})
export class SignUpStepTwoPage {
  readonly user = input(new User());

  readonly page = thisPage();
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly condoService = inject(CondoService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly actions = inject(Actions);

  protected readonly searchText = signal('');
  /**
   * Spaces at the ends don't count: " a " has length 1 and starts no search, "ab" does.
   */
  protected readonly isSearching = computed(() => this.searchText().trim().length >= MIN_SEARCH_LENGTH);
  /**
   * `find` takes no page number and returns its whole reply, so the list is treated as a single
   * page without a size limit.
   */
  protected readonly condos = new PagedList<Condo>({
    size: Infinity,
    timeoutMs: Infinity,
    load: () => this.find(),
  });
  protected readonly selectedCondo = signal<Condo | undefined>(undefined);
  /** The selected condominium, if a later search hasn't found it: the user sees what "Finalizar" joins. */
  protected readonly selectedBefore = computed(() => {
    const selected = this.selectedCondo();
    // Compares ids, because a repeated search brings new objects for the same condominium. With
    // nothing selected, both branches give `undefined`.
    return this.condos.items().some(condo => sameId(condo, selected)) ? undefined : selected;
  });
  protected readonly icons = { businessOutline, searchOutline };

  protected search() {
    // Also drops the reply to an earlier text.
    this.condos.clear();
    // A text that has become too short stops here with an empty list, since the clearing has
    // already happened.
    if (this.isSearching()) void this.condos.load();
  }

  /**
   * Gives two lines, street and town. Missing parts are dropped before joining, so a city without
   * a state has no stray comma, and a line without any part is an empty string.
   */
  protected addressOf({ address, number, city, state }: Condo) {
    return [
      [address, number],
      [city, state],
    ].map(line => line.filter(Boolean).join(', '));
  }

  protected async onSubmit() {
    // Held in a constant, so that another selection during the request doesn't change which
    // condominium is opened afterwards.
    const condo = this.selectedCondo();
    if (!condo) return;
    const joined = await this.actions.run({
      loading: 'Entrando...',
      send: async step => {
        // The user must be fetched after this request, as only then can the copy reflect the new
        // membership or the pending request.
        await this.condoService.addCondoUser(condo._id, this.user()._id);
        return step(() => this.users.getMe());
      },
      failure: { title: 'Ops...' },
    });
    if (joined) await this.redirect(joined.result, condo);
  }

  private async find() {
    const { items } = await this.condoService.get({
      $populate: [filesAt('pictures')],
      name: matching(getRegexSearchString(this.searchText().trim())),
    });
    return items;
  }

  /** A condominium that admits the user at once becomes the current one. While the user has to wait, the current one stays. */
  private async redirect(refreshed: User, selected: Condo) {
    // The user's own entry is preferred to the search result. The latter serves only if the
    // fetched user doesn't list the condominium.
    const condo = refreshed.getAllCondos().find(own => sameId(own, selected)) ?? selected;
    const isWaiting = refreshed.isRequesterOnCondo(condo);
    const user = isWaiting ? refreshed : withChanges<User>(refreshed, { defaultCondo: condo });
    // The session is set before the page closes or the app opens, so both find the new state.
    this.session.setUser(user, isWaiting ? this.session.condo() : condo);
    this.finishSignUp(user);
    // A member who asked for access to another condominium goes back to where they came from.
    // Everyone else goes through `openApp`.
    if (condo.needAccessRequest() && user.hasApprovedCondo()) await this.page.close();
    else await this.sessionFlow.openApp(user, { condo });
  }

  /** Runs in the background, and a failure is ignored: the next log-in works without it. */
  private finishSignUp({ _id, defaultCondo }: User) {
    // The signal is created once for each request and outside `send`, so a retry doesn't restart
    // its ten seconds.
    const sendInBackground = (send: () => Promise<unknown>) =>
      void withTimeout(send, { retries: 3, signal: AbortSignal.timeout(10_000) }).catch(() => undefined);
    sendInBackground(() => this.users.updateUser(_id, { signupStep: 0 }));
    // For an admitted user this is the condominium just joined, for a waiting one the earlier
    // default. Without either, nothing is sent.
    if (defaultCondo) sendInBackground(() => this.users.changeUserDefaultCondo(_id, defaultCondo._id));
  }
}
