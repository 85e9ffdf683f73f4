/*
 * Shows the accesses of one unit within a chosen period, newest first, with a text search over the
 * rows. The period supplies the date condition each time the list loads, and the result is sorted
 * again before it reaches the list.
 */
import { Component, inject, input } from '@angular/core';
import { swapHorizontalOutline } from 'ionicons/icons';
import { PeriodField } from '../../components/forms/period-field';
import { SearchedList } from '../../components/lists/searched-list';
import { listPage } from '../../components/page-imports';
import { Access } from '../../models/access';
import type { Unit } from '../../models/residence';
import { Here } from '../../navigation/here';
import { AccessService } from '../../services/access.service';
import { personAt } from '../../services/queries';
import { foldAccents } from '../../util/accents';
import { ACCESSES_FAILED, AccessPeriod } from './access-period';
import { AccessRow } from './access-row';

/** The search among the rows: by the visitor's name or by the labels of the access. */
const holding = (text: string) => {
  // Accents are folded in both the term and the labels, so they can't prevent a match. An empty
  // term is contained in every text and keeps all rows.
  const term = foldAccents(text.trim());
  return ({ contact, typeLabel, accessTypeLabel }: Access) =>
    [contact?.fullName ?? '', typeLabel, accessTypeLabel].some(shown => foldAccents(shown).includes(term));
};

/** The entries and exits of a unit's visitors. */
@Component({
  selector: 'access-history-modal',
  templateUrl: './access-history.page.html',
  imports: [listPage, AccessRow, PeriodField],
})
export class AccessHistoryModal {
  readonly residence = input.required<Unit>();

  private readonly here = inject(Here);
  private readonly accesses = inject(AccessService);

  protected readonly icons = { swapHorizontalOutline };
  protected readonly failed = ACCESSES_FAILED;
  /**
   * Begins with the last month; the user can go back as far as six.
   */
  protected readonly period = new AccessPeriod({ start: 1, earliest: 6 });
  protected readonly list = new SearchedList<Access>({
    load: () => this.getData(),
    matches: holding,
    firstRows: 20,
  });

  private async getData() {
    // The period's condition uses the key `$or`, and the unit stands in `$and`. Both therefore
    // apply, and neither overwrites the other in the spread.
    const items = await this.accesses.getCondoAccesses(this.here.condoId, {
      $populate: ['condoContact', 'user', 'userContact'].map(path => personAt(path)),
      ...this.period.condition(),
      $and: [{ residence: this.residence()._id }],
      $sort: '-inDate -outDate',
    });
    // Sorted by two dates, the service's list has all exits after all entries.
    return { items: items.toSorted((a, b) => Date.parse(b.accessDate) - Date.parse(a.accessDate)) };
  }
}
