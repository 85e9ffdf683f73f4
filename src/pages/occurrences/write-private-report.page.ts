/*
 * Gathers the sender's unit and the chosen viewers for `OccurrenceDraft`. Two writable lists hold
 * the viewers: they start from the inputs, and the pickers and the remove methods then change
 * them. `draft` gets them through `more`, which reduces each record to its identifier.
 */
import { Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { close, homeOutline, peopleOutline, personOutline } from 'ionicons/icons';
import { OccurrenceDraft } from '../../components/occurrences/occurrence-draft';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { UnitPicker } from '../../components/units/unit-picker';
import { Occurrence } from '../../models/occurrence';
import { idOf, list, nestedList } from '../../models/read';
import { Residence, toResidence } from '../../models/residence';
import { User } from '../../models/user';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ReportFields } from './report-fields';

/** A report from one of the user's units to the management, and to the units and people that the user adds. */
@Component({
  selector: 'private-occurrence-page',
  templateUrl: './write-private-report.page.html',
  imports: [formPage, ReportFields, SeparatorComponent],
})
export class PrivateOccurrencePage {
  readonly occurrence = input<Occurrence>();
  /** Who else can read a new report, unless the user changes it: records or identifiers. */
  readonly viewers = input<{
    readonly residences?: readonly unknown[];
    readonly users?: readonly unknown[];
  }>();

  private readonly here = inject(Here);
  private readonly pages = inject(PageNavigator);
  private readonly units = new UnitPicker();

  protected readonly icons = { close, homeOutline, peopleOutline, personOutline };
  private readonly fields = viewChild.required(ReportFields);
  /**
   * The two sources are never merged: once the occurrence has `viewers`, even with empty lists,
   * the input is ignored.
   */
  private readonly initialViewers = computed(() => this.occurrence()?.viewers ?? this.viewers());
  /**
   * Can be changed by the user, but starts afresh when `initialViewers` gives another object,
   * which drops the user's additions and removals.
   */
  protected readonly checkedResidences = linkedSignal<readonly Residence[]>(() =>
    list(this.initialViewers()?.residences, toResidence),
  );
  protected readonly checkedUsers = linkedSignal<readonly User[]>(() =>
    nestedList(User, this.initialViewers()?.users),
  );
  protected readonly canChooseViewers = computed(
    () => this.here.condo().canCreatePrivateOccurrence() || this.here.user().isManager(),
  );

  protected readonly draft = new OccurrenceDraft({
    type: 'PRIVATE',
    occurrence: this.occurrence,
    created: 'Ocorrência criada com sucesso',
    // Must run only after the view exists, since `fields` is a required view query and throws
    // before that. Without a unit it returns undefined, not a partial record.
    more: () => {
      const residence = this.fields().requireUnit();
      const viewers = {
        residences: this.checkedResidences().map(idOf),
        users: this.checkedUsers().map(idOf),
      };
      // The form doesn't show whether people may comment: only the management can change it.
      const params = this.occurrence() ? undefined : { commentsModeration: 'NONE' };
      return residence ? { residence, viewers, params } : undefined;
    },
  });

  protected async selectResidences() {
    // Hides the sender's own unit as well as those already in the list, so neither can be picked
    // again.
    const residencesToHide = [this.fields().residence().value(), ...this.checkedResidences().map(idOf)];
    const chosen = await this.units.several({ residencesToHide });
    // Works on the list as it is once the picker has closed, so a change made during the wait
    // isn't overwritten.
    this.checkedResidences.update(units => [...units, ...chosen]);
  }

  protected async addResident() {
    const usersToHide = [this.here.user(), ...this.checkedUsers()].map(idOf);
    const chosen = await this.pages.openModal('ModalResidentPicker', { usersToHide });
    // Any result other than a `User`, such as undefined, leaves the list as it was.
    if (chosen instanceof User) this.checkedUsers.update(users => [...users, chosen]);
  }

  protected removeResidence(unit: Residence) {
    // Compares objects, not identifiers: the caller must pass the very object from the list, as a
    // copy would remove nothing.
    this.checkedResidences.update(units => units.filter(each => each !== unit));
  }

  protected removeUser(user: User) {
    this.checkedUsers.update(users => users.filter(each => each !== user));
  }
}
