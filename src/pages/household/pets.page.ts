/*
 * Lists the pets of the current condominium, and lets managers add, edit and remove them. The
 * records live in one `SearchedList`, which loads them through `PetService`, takes back the result
 * of the form and drops a pet after its removal. Rows and the add button share one `edit` method,
 * with or without a pet. The search field, the messages and the button come from the surrounding
 * list component.
 */
import { Component, computed, inject } from '@angular/core';
import { paw, pawOutline } from 'ionicons/icons';
import { RecordOptions } from '../../components/household/record-options';
import { SearchedList } from '../../components/lists/searched-list';
import { uiComponents } from '../../components/page-imports';
import { PictureButton } from '../../components/people/picture-button';
import type { Pet } from '../../models/pet';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { joinWithDash } from '../../util/words';
import { HouseholdList, HOUSEHOLD_QUERY } from './household-list';
import { PetService } from './pet.service';
import { petFilter } from './searches';
import { UnitLine } from './unit-line';

/** The pets of all units. */
@Component({
  selector: 'condo-pets-page',
  imports: [HouseholdList, PictureButton, uiComponents, UnitLine],
  template: `
    <household-list
      heading="Pets"
      noun="pet"
      plural="pets"
      empty="Não há pets."
      placeholder="Pesquisar pet..."
      [icon]="icons.pawOutline"
      [list]="pets"
      [writable]="isAdmin()"
      (add)="edit()"
    >
      <item-row
        *row="let pet of pets"
        [heading]="dashed(pet.specieLabel, pet.name)"
        [detail]="[dashed(pet.breed, pet.sexLabel), dashed(pet.ageLabel, pet.sizeLabel)]"
        [tappable]="isAdmin()"
        (tap)="showActionSheet(pet)"
      >
        <picture-button
          start
          placeholder="assets/img/empty-pet-picture.png"
          [picture]="pet.picture"
          [name]="pet.name || pet.noun"
          [icon]="icons.paw"
        />
        <unit-line [unit]="pet.residence?.identification || 'Não informada'" />
      </item-row>
    </household-list>
  `,
})
export class CondoPetsPage {
  private readonly here = inject(Here);
  private readonly service = inject(PetService);
  private readonly pages = inject(PageNavigator);
  private readonly options = new RecordOptions();

  protected readonly pets = new SearchedList({
    // Asks for the pictures and units along with the pets, since the rows show both without
    // further requests.
    load: () => this.service.get(this.here.condoId, HOUSEHOLD_QUERY),
    timeoutMs: 20_000,
    matches: petFilter,
    firstRows: 200,
  });
  /**
   * Computed from the current user, so the add button and the tappable rows follow if that user
   * changes.
   */
  protected readonly isAdmin = computed(() => this.here.user().isManager());
  protected readonly icons = { paw, pawOutline };
  /**
   * Templates reach only members of their class, so the imported function needs a field here.
   */
  protected readonly dashed = joinWithDash;

  /**
   * Runs each time Ionic is about to show the page, so the list is entered again on every return.
   */
  ionViewWillEnter() {
    this.pets.enter();
  }

  protected showActionSheet(pet: Pet) {
    // The sheet has no entry for details, because pets have no page of their own; everything is
    // seen in the row or the form.
    return this.options.offer(pet.noun, { edit: () => this.edit(pet), remove: () => this.delete(pet) });
  }

  protected async edit(pet?: Pet) {
    // No unit is passed, so the form asks for it. An edit from here may therefore move the pet,
    // and is sent by the pet's identifier instead of through a unit.
    await this.pets.resume(await this.pages.openModal('CreatePetPage', { pet }));
  }

  private async delete(pet: Pet) {
    const send = () => this.service.delete(this.here.condoId, pet._id);
    // The pet is taken out of the list after the removal has been reported as done; until then it
    // stays, also if the user declines.
    if (await this.options.removeFromCondo(pet.noun, send, 'Pet')) this.pets.remove(pet);
  }
}
