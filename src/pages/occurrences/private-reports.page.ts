/*
 * Lists the private reports, narrowed by status and unit, and lets the user create, edit, remove
 * and close them. The feed holds the list and asks for the units and people that the cards name,
 * and the small methods here turn those into text. The actions work on the same feed. Work done in
 * other pages comes back through the list: entering the page enters it, and closing a report
 * either changes the entry in place or resumes the list.
 */
import { Component, computed, inject, input } from '@angular/core';
import {
  chatbubble,
  clipboardOutline,
  createOutline,
  eyeOutline,
  lockClosed,
  trashOutline,
} from 'ionicons/icons';
import { CountButton } from '../../components/occurrences/count-button';
import { OccurrenceActions } from '../../components/occurrences/occurrence-actions';
import { OccurrenceCard } from '../../components/occurrences/occurrence-card';
import { OccurrenceFeed } from '../../components/occurrences/occurrence-feed';
import { OccurrenceList } from '../../components/occurrences/occurrence-list';
import { STATUS_TONES } from '../../components/occurrences/status-tones';
import { listPage } from '../../components/page-imports';
import { PickedUnit } from '../../components/units/picked-unit';
import { noUnitToReportFrom, UnitOffer } from '../../components/units/unit-offer';
import { Notification } from '../../models/notification';
import { Occurrence } from '../../models/occurrence';
import { nested, nestedList } from '../../models/read';
import { User } from '../../models/user';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { mayOpenPage } from '../../navigation/page-access';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { nameAt } from '../../services/queries';
import { formatDate } from '../../util/dates';
import { LogViewedDataDirective } from './log-viewed-data.directive';

/**
 * The fields asked for of a unit, used both for the viewing units and for the unit that a report
 * comes from.
 */
const UNIT_FIELDS = 'block address number identification type';

/** The private reports between the units and the management, open and closed. */
@Component({
  selector: 'page-privates',
  templateUrl: './private-reports.page.html',
  imports: [listPage, CountButton, LogViewedDataDirective, OccurrenceCard, OccurrenceList, PickedUnit],
})
export class PrivatesPage {
  readonly notifications = input<Notification[]>([]);

  readonly page = thisPage();
  protected readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly unitOffer = new UnitOffer();

  /**
   * The populated paths belong together with the methods below: the names, units and closing
   * person on a card are read from them.
   */
  protected readonly feed = new OccurrenceFeed({
    type: 'PRIVATE',
    notifications: this.notifications,
    populate: [
      { path: 'viewers.residences', select: UNIT_FIELDS },
      nameAt('viewers.users'),
      { path: 'residence', select: UNIT_FIELDS },
      nameAt('updatedBy'),
    ],
    // Turns the chosen filters into a query. With neither a status nor a unit there is nothing to
    // narrow, and the result is undefined.
    narrow: ({ status, unit }) => {
      const id = unit?._id;
      if (!status && !id) return undefined;
      // A unit matches if the report comes from it or if it is among the viewers. For status
      // "OPENED" and unit "u1", both conditions apply: the status must be "OPENED", and either
      // residence or viewers.residences must be "u1". With only a unit, the empty status becomes
      // undefined.
      return {
        status: status || undefined,
        $or: id ? [{ residence: id }, { 'viewers.residences': id }] : undefined,
      };
    },
  });
  protected readonly actions = new OccurrenceActions(this.feed);
  protected readonly icons = { chatbubble, clipboardOutline, lockClosed };
  /**
   * The empty value stands for no status filter, since the query above treats it as not chosen.
   */
  protected readonly statuses = [
    { value: '', text: 'Todos' },
    { value: 'OPENED', text: 'Abertas' },
    { value: 'CLOSED', text: 'Fechadas' },
  ];
  protected readonly formatDate = formatDate;
  protected readonly TONES = STATUS_TONES;
  /**
   * Applies the access rule of the page that the button opens, and follows changes of user or
   * condo.
   */
  protected readonly canCreateOccurrence = computed(() =>
    mayOpenPage('PrivateOccurrencePage', { user: this.here.user(), condo: this.here.condo() }),
  );

  ionViewWillEnter() {
    this.feed.list.enter();
  }

  /**
   * Names are trimmed and blank ones dropped: " Ana " and " " give just "Ana".
   */
  protected namesOf({ viewers }: Occurrence) {
    return nestedList(User, viewers.users)
      .map(({ fullName }) => fullName.trim())
      .filter(Boolean);
  }

  /**
   * Units "101" and "102" give "101, 102", and no units give an empty text.
   */
  protected unitsOf({ viewers }: Occurrence) {
    return viewers.residences.map(unit => unit.identification).join(', ');
  }

  /**
   * Reads whoever last updated the report, so it names the closer only as long as closing was the
   * last update. It is undefined when there is no such person.
   */
  protected closedBy({ updatedBy }: Occurrence) {
    return nested(User, updatedBy)?.fullName;
  }

  /**
   * A user with a unit goes straight to the form. Anyone else is offered a unit first, and this
   * page closes only if the offer gives a true result.
   */
  protected async createOccurrence() {
    if (this.here.user().hasResidence()) return this.pages.push('PrivateOccurrencePage');
    if (await this.unitOffer.offerUnit(noUnitToReportFrom(this.here.condo(), 'sua(seu) ')))
      await this.page.close();
  }

  /**
   * A closed report has no action, not even for a manager. An open one has it for managers and for
   * its creator.
   */
  protected hasAction(occurrence: Occurrence) {
    return !occurrence.isClosed() && (this.feed.isManager() || occurrence.isCreatedBy(this.here.user()));
  }

  /**
   * Each entry has its own condition: the views are for managers, while editing and removing are
   * decided by the report for this user.
   */
  protected async showActionSheet(occurrence: Occurrence) {
    const user = this.here.user();
    await this.dialogs.showActions([
      {
        text: 'Visualizações',
        icon: eyeOutline,
        shouldShow: this.feed.isManager(),
        callback: () => this.pages.openModal('ShowDataViews', { model: 'occurrence', occurrence }),
      },
      {
        text: 'Editar',
        icon: createOutline,
        shouldShow: occurrence.canEdit(user),
        callback: () => this.pages.push('PrivateOccurrencePage', { occurrence }),
      },
      {
        text: 'Apagar',
        icon: trashOutline,
        destructive: true,
        shouldShow: occurrence.canDelete(user),
        callback: () => this.actions.remove(occurrence),
      },
    ]);
  }

  protected async closeOccurrence(occurrence: Occurrence) {
    const closed = await this.pages.openModal('CloseOccurrenceComponent', { occurrence });
    // Without a result nothing was closed here, so the list is only resumed.
    if (!closed) return this.feed.list.resume();
    // Puts the closing on the entry in the list without loading it again. The current user is set
    // as updatedBy because the card takes the closer's name from there, and the time comes from
    // the device's clock.
    this.feed.list.change(occurrence, {
      status: 'CLOSED',
      closingDetails: closed.closingDetails,
      updatedBy: this.here.user(),
      updatedAt: new Date().toISOString(),
    });
  }
}
