/*
 * Lists the maintenance actions due on a selected day, with today selected at first. The actions
 * of the condominium are loaded together and sorted by due date, and choosing a day merely filters
 * them. The date field and the list share one signal, the search term, so a change in either shows
 * in the other. Jumping by months and returning to today both go through the list's search.
 */
import { Component, inject } from '@angular/core';
import { form } from '@angular/forms/signals';
import { calendarOutline } from 'ionicons/icons';
import { followToday } from '../../components/lists/follow-today';
import { MonthJumps } from '../../components/lists/month-jumps';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { TimeAgoPipe } from '../../components/text/time-ago';
import { MaintenanceAction } from '../../models/maintenance';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { MaintenanceService } from '../../services/maintenance.service';
import { formatDate } from '../../util/dates';
import { dayOf } from '../../util/days';
import { stepMonth } from '../../util/months';
import { earliestFirst, isDueOn, lastPlannedDay, urgencyOf } from './due';

/** The actions of all plans that are due on one day, for the staff to carry out. */
@Component({
  selector: 'page-maintenance-action-summary',
  templateUrl: './day-actions.page.html',
  imports: [listPage, MonthJumps, TimeAgoPipe],
})
export class MaintenanceActionSummaryPage {
  private readonly here = inject(Here);
  private readonly maintenance = inject(MaintenanceService);
  protected readonly pages = inject(PageNavigator);

  protected readonly icons = { calendarOutline };
  protected readonly formatDate = formatDate;
  protected readonly urgencyOf = urgencyOf;
  protected readonly URGENCY_CLASSES = { urgent: 'toned strong', soon: '', later: 'quiet' };
  protected readonly lastDay = lastPlannedDay();
  /** All actions come in one reply. The selected day is the search term. */
  protected readonly actions = new SearchedList<MaintenanceAction>({
    // Takes the day first and returns the test for a single action. An overdue action passes for
    // its own day and for today.
    matches: day => action => isDueOn(action, day),
    load: async () => {
      // The date field is declared below, after the list it depends on. That works because this
      // callback runs only once all the fields exist.
      followToday(this.date);
      const { items } = await this.maintenance.getMaintenanceActions(this.here.condoId);
      return { items: items.toSorted(earliestFirst) };
    },
  });
  /**
   * Must come after the list, whose search term it wraps.
   */
  protected readonly date = form(this.actions.searchTerm);

  constructor() {
    // Selects a day before the page is first entered, so the list never filters by an unset term.
    this.setTodayDate();
  }

  ionViewWillEnter() {
    this.actions.enter();
  }

  protected setTodayDate() {
    this.actions.search(dayOf());
    // Clears the mark that moveMonth sets, so the field again counts as untouched by the user.
    this.date().reset();
  }

  protected moveMonth(steps: number) {
    // Lands on the first of the month: one step on from 2024-05-10 gives 2024-06-01. A value set
    // from code doesn't mark the field as changed, so the next line does it.
    this.actions.search(`${stepMonth(this.date().value(), steps)}-01`);
    this.date().markAsDirty();
  }
}
