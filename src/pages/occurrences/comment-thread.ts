import { computed, effect, inject, linkedSignal, Signal, signal, untracked } from '@angular/core';
import { latest } from '../../components/lists/latest';
import { PagedList, PageQuery } from '../../components/lists/paged-list';
import { Comment } from '../../models/comment';
import { Occurrence } from '../../models/occurrence';
import { changed, idOf, sameId } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { withTimeout } from '../../services/http/timeout';
import { PushNotificationService } from '../../services/push-notification.service';
import { unitAt } from '../../services/queries';
import { randomString } from '../../util/random';
import { CommentDraft } from './comment-drafts';
import { CommentService } from './comment.service';

/** The page's inputs. */
interface Settings {
  readonly occurrence: Signal<Occurrence>;
  readonly enableCommentFiles: Signal<boolean>;
  readonly countChanged: Signal<((commentsTotal: number) => void) | undefined>;
}

const SIZE = 10;
const FILE = 'url publicId format type thumbnail';

/** The comments on an occurrence, oldest first, and what their authors do with them. */
export class CommentThread {
  private readonly here = inject(Here);
  private readonly service = inject(CommentService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly push = inject(PushNotificationService);

  private readonly total = linkedSignal(() => this.settings.occurrence().commentsTotal);
  private readonly outgoing = signal<Comment | undefined>(undefined);
  readonly sending = computed(() => !!this.outgoing());
  private readonly removing = signal<readonly string[]>([]);
  /** The last push that told of a comment here. */
  private readonly news = computed(
    () =>
      this.push
        .allNotifications()
        .findLast(
          each => each.isNewCommentNotification() && sameId(each.occurrence, this.settings.occurrence()),
        )?._id,
  );
  private readonly catchUps = latest();
  private hasLoaded = false;

  readonly list = new PagedList<Comment>({
    size: SIZE,
    upwards: true,
    timeoutMs: Infinity,
    load: async page => {
      const listed = await this.getPage(page);
      this.hasLoaded = true;
      return listed;
    },
    failed: (_, missing) => {
      if (missing === 'next') void this.dialogs.toast('Erro', { duration: 2500, color: 'danger' });
      else if (this.hasLoaded)
        void this.dialogs.toast('Não foi possível atualizar os comentários.', {
          duration: 2500,
          color: 'danger',
        });
      else if (this.list.items().length)
        void this.dialogs.toast('Erro ao sincronizar com o servidor', { duration: 2500, color: 'danger' });
    },
  });

  constructor(private readonly settings: Settings) {
    effect(() => {
      if (this.news() && this.hasLoaded) untracked(() => void this.catchUp());
    });
  }

  /** What is being done with a comment, in words. */
  stateOf(comment: Comment): string | undefined {
    if (comment === this.outgoing()) return 'Enviando...';
    return this.removing().includes(comment._id) ? 'Apagando...' : undefined;
  }

  /** It stands in the thread at once. When it can't be sent, it goes back to where it was written. */
  async send(draft: CommentDraft): Promise<void> {
    const description = draft.text();
    const pictures = draft.files();
    const comment = new Comment({
      _id: randomString(16),
      createdBy: this.here.user(),
      description,
      pictures,
    });
    draft.text.set('');
    draft.files.set([]);
    draft.delivery = { comment, end: this.deliver(comment, draft) };
    await draft.delivery.end;
    draft.delivery = undefined;
  }

  /** Closed and opened again, the thread still shows what is on its way. */
  async resume({ delivery }: CommentDraft): Promise<void> {
    if (!delivery) return;
    this.list.add(delivery.comment);
    this.outgoing.set(delivery.comment);
    if (await delivery.end) {
      this.total.update(total => total + 1);
      await this.catchUp();
    }
    this.list.drop(delivery.comment);
    this.outgoing.set(undefined);
  }

  /** Whether it has arrived. */
  private async deliver(comment: Comment, { text, files }: CommentDraft): Promise<boolean> {
    const { description, pictures } = comment;
    this.list.add(comment);
    this.outgoing.set(comment);
    const body = {
      description,
      ...(this.settings.enableCommentFiles() && { pictures: pictures.map(file => file.createBackObject()) }),
    };
    const sending = this.service.createComment(...this.place(), body);
    try {
      const reply = await withTimeout(() => sending);
      this.list.drop(comment);
      this.list.add(changed(comment, { _id: idOf(reply), createdAt: new Date().toISOString() }));
      this.count(1);
      return true;
    } catch {
      this.list.drop(comment);
      text.update(typed => [description, typed].filter(Boolean).join('\n'));
      files.update(added => [...pictures, ...added]);
      const message = 'Não foi possível enviar seu comentário, verifique sua conexão...';
      void this.dialogs.toast(message, { duration: 4000, color: 'danger' });
      // The answer may come after all: who sees the comment in the thread doesn't send it again.
      void sending.then(
        () => this.catchUp(),
        () => undefined,
      );
      return false;
    } finally {
      this.outgoing.set(undefined);
    }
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
      alongside: true,
      send: () => {
        this.removing.update(all => [...all, comment._id]);
        return this.service.deleteComment(...this.place(), comment._id);
      },
      failure: { toast: 'Não foi possível apagar seu comentário, verifique sua conexão...', duration: 3000 },
    });
    this.removing.update(all => all.filter(id => id !== comment._id));
    if (!removed) return;
    this.list.drop(comment);
    this.count(-1);
  }

  /** Oldest first. */
  private async getPage(page: PageQuery) {
    const { items, count } = await this.service.getCommentsFromOccurrence(...this.place(), {
      $populate: [
        {
          path: 'createdBy',
          select: 'firstName lastName residencesUser residencesVoter picture',
          populate: [{ path: 'picture', select: FILE }, unitAt('residencesUser'), unitAt('residencesVoter')],
        },
        ...(this.settings.enableCommentFiles() ? [{ path: 'pictures', select: FILE }] : []),
      ],
      $sort: '-createdAt',
      ...page,
    });
    return { items: items.reverse(), count };
  }

  /** What others have just written goes below, while the older comments stay where they are being read. */
  private async catchUp() {
    const newest = await this.catchUps
      .run(() => this.getPage({ $page: 0, $limit: SIZE }))
      .then(reply => reply?.value)
      .catch(() => undefined);
    const known = new Set(this.list.items().map(idOf));
    // Whoever was away for long has missed more than one page.
    if (newest?.items.every(({ _id }) => !known.has(_id))) await this.list.load();
    else newest?.items.forEach(comment => this.list.add(comment));
  }

  private place() {
    return [this.here.condoId, this.settings.occurrence()._id] as const;
  }

  private count(change: number) {
    this.total.update(total => Math.max(0, total + change));
    this.settings.countChanged()?.(this.total());
  }
}
