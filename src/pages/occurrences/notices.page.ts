import { Component, inject, input } from '@angular/core';
import {
  alertCircleOutline,
  chatbubbles,
  chatbubble,
  create,
  megaphoneOutline,
  removeCircle,
  thumbsUp,
  trash,
} from 'ionicons/icons';
import { Row } from '../../components/lists/row.directive';
import { Notification } from '../../models/notification';
import { Occurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Navigator } from '../../navigation/navigator';
import { CountButton } from '../../components/occurrences/count-button';
import { commentsModeration, OccurrenceActions } from '../../components/occurrences/occurrence-actions';
import { OccurrenceCard } from '../../components/occurrences/occurrence-card';
import { OccurrenceFeed } from '../../components/occurrences/occurrence-feed';
import { OccurrenceList } from '../../components/occurrences/occurrence-list';

/** What the management tells everybody, with likes and comments. */
@Component({
  selector: 'page-advices',
  templateUrl: './notices.page.html',
  imports: [CountButton, OccurrenceCard, OccurrenceList, Row],
})
export class AdvicesPage {
  readonly notifications = input<Notification[]>([]);

  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(Navigator);

  protected readonly feed = new OccurrenceFeed({ type: 'ADVICE', notifications: this.notifications });
  protected readonly actions = new OccurrenceActions(this.feed);
  protected readonly icons = { alertCircleOutline, chatbubble, megaphoneOutline, thumbsUp };

  ionViewWillEnter() {
    this.feed.list.enter();
  }

  protected areCommentsBlocked(advice: Occurrence) {
    return commentsModeration(advice, this.here.condo()) === 'REQUIRED';
  }

  protected canCommentOnOccurrence(advice: Occurrence) {
    return this.feed.isStaff() || !this.areCommentsBlocked(advice);
  }

  protected hasAction(advice: Occurrence) {
    return this.choices(advice).length > 0;
  }

  protected async showActionSheet(advice: Occurrence) {
    const act = await this.dialogs.choose(undefined, this.choices(advice));
    await act?.();
  }

  private choices(advice: Occurrence) {
    const user = this.here.user();
    const isBlocked = this.areCommentsBlocked(advice);
    return [
      {
        text: 'Editar',
        icon: create,
        shown: advice.canEdit(user),
        value: () => this.pages.push('AdviceOccurrencePage', { occurrence: advice }),
      },
      {
        text: 'Apagar',
        icon: trash,
        destructive: true,
        shown: advice.canDelete(user),
        value: () => this.actions.remove(advice),
      },
      {
        text: 'Liberar comentários',
        icon: chatbubbles,
        shown: this.feed.isStaff() && isBlocked,
        value: () => this.actions.moderate(advice, 'NONE'),
      },
      {
        text: 'Bloquear comentários',
        icon: removeCircle,
        shown: this.feed.isStaff() && !isBlocked,
        value: () => this.actions.moderate(advice, 'REQUIRED'),
      },
    ].filter(({ shown }) => shown);
  }
}
