/*
 * Shows the notices of type ADVICE as a list of cards. The feed holds the list, and the actions
 * work on that same feed, so the menu and the cards share one state. Entering the page enters the
 * list, and a notice's menu is made of the entries that the actions give for it.
 */
import { Component, inject, input } from '@angular/core';
import { alertCircleOutline, megaphoneOutline } from 'ionicons/icons';
import { Row } from '../../components/lists/row.directive';
import { OccurrenceActions } from '../../components/occurrences/occurrence-actions';
import { OccurrenceCard } from '../../components/occurrences/occurrence-card';
import { OccurrenceCounts } from '../../components/occurrences/occurrence-counts';
import { OccurrenceFeed } from '../../components/occurrences/occurrence-feed';
import { OccurrenceList } from '../../components/occurrences/occurrence-list';
import { Notification } from '../../models/notification';
import { Occurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';

/** The notices of the management to everybody, with likes and comments. */
@Component({
  selector: 'page-advices',
  templateUrl: './notices.page.html',
  imports: [OccurrenceCard, OccurrenceCounts, OccurrenceList, Row],
})
export class AdvicesPage {
  readonly notifications = input<Notification[]>([]);

  private readonly dialogs = inject(Dialogs);

  /**
   * The feed receives the input signal itself, not its present value, so it can read notifications
   * that arrive after construction.
   */
  protected readonly feed = new OccurrenceFeed({ type: 'ADVICE', notifications: this.notifications });
  /**
   * Fields are initialised from top to bottom, so this must stay below the feed that it uses.
   */
  protected readonly actions = new OccurrenceActions(this.feed);
  protected readonly icons = { alertCircleOutline, megaphoneOutline };

  /**
   * Ionic calls this before each entry, including a return from a page opened on top, while the
   * constructor runs only once.
   */
  ionViewWillEnter() {
    this.feed.list.enter();
  }

  /**
   * The entries are worked out at the moment of the press, for the notice as it is then.
   */
  protected showActionSheet(advice: Occurrence) {
    return this.dialogs.showActions(this.actions.menuActionsFor(advice));
  }
}
