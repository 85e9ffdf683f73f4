import { inject, signal } from '@angular/core';
import { chatbubblesOutline, createOutline, removeCircleOutline, trashOutline } from 'ionicons/icons';
import { Occurrence } from '../../models/occurrence';
import { sameId, without } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { MenuAction } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { OccurrenceService } from '../../services/occurrence.service';
import { OccurrenceFeed } from './occurrence-feed';

/** What the confirmations and failure messages call each type of occurrence. */
const NOUNS: Readonly<
  Record<string, { readonly noun: string; readonly withThe: string; readonly withThis: string }>
> = {
  ADVICE: { noun: 'aviso', withThe: 'o aviso', withThis: 'este aviso' },
  PRIVATE: { noun: 'ocorrência', withThe: 'a ocorrência', withThis: 'esta ocorrência' },
  VOTING: { noun: 'enquete', withThe: 'a enquete', withThis: 'esta enquete' },
};

const MODERATION = {
  NONE: { verb: 'Liberar', doing: 'Liberando', successToast: undefined },
  REQUIRED: {
    verb: 'Bloquear',
    doing: 'Bloqueando',
    successToast: { message: 'Comentários bloqueados', duration: 2000 },
  },
} as const;

/**
 * What a user can do with an occurrence of a feed: edit, delete, like, comment. The feed's list is updated with the
 * result. Create it as a field of the page.
 */
export class OccurrenceActions {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly pages = inject(PageNavigator);
  /** The identifiers of the occurrences whose like or unlike is being sent. */
  private readonly liking = signal<readonly string[]>([]);
  /** The last like or unlike of each occurrence, by its identifier. */
  private readonly lastLikes = new Map<string, Promise<unknown>>();

  constructor(readonly feed: OccurrenceFeed) {}

  /** The menu of a notice or a voting, with what this user may do. */
  menuActionsFor(occurrence: Occurrence): MenuAction[] {
    const user = this.here.user();
    const isBlocked = this.areCommentsBlocked(occurrence);
    return [
      {
        text: 'Editar',
        icon: createOutline,
        shouldShow: occurrence.canEdit(user),
        callback: () => this.edit(occurrence),
      },
      {
        text: 'Apagar',
        icon: trashOutline,
        destructive: true,
        shouldShow: occurrence.canDelete(user),
        callback: () => this.remove(occurrence),
      },
      {
        text: isBlocked ? 'Liberar comentários' : 'Bloquear comentários',
        icon: isBlocked ? chatbubblesOutline : removeCircleOutline,
        shouldShow: this.feed.isManager(),
        callback: () => this.moderate(occurrence, isBlocked ? 'NONE' : 'REQUIRED'),
      },
    ].filter(({ shouldShow }) => shouldShow);
  }

  /**
   * Whether only the management may comment. The occurrence's own setting goes before the condominium's. Without
   * either, everybody may comment on a notice, and only the management on a voting.
   */
  areCommentsBlocked(occurrence: Occurrence): boolean {
    const own = occurrence.params.commentsModeration;
    const rule = own && own !== 'CONDO_DEFAULT' ? own : this.here.condo().params.commentsModeration;
    return occurrence.isVotingType() ? rule !== 'NONE' : rule === 'REQUIRED';
  }

  private edit(occurrence: Occurrence) {
    return occurrence.isVotingType()
      ? this.pages.push('VotingOccurrencePage', { occurrence })
      : this.pages.push('AdviceOccurrencePage', { occurrence });
  }

  async remove(occurrence: Occurrence): Promise<void> {
    const { noun, withThe, withThis } = NOUNS[occurrence.type];
    const removed = await this.actions.remove({
      confirm: {
        title: `Apagar ${noun}`,
        message: `Deseja realmente apagar ${withThis}?`,
        yes: 'Apagar',
        no: 'Cancelar',
      },
      loading: 'Apagando...',
      send: () => this.occurrences.deleteOccurrence(this.here.condoId, occurrence._id),
      failure: { title: 'Erro', message: `Não foi possível apagar ${withThe}, tente novamente` },
    });
    if (removed) this.feed.list.remove(occurrence);
  }

  /** Lets everybody comment, or only the management. */
  async moderate(occurrence: Occurrence, commentsModeration: keyof typeof MODERATION): Promise<void> {
    const { withThis } = NOUNS[occurrence.type];
    const { verb, doing, successToast } = MODERATION[commentsModeration];
    const done = await this.actions.run({
      confirm: {
        title: `${verb} comentários`,
        message: `Deseja realmente ${verb.toLowerCase()} os comentários n${withThis}?`,
        yes: verb,
        no: 'Cancelar',
      },
      loading: `${doing} comentários...`,
      ignoreServiceMessage: true,
      send: () =>
        commentsModeration === 'NONE'
          ? this.occurrences.enableCommentsOnOccurrence(this.here.condoId, occurrence._id)
          : this.occurrences.disableCommentsOnOccurrence(this.here.condoId, occurrence._id),
      successToast,
      failure: {
        title: 'Erro',
        message: `Não foi possível ${verb.toLowerCase()} os comentários, tente novamente`,
      },
    });
    if (done) this.feed.list.change(occurrence, { params: { commentsModeration } });
  }

  isLiked({ likers }: Occurrence): boolean {
    return likers.some(liker => sameId(liker, this.here.user()));
  }

  isLiking({ _id }: Occurrence): boolean {
    return this.liking().includes(_id);
  }

  /**
   * Likes an occurrence, or unlikes it. A like is shown at once, and undone if it fails; an unlike is shown after the
   * reply. On a voting both are shown at once, and a failure undoes them without a toast.
   */
  async like(occurrence: Occurrence): Promise<void> {
    const { _id } = occurrence;
    const userId = this.here.user()._id;
    if (!userId || this.isLiking(occurrence)) return;
    const show = (isLiked: boolean) =>
      this.feed.list.change(occurrence, ({ likers }) => {
        const others = without(likers, userId);
        return { likers: isLiked ? [...others, userId] : others };
      });
    const wasLiked = this.isLiked(occurrence);
    const isVoting = occurrence.type === 'VOTING';
    if (!wasLiked || isVoting) show(!wasLiked);
    this.liking.update(ids => [...ids, _id]);
    const call = wasLiked ? this.occurrences.dislikeOcurrence : this.occurrences.likeOcurrence;
    const request = call(this.here.condoId, _id);
    this.lastLikes.set(_id, request);
    const verb = wasLiked ? 'descurtir' : 'curtir';
    const toast = `Não foi possível ${verb} a ocorrência, tente novamente`;
    const sent = await this.actions.run({
      concurrent: true,
      timeoutMs: isVoting ? Infinity : undefined,
      send: () => request,
      failure: () => (isVoting ? undefined : { toast, duration: 4000 }),
    });
    // Also after a success, because a reload meanwhile may have brought back the old likes.
    show(sent ? !wasLiked : wasLiked);
    this.liking.update(ids => ids.filter(id => id !== _id));
    if (sent) return;
    // After a timeout the service may store it all the same.
    const showStored = () => this.lastLikes.get(_id) === request && show(!wasLiked);
    request.then(showStored, () => undefined);
  }

  /** Opens the comments. Their number on the card is kept up to date. */
  showComments(occurrence: Occurrence, enableCommentFiles = false) {
    return this.pages.openModal('CommentModalPage', {
      occurrence,
      enableCommentFiles,
      countChanged: (commentsTotal: number) => this.feed.list.change(occurrence, { commentsTotal }),
    });
  }
}
