/*
 * Shows the conversation about an occurrence, with a box for writing and, where the template
 * includes it, a file picker. The thread holds the list and does the sending and removing, and the
 * page decides when it may act. Sending first waits for the picker to settle, then checks the
 * draft again before handing it to the thread. Long presses on one's own comments open a menu
 * whose choice is run after the menu has given its answer.
 */
import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonItem } from '@ionic/angular/ion-item';
import { attach, chatbubblesOutline, close, create, refresh, thumbsUp, trash } from 'ionicons/icons';
import { FilePickerComponent } from '../../components/files/file-picker';
import { ListFrame } from '../../components/lists/list-frame';
import { Row } from '../../components/lists/row.directive';
import { pageFrame } from '../../components/page-frame';
import { WritingBox } from '../../components/text/writing-box';
import { LongPressDirective } from '../../components/widgets/long-press.directive';
import { Comment } from '../../models/comment';
import { Occurrence } from '../../models/occurrence';
import { changed, sameId } from '../../models/read';
import { Dialogs } from '../../navigation/dialogs';
import { Navigator } from '../../navigation/navigator';
import { thisPage } from '../../navigation/this-page';
import { vibrate } from '../../platform/vibration';
import { SessionService } from '../../services/session.service';
import { CommentBubble } from './comment-bubble';
import { CommentDrafts } from './comment-drafts';
import { CommentThread } from './comment-thread';

/** The conversation about an occurrence. */
@Component({
  selector: 'page-comment',
  templateUrl: './modal-comment.page.html',
  styleUrl: './modal-comment.page.css',
  imports: [
    pageFrame,
    CommentBubble,
    FilePickerComponent,
    IonFooter,
    IonItem,
    ListFrame,
    LongPressDirective,
    Row,
    WritingBox,
  ],
})
export class CommentModalPage {
  readonly occurrence = input.required<Occurrence>();
  readonly condoId = input.required<string>();
  readonly enableCommentFiles = input(false);
  /** Hears how many comments there are now, for the opener's card. */
  readonly countChanged = input<(commentsTotal: number) => void>();

  readonly page = thisPage();
  /**
   * Kept to find out, after a wait, whether the page is still in the document.
   */
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly session = inject(SessionService);
  private readonly drafts = inject(CommentDrafts);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(Navigator);
  private readonly frame = viewChild.required(ListFrame);
  private readonly box = viewChild.required(WritingBox);
  /**
   * Not required, unlike the two above: it is undefined while the template shows no picker.
   */
  protected readonly picker = viewChild(FilePickerComponent);

  protected readonly icons = { attach, chatbubblesOutline, close, refresh, thumbsUp };
  protected readonly condo = this.session.condo;
  /**
   * Receives the page before the required inputs have values, so these may not be read during
   * construction.
   */
  protected readonly thread = new CommentThread(this);
  protected readonly draft = computed(() => this.drafts.of(this.occurrence()._id));
  /**
   * True from the moment the user sends until the attempt has ended, which keeps a second tap from
   * sending the same draft twice.
   */
  protected readonly sending = signal(false);
  protected readonly title = computed(() => {
    const occurrence = this.occurrence();
    return occurrence.isAdviceType() || occurrence.isVotingType() ? 'Comentários' : 'Mensagens';
  });
  protected readonly canShowLikes = computed(() => {
    const occurrence = this.occurrence();
    return !occurrence.isGateType() && !occurrence.isPrivateType() && occurrence.likers.length > 0;
  });
  /**
   * The user may be absent from the session, and then authors cannot be opened. Otherwise it takes
   * an owner or an admin.
   */
  protected readonly canOpenAuthors = computed(() => {
    const user = this.session.user();
    return !!user && (user.isOwner() || user.isAdmin());
  });

  /**
   * Waits for Ionic's signal that the opening transition is over before it focuses the box.
   */
  ionViewDidEnter() {
    void this.box().focus();
  }

  protected isOwn({ createdBy }: Comment) {
    return sameId(createdBy, this.session.user());
  }

  /**
   * The steps run in turn: the list is loaded under the cover, the cover goes, and only then does
   * the frame scroll, so that it reaches the end of the new list.
   */
  protected async doRefresh() {
    const uncover = await this.dialogs.cover('Atualizando...');
    await this.thread.list.load();
    await uncover();
    await this.frame().scrollToBottom();
  }

  protected async addComment() {
    if (this.sending()) return;
    // Set before the first wait; any later and a second tap could pass the check above.
    this.sending.set(true);
    // Without a picker there is nothing to wait for, so undefined becomes true. A false from the
    // picker stays false, because ?? replaces only null and undefined, and then nothing is sent.
    const complete = (await this.picker()?.settled()) ?? true;
    const draft = this.draft();
    // While the uploads ended, the text may have been deleted or the thread closed.
    if (complete && draft.text() && this.element.isConnected) {
      // The sending is started but not yet awaited, so the scrolling does not have to wait for the
      // reply.
      const sent = this.thread.send(draft);
      void this.frame().scrollToBottom();
      await sent;
    }
    // Also reached when nothing was sent, so the user can try again.
    this.sending.set(false);
  }

  protected async onCommentPress(comment: Comment) {
    void vibrate(100);
    // No menu for other people's comments, nor for one for which the thread still reports a state.
    // The vibration has already happened by then.
    if (!this.isOwn(comment) || this.thread.stateOf(comment)) return;
    // Each entry carries a function as its value, so the choice comes back as something to run.
    const act = await this.dialogs.choose(
      undefined,
      [
        { text: 'Editar', icon: create, value: () => this.updateComment(comment) },
        { text: 'Apagar', icon: trash, value: () => this.thread.remove(comment) },
      ],
      'Fechar',
    );
    // Closing the menu without a choice may leave nothing to call, hence the optional call.
    await act?.();
  }

  protected showLikersModal() {
    void this.pages.openModal('LikersModal', { occurrenceId: this.occurrence()._id });
  }

  protected goToUserDetails({ createdBy }: Comment) {
    // A comment without an author passes an undefined resident.
    void this.pages.push('CondoResidentDetailsPage', { resident: createdBy?._id });
  }

  private async updateComment(comment: Comment) {
    const edited = await this.pages.openModal('EditCommentComponent', {
      comment,
      occurrence: this.occurrence(),
      condo: this.condo(),
    });
    // A modal closed without a result leaves the list as it was.
    if (edited) this.thread.list.replace(changed(comment, edited));
  }
}
