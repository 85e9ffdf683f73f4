import { inject, signal } from '@angular/core';
import { chatbubblesOutline, createOutline, removeCircleOutline, trashOutline } from 'ionicons/icons';
import { Occurrence } from '../../models/occurrence';
import { sameId, without } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { MenuAction, Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { withTimeout } from '../../services/http/timeout';
import { OccurrenceService } from '../../services/occurrence.service';
import { OccurrenceFeed } from './occurrence-feed';

/** "este aviso", "o aviso": what each type is called in questions and failures. */
const CALLED: Readonly<Record<string, readonly [pointed: string, article: string, noun: string]>> = {
  ADVICE: ['este', 'o', 'aviso'],
  PRIVATE: ['esta', 'a', 'ocorrência'],
  VOTING: ['esta', 'a', 'enquete'],
};

const MODERATION = {
  NONE: { verb: 'Liberar', doing: 'Liberando', successToast: undefined },
  REQUIRED: {
    verb: 'Bloquear',
    doing: 'Bloqueando',
    successToast: { message: 'Comentários bloqueados', duration: 2000 },
  },
} as const;

/** What a person does with one card of a feed. The list shows the outcome by itself. */
export class OccurrenceActions {
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly liking = signal<readonly string[]>([]);

  constructor(readonly feed: OccurrenceFeed) {}

  /** What the menu of a notice or a voting offers the user. */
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

  /** To all but the management. Where neither it nor the condominium says, a notice's are open and a voting's not. */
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
    const [pointed, article, noun] = CALLED[occurrence.type];
    const removed = await this.actions.remove({
      confirm: {
        title: `Apagar ${noun}`,
        message: `Deseja realmente apagar ${pointed} ${noun}?`,
        yes: 'Apagar',
        no: 'Cancelar',
      },
      loading: 'Apagando...',
      send: () => this.occurrences.deleteOccurrence(this.here.condoId, occurrence._id),
      failure: { title: 'Erro', message: `Não foi possível apagar ${article} ${noun}, tente novamente` },
    });
    if (removed) this.feed.list.remove(occurrence);
  }

  /** Opens the comments to everybody, or closes them to all but the management. */
  async moderate(occurrence: Occurrence, commentsModeration: keyof typeof MODERATION): Promise<void> {
    const [pointed, , noun] = CALLED[occurrence.type];
    const { verb, doing, successToast } = MODERATION[commentsModeration];
    const done = await this.actions.run({
      confirm: {
        title: `${verb} comentários`,
        message: `Deseja realmente ${verb.toLowerCase()} os comentários n${pointed} ${noun}?`,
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
   * A like counts at once and is taken back when the service refuses it; an unlike waits for the service. On a voting
   * both count at once, and are taken back without a word.
   */
  async like(occurrence: Occurrence): Promise<void> {
    const { _id } = occurrence;
    const user = this.here.user()._id;
    if (!user || this.isLiking(occurrence)) return;
    const show = (isLiked: boolean) =>
      this.feed.list.change(occurrence, ({ likers }) => {
        const others = without(likers, user);
        return { likers: isLiked ? [...others, user] : others };
      });
    const wasLiked = this.isLiked(occurrence);
    const isLight = occurrence.type === 'VOTING';
    if (!wasLiked || isLight) show(!wasLiked);
    this.liking.update(all => [...all, _id]);
    try {
      const call = wasLiked ? this.occurrences.dislikeOcurrence : this.occurrences.likeOcurrence;
      await withTimeout(() => call(this.here.condoId, _id));
      // Meanwhile a reload may have brought the likes of before.
      show(!wasLiked);
    } catch {
      show(wasLiked);
      const verb = wasLiked ? 'descurtir' : 'curtir';
      if (!isLight)
        void this.dialogs.toast(`Não foi possível ${verb} a ocorrência, tente novamente`, {
          duration: 4000,
          color: 'danger',
        });
    }
    this.liking.update(all => all.filter(id => id !== _id));
  }

  /** The thread tells its number of comments whenever it changes. */
  showComments(occurrence: Occurrence, enableCommentFiles = false) {
    return this.pages.openModal('CommentModalPage', {
      occurrence,
      enableCommentFiles,
      countChanged: (commentsTotal: number) => this.feed.list.change(occurrence, { commentsTotal }),
    });
  }
}
