import { computed, effect, inject, linkedSignal, Signal, signal, untracked } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
import { PagedList, PageQuery } from '../../components/lists/paged-list';
import { withoutSent } from '../../components/text/writing-box';
import { Comment } from '../../models/comment';
import { Notification } from '../../models/notification';
import { Occurrence } from '../../models/occurrence';
import { idOf, sameId, withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PushNotificationService } from '../../services/push-notification.service';
import { unitAt } from '../../services/queries';
import { randomString } from '../../util/random';
import { CommentDraft, OutgoingComment } from './comment-drafts';
import { CommentService } from './comment.service';

/** The page's inputs. */
interface Settings {
  readonly occurrence: Signal<Occurrence>;
  readonly enableCommentFiles: Signal<boolean>;
  readonly countChanged: Signal<((commentsTotal: number) => void) | undefined>;
}

const PAGE_SIZE = 10;
const FILE_FIELDS = 'url publicId format type thumbnail';

/**
 * The comments on an occurrence, oldest first. The user's own are sent and deleted here; those of others are added when a
 * push notification tells of them.
 */
export class CommentThread {
  private readonly here = inject(Here);
  private readonly service = inject(CommentService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly push = inject(PushNotificationService);

  private readonly total = linkedSignal(() => this.settings.occurrence().commentsTotal);
  /** The comment that is being sent. */
  private readonly outgoing = signal<Comment | undefined>(undefined);
  readonly sending = computed(() => !!this.outgoing());
  /** The identifiers of the comments that are being deleted. */
  private readonly removing = signal<readonly string[]>([]);
  private readonly newestPage = new LatestLoad();
  private hasLoaded = false;

  readonly list = new PagedList<Comment>({
    size: PAGE_SIZE,
    upwards: true,
    load: async page => {
      const comments = await this.getPage(page);
      this.hasLoaded = true;
      return comments;
    },
    failed: (_, missing) => {
      const message = this.failedLoadMessage(missing);
      if (message) void this.dialogs.toast(message, { duration: 2500, color: 'danger' });
    },
  });

  constructor(private readonly settings: Settings) {
    const tellsOfComment = (notification: Notification) =>
      notification.isNewCommentNotification() && sameId(notification.occurrence, this.settings.occurrence());
    const newestPush = computed(() => this.push.allNotifications().findLast(tellsOfComment)?._id);
    effect(() => {
      if (newestPush() && this.hasLoaded) untracked(() => void this.addNewest());
    });
  }

  /** What is being done with a comment, shown in place of its date. */
  stateOf(comment: Comment): string | undefined {
    if (comment === this.outgoing()) return 'Enviando...';
    return this.removing().includes(comment._id) ? 'Apagando...' : undefined;
  }

  /** Sends a draft, and shows it in the list meanwhile. If that fails, its text and files go back to the draft. */
  async send(draft: CommentDraft): Promise<void> {
    const comment = new Comment({
      _id: randomString(16),
      createdBy: this.here.user(),
      description: draft.text(),
      pictures: draft.files(),
    });
    draft.text.set('');
    draft.files.set([]);
    let request!: Promise<unknown>;
    const stored = this.storedOrTold(comment, () => (request = this.post(comment)));
    draft.outgoing = { comment, request, stored };
    const isStored = await this.showOutgoing(draft.outgoing);
    draft.outgoing = undefined;
    if (isStored) return;
    draft.failed = request;
    // The user may have begun another comment meanwhile: it follows the one that failed.
    draft.text.update(typed => [comment.description, typed].filter(Boolean).join('\n'));
    draft.files.update(added => [...comment.pictures, ...added]);
    // If the service stores it late, the user must not send it again.
    const takeOut = () => {
      draft.text.update(typed => withoutSent(typed, comment.description).trimStart());
      draft.files.update(files => files.filter(file => !comment.pictures.includes(file)));
      if (draft.failed === request) draft.failed = undefined;
    };
    request.then(takeOut, () => undefined);
  }

  /** Shows the comment that was being sent when the thread was last closed, if it still is, or once it is stored late. */
  async resume({ outgoing, failed }: CommentDraft): Promise<void> {
    if (failed) this.showIfStored(failed);
    if (outgoing && !this.sending()) await this.showOutgoing(outgoing);
  }

  async remove(comment: Comment): Promise<void> {
    const removed = await this.actions.run({
      confirm: {
        title: 'Apagar comentário',
        destructive: true,
        message: 'Deseja apagar o comentário?',
        yes: 'Apagar',
        no: 'Cancelar',
      },
      concurrent: true,
      send: () => {
        this.removing.update(ids => [...ids, comment._id]);
        return this.service.deleteComment(this.here.condoId, this.occurrenceId, comment._id);
      },
      failure: { toast: 'Não foi possível apagar seu comentário, verifique sua conexão...', duration: 3000 },
    });
    this.removing.update(ids => ids.filter(id => id !== comment._id));
    if (!removed) return;
    this.list.remove(comment);
    this.changeTotal(-1);
  }

  private get occurrenceId() {
    return this.settings.occurrence()._id;
  }

  private post({ description, pictures }: Comment): Promise<unknown> {
    const body = this.settings.enableCommentFiles()
      ? { description, pictures: pictures.map(file => file.createBackObject()) }
      : { description };
    return this.service.createComment(this.here.condoId, this.occurrenceId, body);
  }

  /** Gives the comment as the service has stored it, or nothing after a failure, which the user is told. */
  private async storedOrTold(comment: Comment, send: () => Promise<unknown>): Promise<Comment | undefined> {
    const sent = await this.actions.run({
      concurrent: true,
      send,
      failure: {
        toast: 'Não foi possível enviar seu comentário, verifique sua conexão...',
        duration: 4000,
      },
    });
    return sent && withChanges(comment, { _id: idOf(sent.result), createdAt: new Date().toISOString() });
  }

  /** Lists a comment while it is being sent, and then the stored one in its place. False if it could not be sent. */
  private async showOutgoing({ comment, request, stored }: OutgoingComment): Promise<boolean> {
    this.list.add(comment);
    this.outgoing.set(comment);
    const storedComment = await stored;
    this.list.remove(comment);
    this.outgoing.set(undefined);
    if (!storedComment) {
      this.showIfStored(request);
      return false;
    }
    this.list.add(storedComment);
    this.changeTotal(1);
    return true;
  }

  private showIfStored(failed: Promise<unknown>) {
    const show = () => {
      this.changeTotal(1);
      void this.addNewest();
    };
    failed.then(show, () => undefined);
  }

  /** Adds what others have just written at the end, without moving the comments that the user is reading. */
  private async addNewest() {
    const reply = await this.newestPage
      .run(() => this.getPage({ $page: 0, $limit: PAGE_SIZE }))
      .catch(() => undefined);
    if (!reply) return;
    const { items } = reply.value;
    const listedIds = new Set(this.list.items().map(idOf));
    const hasGap = items.every(({ _id }) => !listedIds.has(_id));
    // More than one page is new: only a reload shows all of it.
    if (hasGap) await this.list.load();
    else for (const comment of items) this.list.add(comment);
  }

  /** The service gives the newest first, the list shows the oldest first. */
  private async getPage(page: PageQuery) {
    const author = {
      path: 'createdBy',
      select: 'firstName lastName residencesUser residencesVoter picture',
      populate: [
        { path: 'picture', select: FILE_FIELDS },
        unitAt('residencesUser'),
        unitAt('residencesVoter'),
      ],
    };
    const files = { path: 'pictures', select: FILE_FIELDS };
    const { items, count } = await this.service.getCommentsFromOccurrence(
      this.here.condoId,
      this.occurrenceId,
      {
        $populate: this.settings.enableCommentFiles() ? [author, files] : [author],
        $sort: '-createdAt',
        ...page,
      },
    );
    return { items: items.reverse(), count };
  }

  /** None for a first load that leaves the list empty: the page shows that failure in the list's place. */
  private failedLoadMessage(missing: 'first' | 'next'): string | undefined {
    if (missing === 'next') return 'Erro';
    if (this.hasLoaded) return 'Não foi possível atualizar os comentários.';
    return this.list.items().length ? 'Erro ao sincronizar com o servidor' : undefined;
  }

  /** Also tells the opener, whose card shows the number of comments. */
  private changeTotal(change: 1 | -1) {
    this.total.update(total => Math.max(0, total + change));
    this.settings.countChanged()?.(this.total());
  }
}
