/*
 * Shows the conversation about an occurrence and lets the user write, change and remove comments.
 * The thread holds the list and does the sending and removing, while the page supplies the draft,
 * the dialogs and the navigation. The draft is looked up by the occurrence's identifier and handed
 * to the thread, both when the page has opened and when the user sends. A long press on one's own
 * comment leads to a menu, and from there to the edit modal or to removal.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { chatbubblesOutline, createOutline, refresh, thumbsUp, trashOutline } from 'ionicons/icons';
import { ListFrame } from '../../components/frames/list-frame';
import { listPage } from '../../components/page-imports';
import { LongPressDirective } from '../../components/ui/long-press.directive';
import { Comment } from '../../models/comment';
import { Occurrence } from '../../models/occurrence';
import { idOf, sameId } from '../../models/read';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { vibrate } from '../../platform/vibration';
import { CommentBox } from './comment-box';
import { CommentBubble } from './comment-bubble';
import { CommentDrafts } from './comment-drafts';
import { CommentThread } from './comment-thread';

/** The conversation about an occurrence. */
@Component({
  selector: 'page-comment',
  templateUrl: './comments.page.html',
  imports: [listPage, CommentBox, CommentBubble, LongPressDirective],
})
export class CommentModalPage {
  readonly occurrence = input.required<Occurrence>();
  readonly enableCommentFiles = input(false);
  /** Called with the new number of comments, which the opener's card shows. */
  readonly countChanged = input<(commentsTotal: number) => void>();

  private readonly here = inject(Here);
  private readonly drafts = inject(CommentDrafts);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly frame = viewChild.required(ListFrame);
  private readonly box = viewChild.required(CommentBox);

  protected readonly icons = { chatbubblesOutline, refresh, thumbsUp };
  /**
   * The thread receives the page itself while the page is still being constructed. The required
   * inputs have no value yet at that moment, and Angular throws if they are read, so they may only
   * be read later.
   */
  protected readonly thread = new CommentThread(this);
  /**
   * Follows the occurrence: another identifier gives another draft.
   */
  protected readonly draft = computed(() => this.drafts.of(this.occurrence()._id));
  protected readonly title = computed(() => {
    const occurrence = this.occurrence();
    return occurrence.isAdviceType() || occurrence.isVotingType() ? 'Comentários' : 'Mensagens';
  });
  /**
   * Likes are left out for gate and private occurrences, and also when nobody has liked the
   * occurrence yet.
   */
  protected readonly canShowLikes = computed(() => {
    const occurrence = this.occurrence();
    return !occurrence.isGateType() && !occurrence.isPrivateType() && occurrence.likers.length > 0;
  });
  protected readonly canOpenAuthors = computed(() => this.here.user().isManager());

  /**
   * Ionic calls this after the opening transition has ended. Focusing the box and resuming the
   * thread are both started without waiting for either.
   */
  ionViewDidEnter() {
    void this.box().focus();
    void this.thread.resume(this.draft());
  }

  protected isOwn({ createdBy }: Comment) {
    return sameId(createdBy, this.here.user());
  }

  protected async doRefresh() {
    const hideLoading = await this.dialogs.showLoading('Atualizando...');
    // Scrolling and loading run side by side, and the loading notice stays until both have ended.
    await Promise.all([this.frame().scrollToBottom(), this.thread.list.load()]);
    await hideLoading();
  }

  protected addComment() {
    void this.thread.send(this.draft());
    void this.frame().scrollToBottom();
  }

  /**
   * The vibration answers the press itself, so it also comes when no menu follows.
   */
  protected onCommentPress(comment: Comment) {
    void vibrate(100);
    return this.showActionSheet(comment);
  }

  protected async showActionSheet(comment: Comment) {
    // Other people's comments get no menu, nor does a comment for which the thread still reports a
    // state.
    if (!this.isOwn(comment) || this.thread.stateOf(comment)) return;
    await this.dialogs.showActions(
      [
        { text: 'Editar', icon: createOutline, callback: () => this.updateComment(comment) },
        {
          text: 'Apagar',
          icon: trashOutline,
          destructive: true,
          callback: () => this.thread.remove(comment),
        },
      ],
      undefined,
      'Fechar',
    );
  }

  protected showLikersModal() {
    void this.pages.openModal('LikersModal', { occurrenceId: this.occurrence()._id });
  }

  protected goToUserDetails({ createdBy }: Comment) {
    void this.pages.push('CondoResidentDetailsPage', { resident: idOf(createdBy) });
  }

  private async updateComment(comment: Comment) {
    const edited = await this.pages.openModal('EditCommentComponent', {
      comment,
      occurrence: this.occurrence(),
    });
    // A modal closed with a result gives the saved fields, which are put on the comment in the
    // list without loading it again. Closed without one, the list is resumed instead.
    if (edited) this.thread.list.change(comment, edited);
    else await this.thread.list.resume();
  }
}
