import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { cloudOfflineOutline, searchOutline } from 'ionicons/icons';
import { latest } from '../../components/lists/latest';
import { StateRow } from '../../components/lists/state-row';
import { pageFrame } from '../../components/page-frame';
import { searchBar } from '../../components/widgets/search-bar';
import { ApiError } from '../../models/api-error';
import { Condo } from '../../models/condo';
import { changed, sameId } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Entrance } from '../../navigation/entrance';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { limited } from '../../services/http/limit';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';
import { getRegexSearchString } from '../../text/accents';

const TYPING_PAUSE = 800;
const SHORTEST_SEARCH = 2;

/** Sign-up, step two: finds a condominium and asks to join it. Members come here too, for a further one. */
@Component({
  selector: 'signup-step-one-two',
  templateUrl: './sign-up-step-two.page.html',
  styleUrl: './sign-up-step-two.page.css',
  imports: [pageFrame, IonRadio, IonRadioGroup, searchBar, IonSpinner, StateRow],
})
export class SignUpStepTwoPage {
  readonly user = input(new User());

  readonly page = thisPage();
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly condoService = inject(CondoService);
  private readonly entrance = inject(Entrance);
  private readonly actions = inject(Actions);

  protected readonly searchText = signal('');
  protected readonly condos = signal<readonly Condo[]>([]);
  protected readonly STATUS = signal<'SEARCHING' | 'SUCCESS' | 'ERROR' | undefined>(undefined);
  protected readonly selectedCondo = signal<Condo | undefined>(undefined);
  protected readonly foundNothing = computed(() => this.STATUS() === 'SUCCESS' && !this.condos().length);
  protected readonly icons = { cloudOfflineOutline, searchOutline };
  private readonly searches = latest({ limit: 60_000 });
  private typing?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.typing));
  }

  /** What was on its way for an older text is dropped. */
  protected search(text: string) {
    clearTimeout(this.typing);
    this.searches.stop();
    this.searchText.set(text);
    this.condos.set([]);
    const searches = text.trim().length >= SHORTEST_SEARCH;
    this.STATUS.set(searches ? 'SEARCHING' : undefined);
    if (searches) this.typing = setTimeout(() => void this.find(text), TYPING_PAUSE);
  }

  protected doRefresh() {
    this.STATUS.set('SEARCHING');
    void this.find(this.searchText());
  }

  protected select(id: string) {
    this.selectedCondo.set(this.condos().find(({ _id }) => _id === id));
  }

  protected async onSubmit() {
    const condo = this.selectedCondo();
    if (!condo) return;
    const member = this.session.user();
    const joined = await this.actions.run({
      cover: 'Entrando...',
      send: async () => {
        await this.condoService.addCondoUser(condo._id, this.user()._id);
        return this.users.getMe();
      },
      failure: { title: 'Ops...' },
    });
    const hasSignedOut = !!member && !this.session.user();
    if (joined && !hasSignedOut) await this.redirect(joined.result, condo);
  }

  private async find(text: string) {
    const query = {
      $populate: [{ path: 'pictures', select: 'url thumbnail type format name videoThumbnail' }],
      name: { $regex: getRegexSearchString(text.trim()), $options: 'i' },
    };
    try {
      const reply = await this.searches.run(() => this.condoService.get(query));
      if (!reply) return;
      this.condos.set(reply.value.items);
      this.STATUS.set('SUCCESS');
    } catch (error) {
      if (!(error instanceof ApiError)) throw error;
      this.STATUS.set('ERROR');
    }
  }

  /** Who was let in at once looks at the new condominium; who has to wait looks at what he had, if anything. */
  private async redirect(refreshed: User, asked: Condo) {
    const condo = refreshed.getAllCondos().find(own => sameId(own, asked)) ?? asked;
    const isWaiting = refreshed.isRequesterOnCondo(condo);
    const user = isWaiting ? refreshed : changed<User>(refreshed, { defaultCondo: condo });
    this.session.setUser(user);
    this.finishSignUp(user);
    if (condo.needAccessRequest() && user.hasApprovedCondo()) await this.page.close();
    else await this.entrance.enter(user, { condo });
  }

  /** Nobody waits for these two; the next log-in works without them. */
  private finishSignUp({ _id }: User) {
    const untilDone = (send: () => Promise<unknown>) =>
      void limited(send, { retries: 3, signal: AbortSignal.timeout(10_000) }).catch(() => undefined);
    const condo = this.session.condo();
    untilDone(() => this.users.updateUser(_id, { signupStep: 0 }));
    if (condo) untilDone(() => this.users.changeUserDefaultCondo(_id, condo._id));
  }
}
