import { Component, effect, inject, untracked, viewChild } from '@angular/core';
import {
  chatbubble,
  chatbubbleOutline,
  checkmark,
  createOutline,
  informationCircleOutline,
  keyOutline,
  mailOutline,
  notificationsOutline,
  volumeHighOutline,
} from 'ionicons/icons';
import { CountButton } from '../../components/occurrences/count-button';
import { STATUS_TONES } from '../../components/occurrences/status-tones';
import { uiComponents } from '../../components/page-imports';
import { LiberationVisitors } from '../../components/visitors/liberation-visitors';
import { GateOccurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { formatDate } from '../../util/dates';
import { addressOf } from './delivery';
import { GateFeed, gateNotifications } from './gate-feed';
import { GateList } from './gate-list';
import { gateOccurrences } from './gate-query';
import { ParcelDetails } from './parcel-details';

/** All gate occurrences in one list: deliveries, liberations of visitors, notices. */
@Component({
  selector: 'gate-occurrence-list-page',
  templateUrl: './gate-occurrences.page.html',
  imports: [uiComponents, CountButton, GateList, LiberationVisitors, ParcelDetails],
})
export class GateOccurrenceListPage {
  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  protected readonly frame = viewChild.required(GateList);
  private readonly unread = gateNotifications();

  protected readonly icons = { chatbubble, notificationsOutline };
  protected readonly SUB_TYPE_ICONS: Partial<Record<string, string>> = {
    DELIVERY: mailOutline,
    NOISE: volumeHighOutline,
    ACCESS: keyOutline,
  };
  protected readonly TONES = STATUS_TONES;
  protected readonly addressOf = addressOf;
  protected readonly formatDate = formatDate;
  protected readonly feed = new GateFeed({
    forStaff: true,
    query: gateOccurrences,
    notifications: this.unread,
  });

  constructor() {
    // Loads the list again when a notification is pushed while it is open.
    let previous = new Set(this.unread());
    effect(() => {
      const hasNewPush = this.unread().some(each => each.isPush && !previous.has(each));
      previous = new Set(this.unread());
      if (hasNewPush) void untracked(() => this.feed.list.load());
    });
  }

  ionViewWillEnter() {
    void this.feed.list.resume();
  }

  protected daysOf({ startDate, endDate }: GateOccurrence) {
    const first = formatDate(startDate);
    const last = formatDate(endDate);
    return first === last ? `Data: ${first}` : `De ${first} a ${last}`;
  }

  protected openForm(occurrence?: GateOccurrence) {
    void this.pages.push('GateNewOccurrencePage', { occurrence, VIEW_CALLBACK: this.frame().showNewest });
  }

  protected showActionSheet(occurrence: GateOccurrence) {
    const newComments = this.feed.marks.of(occurrence)?.newComments;
    this.feed.marks.read(occurrence, 'OCCURRENCE-NEW');
    void this.dialogs.showActions([
      {
        text: newComments ? `Mensagens (${newComments})` : 'Mensagens',
        icon: chatbubbleOutline,
        callback: () => this.feed.showComments(occurrence),
      },
      {
        text: occurrence.isClosed() ? 'Detalhes da ocorrência' : 'Fechar',
        icon: occurrence.isClosed() ? informationCircleOutline : checkmark,
        shouldShow: !occurrence.isAllowAccessType(),
        callback: () => this.feed.showClosing(occurrence),
      },
      {
        text: 'Editar',
        icon: createOutline,
        shouldShow: !occurrence.isCreatedByUser() && occurrence.canEdit(this.here.user()),
        callback: () => this.openForm(occurrence),
      },
    ]);
  }
}
