/*
 * Shows who owns a unit and carries out the two changes to that: another owner or none. Both go
 * through the shared runner of OwnUnits, so the outcome reaches the list that the whole page
 * reads. A new owner leads from the picker to the request and then to a fetch of this unit alone,
 * while a removal loads the whole list again. A unit without an owner draws nothing here, not even
 * the button to choose one.
 */
import { Component, computed, inject, input } from '@angular/core';
import { exitOutline, swapHorizontalOutline, trashOutline } from 'ionicons/icons';
import { removalConfirmation, withOwner } from '../../../components/units/unit-changes';
import { UnitPerson } from '../../../components/units/unit-person';
import { UnitSection } from '../../../components/units/unit-section';
import { idOf } from '../../../models/read';
import type { Residence } from '../../../models/residence';
import { User } from '../../../models/user';
import { Dialogs } from '../../../navigation/dialogs';
import { PageNavigator } from '../../../navigation/page-navigator';
import { ResidenceService } from '../../../services/residence.service';
import { UnitRoles } from '../unit-roles';
import { OwnUnits } from './own-units';

/** The owner of a unit, with the options to choose another one or to remove the owner. */
@Component({
  selector: 'unit-owner',
  imports: [UnitPerson, UnitSection],
  host: { class: 'parts' },
  template: `
    @let unit = residence();
    @if (unit.voter; as voter) {
      <unit-section
        heading="Proprietário:"
        action="Alterar"
        [actionIcon]="icons.swapHorizontalOutline"
        [writable]="units.canChoosePeople(unit)"
        (add)="addVoter()"
      >
        <unit-person
          [person]="voter"
          [hasOptions]="units.isVoterOrAdmin(unit)"
          (options)="showVoterOptions()"
        />
      </unit-section>
    }
  `,
})
export class UnitOwner {
  readonly residence = input.required<Residence>();

  protected readonly units = inject(OwnUnits);
  private readonly changes = this.units.changes;
  private readonly unitRoles = new UnitRoles();
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  /**
   * Follows the residence input, so it turns false as soon as the list names another owner.
   */
  private readonly isOwnedByUser = computed(() => this.residence().isOwner(this.units.user));
  protected readonly icons = { swapHorizontalOutline };

  /**
   * Only the text and the icon depend on whether the user is the owner. Both variants call the
   * same removal.
   */
  protected async showVoterOptions() {
    const removal = this.isOwnedByUser()
      ? { text: 'Sair', icon: exitOutline }
      : { text: 'Remover', icon: trashOutline };
    await this.dialogs.showActions([
      { text: 'Alterar', icon: swapHorizontalOutline, callback: () => this.addVoter() },
      { ...removal, callback: () => this.confirmRemoveVoter(), destructive: true },
    ]);
  }

  protected async addVoter() {
    const unit = this.residence();
    // The present owner is left out of the picker, as choosing the same person again would change
    // nothing.
    const usersToHide = [idOf(unit.voter)];
    const person = await this.pages.openModal('ModalResidentPicker', { usersToHide });
    // A picker closed without a choice doesn't give a User, so it ends here before anything is
    // sent. The check also narrows the type for the calls below.
    if (!(person instanceof User)) return;
    // What follows is worked out before the change is sent: afterwards the unit may already name
    // the new owner, and isOwnedByUser would be false.
    const { user } = this.units;
    // An owner who doesn't live in the unit has nothing to do with it once somebody else owns it.
    const losesUnit = this.isOwnedByUser() && !unit.isUser(user);
    await this.changes.run({
      loading: 'Adicionando...',
      unit,
      outcome: withOwner(person),
      send: () => this.unitRoles.assign(unit, person, 'OWNER_ONLY'),
      // If the user owned the unit without living there, it leaves the list and isn't fetched. If
      // the user lives there too, it is fetched again and stays, and the session's user then lists
      // it under residencesUser instead of residencesVoter. The same fetch serves a manager who
      // changes somebody else's unit.
      fetch: () => (losesUnit ? this.units.remove(unit) : this.units.updateResidence(unit)),
      failure: 'Não foi possível alterar o proprietário, tente novamente.',
    });
  }

  private async confirmRemoveVoter() {
    const unit = this.residence();
    const removed = await this.changes.run({
      confirm: removalConfirmation(
        'Remover proprietário',
        `Você realmente deseja deixar de ser o proprietário da(o) ${this.changes.nameOf(unit)}?`,
      ),
      loading: 'Removendo...',
      timeoutMs: 30_000,
      send: () => this.residences.removeVoterFromResidence(this.units.condo._id, unit._id),
      failure: 'Não foi possível remover o votante, tente novamente.',
    });
    // A removal that was declined or failed must leave the list and the selection as they are.
    if (!removed) return;
    // The service decides which units the user still has, so the whole list is fetched rather than
    // this unit. The selection is reset only afterwards, because it picks from that list.
    await this.units.userResidences.load();
    this.units.selectResidence('');
  }
}
