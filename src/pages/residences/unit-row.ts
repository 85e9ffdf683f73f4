/*
 * Shows a unit as a list row: a first line with its numbers of residents and requests, followed by
 * the lines for its type. The text is recomputed when the residence input changes, and a tap,
 * which is enabled for managers, opens the details page with that same residence.
 */
import { Component, computed, inject, input } from '@angular/core';
import { homeOutline } from 'ionicons/icons';
import { ItemRow } from '../../components/ui/item-row';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { unitLines } from './unit-facts';

/** A unit in the administration's list. A unit that somebody asks to join is highlighted. */
@Component({
  selector: 'unit-row',
  imports: [ItemRow],
  template: `
    <item-row
      [tone]="residence().requesters.length ? 'accent' : undefined"
      [icon]="homeOutline"
      [heading]="residence().identification"
      [detail]="lines()"
      [tappable]="here.user().isManager()"
      (tap)="goToDetails()"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class UnitRow {
  readonly residence = input.required<Residence>();

  protected readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);

  protected readonly lines = computed(() => {
    const unit = this.residence();
    const residents = this.here.label('resident', { plural: true, capital: true });
    // Zero users is falsy, so an empty unit shows the unit's label with "vazia(o)" instead of 0.
    const count = unit.users.length || `${this.here.label('residence', { capital: true })} vazia(o)`;
    // Left out when nobody is asking. With 3 users and 1 requester, the line ends in ": 3 |
    // Solicitações: 1".
    const requests = unit.requesters.length ? ` | Solicitações: ${unit.requesters.length}` : '';
    return [`${residents}: ${count}${requests}`, ...unitLines(unit)];
  });
  protected readonly homeOutline = homeOutline;

  protected goToDetails() {
    return this.pages.push('CondoResidenceDetailsPage', { residence: this.residence() });
  }
}
