/*
 * Connects two `CountButton`s to the `OccurrenceActions` of the page. Taps go to its `like` and
 * `showComments`, and the colours and disabled state are read back from it. Where comments are
 * blocked, only a manager still gets the comments button, in another colour.
 */
import { Component, computed, input } from '@angular/core';
import { chatbubble, thumbsUp } from 'ionicons/icons';
import { Occurrence } from '../../models/occurrence';
import { CountButton } from './count-button';
import { OccurrenceActions } from './occurrence-actions';

/** The last line of a notice's or voting's card: the buttons for its likes and for its comments. */
@Component({
  selector: 'occurrence-counts',
  imports: [CountButton],
  template: `
    @let item = occurrence();
    @let isBlocked = actions().areCommentsBlocked(item);
    <count-button
      [icon]="icons.thumbsUp"
      [color]="actions().isLiked(item) ? '#5890ff' : '#90949c'"
      [hasNew]="!!badge()?.hasNewLike"
      [disabled]="actions().isLiking(item)"
      (click)="actions().like(item)"
    >
      {{ item.likers.length }} Curtidas
    </count-button>
    @if (!isBlocked || actions().feed.isManager()) {
      <count-button
        [icon]="icons.chatbubble"
        [color]="isBlocked ? '#fda4a4' : '#90949c'"
        [hasNew]="!!badge()?.newComments"
        (click)="actions().showComments(item)"
      >
        {{ item.commentsTotal }} Comentários
      </count-button>
    }
  `,
  styles: ':host { display: contents; }',
})
export class OccurrenceCounts {
  readonly occurrence = input.required<Occurrence>();
  readonly actions = input.required<OccurrenceActions>();

  protected readonly icons = { chatbubble, thumbsUp };
  /**
   * Read from the feed's marks, so the dots go away once the notifications about this record are
   * marked as read. It is undefined without unread ones, hence the `?.` and `!!` in the template.
   */
  protected readonly badge = computed(() => this.actions().feed.marks.of(this.occurrence()));
}
