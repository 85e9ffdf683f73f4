import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { arrowForward, refresh } from 'ionicons/icons';
import { PageFrame } from '../../components/frames/page-frame';
import { PagedList } from '../../components/lists/paged-list';
import { plainPage } from '../../components/page-imports';
import { Notification } from '../../models/notification';
import { idOf, labelOf, sameId } from '../../models/read';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoService } from '../../services/condo.service';
import { PushNotificationService } from '../../services/push-notification.service';
import { namedLike, pictureAt, unitAt } from '../../services/queries';
import { unitRoleLabels } from './unit-roles';

const PAGE_SIZE = 50;

/** The people of the condominium, and those who ask to join it. */
@Component({
  selector: 'condo-residents-page',
  templateUrl: './residents.page.html',
  styles: `
    /* During a search the results come first: the requests could fill the screen. */
    .after-results {
      order: 1;
    }
  `,
  imports: [plainPage, IonProgressBar],
})
export class CondoResidentsPage {
  readonly notifications = input<readonly Notification[]>([]);

  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly push = inject(PushNotificationService);
  private readonly pages = inject(PageNavigator);

  protected readonly searchTerm = signal('');
  /** The service sends all of them in one reply. */
  protected readonly condoRequesters = new PagedList<User>({
    size: Infinity,
    load: () => this.getCondoRequesters(),
  });
  protected readonly users = new PagedList<User, string>({
    size: PAGE_SIZE,
    filter: () => this.searchTerm(),
    load: ({ $page, $limit }, text) =>
      this.condos.getUsers(this.here.condoId, {
        $populate: [pictureAt(), 'residencesUser', 'residencesVoter'],
        condosRequester: { $ne: this.here.condoId },
        $sort: 'firstName lastName',
        $page,
        $limit,
        $and: text ? namedLike(text) : undefined,
      }),
  });
  /** People who don't manage the condominium can get here by a notification. */
  protected readonly mayChange = computed(() => this.here.user().isManager());
  protected readonly isRefreshing = computed(
    () => this.condoRequesters.status.isRefreshing() || this.users.status.isRefreshing(),
  );
  protected readonly icons = { arrowForward, refresh };
  private readonly ROLES_REQUESTER_LABEL = computed(() => unitRoleLabels(this.here.condo(), 'list'));
  private readonly frame = viewChild.required(PageFrame);
  /** The people who were waiting for approval when the user last left the page. */
  private knownRequesters: readonly User[] = [];

  ionViewWillEnter() {
    // Only the first page is loaded again, so a list of several pages is emptied, and starts again at its top.
    if (this.users.items().length > PAGE_SIZE) this.users.clear();
    this.condoRequesters.enter();
    this.checkNotificationsValidity();
    this.users.enter();
  }

  ionViewWillLeave() {
    this.knownRequesters = this.condoRequesters.items();
  }

  protected search(text: string) {
    this.searchTerm.set(text);
    void this.users.load();
    void this.frame().scrollToTop();
  }

  protected goToDetails(resident: User) {
    void this.pages.push('CondoResidentDetailsPage', { resident });
  }

  protected async inviteResident() {
    const added = await this.pages.openModal('CreateUserModal');
    // Shows the new user. The service searches by name only, not by e-mail.
    if (added) this.search(`${added.firstName} ${added.lastName}`);
    else await this.users.resume();
  }

  /** The unit and the role that somebody asks for, unless the unit belongs to another condominium. */
  protected requestDetails({ residenceRequester: request }: User) {
    if (!request || !sameId(request.condo, this.here.condoId)) return undefined;
    return [request.residence?.identification, labelOf(this.ROLES_REQUESTER_LABEL(), request.role)];
  }

  /** Marks notifications as read, except those about people who were still waiting when the page was last left. */
  private checkNotificationsValidity() {
    const waitingNames = new Set(this.knownRequesters.map(({ fullName }) => fullName.trim()));
    // Such a notification reads "Ana Lima está solicitando acesso...".
    const toRead = this.notifications().filter(
      ({ message }) => !waitingNames.has(message.split(' está')[0].trim()),
    );
    if (toRead.length) this.push.readNotifications(toRead.map(idOf));
  }

  private async getCondoRequesters() {
    const condo = this.here.condoId;
    const { items } = await this.condos.getUsers(condo, {
      $populate: [pictureAt(), { path: 'residenceRequester', populate: unitAt() }],
      $sort: 'firstName',
      // Both conditions together leave those whose request to join the condominium is still open.
      $and: [
        { $or: [{ 'residenceRequester.condo': condo }, { condosRequester: condo }] },
        { $or: [{ 'residenceRequester.condo': { $ne: condo } }, { condosRequester: condo }] },
      ],
    });
    return items;
  }
}
