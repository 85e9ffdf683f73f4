/*
 * Shows a unit's pets and lets a user with write access add, edit or remove one. The rows come
 * from the `pets` input; after a form or a confirmation, the component only reports the outcome,
 * and the parent updates its array. `RecordOptions` decides whether a closed form counts as a
 * save, and asks before a removal. A form that closes without a usable record can lead to
 * `outdated` instead of one of the pet outputs.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { paw, pawOutline } from 'ionicons/icons';
import type { Pet } from '../../models/pet';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { ResidenceService } from '../../services/residence.service';
import { joinWithDash } from '../../util/words';
import { PictureButton } from '../people/picture-button';
import { ItemRow } from '../ui/item-row';
import { UnitSection } from '../units/unit-section';
import { RecordOptions } from './record-options';

/** The pets of a unit. The parent keeps the array, and changes it on the outputs. */
@Component({
  selector: 'app-pet-list',
  imports: [ItemRow, PictureButton, UnitSection],
  template: `
    <unit-section
      heading="Pets:"
      kind="pets"
      [icon]="icons.pawOutline"
      [isEmpty]="!pets().length"
      [writable]="hasWriteAccess()"
      (add)="edit()"
    >
      @for (pet of pets(); track pet._id) {
        <item-row
          [heading]="dashed(pet.name, pet.specieLabel, pet.breed)"
          [detail]="lineOf(pet)"
          [tappable]="hasWriteAccess()"
          (tap)="showPetOptions(pet)"
        >
          <picture-button start [picture]="pet.picture" [name]="pet.name || pet.noun" [icon]="icons.paw" />
        </item-row>
      }
    </unit-section>
  `,
})
export class PetListComponent {
  readonly residence = input.required<Residence>();
  readonly pets = input.required<readonly Pet[]>();
  readonly petCreated = output<Pet>();
  readonly petUpdated = output<Pet>();
  readonly petDeleted = output<Pet>();
  /** The list must be loaded again: a save that got no answer in time may have been stored. */
  readonly outdated = output();

  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pages = inject(PageNavigator);
  /**
   * Has to be created in a field, because its own fields call `inject`, which works only while the
   * component is being constructed.
   */
  private readonly options = new RecordOptions();

  protected readonly hasWriteAccess = computed(() => this.residence().isWritableBy(this.here.user()));
  protected readonly icons = { paw, pawOutline };
  /**
   * Held in a field because a template can reach only the members of its class, not imported
   * functions.
   */
  protected readonly dashed = joinWithDash;

  protected lineOf({ ageLabel, sizeLabel, sexLabel }: Pet) {
    // Without a size, age and sex are separated by a space only, and `trim` removes that space if
    // one of them is empty: "2 anos" and "" give "2 anos".
    return sizeLabel ? joinWithDash(ageLabel, sizeLabel, sexLabel) : `${ageLabel} ${sexLabel}`.trim();
  }

  protected showPetOptions(pet: Pet) {
    return this.options.offer(pet.noun, { edit: () => this.edit(pet), remove: () => this.delete(pet) });
  }

  protected async edit(pet?: Pet) {
    const form = this.pages.openModal('CreatePetPage', { pet, petResidence: this.residence() });
    // Called when the form returned no record with an identifier although a write has ended in the
    // meantime. There is nothing to put in the list then, so the parent has to load it again.
    const saved = await this.options.saved(form, () => this.outdated.emit());
    // The argument, not the saved record, tells a change from an addition: the add button calls
    // `edit()` without a pet.
    if (saved) (pet ? this.petUpdated : this.petCreated).emit(saved);
  }

  private async delete(pet: Pet) {
    const send = () => this.residences.removePet(this.here.condoId, this.residence()._id, pet._id);
    // Emits the pet that was passed in, and only once the removal has been confirmed and has
    // succeeded.
    if (await this.options.remove(pet.noun, send)) this.petDeleted.emit(pet);
  }
}
