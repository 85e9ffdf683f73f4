/*
 * Turns a given pet, or nothing, into a form draft, and the draft into a request body that goes
 * out as a new pet or as an update. The `save` function starts from the current draft, lets `send`
 * choose the service call, and returns a `Pet` that carries the identifier from `send`. Whether a
 * pet was given decides between adding and updating; whether a unit was given decides which
 * service takes the update.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Changes } from '../../models/changes';
import { Pet, PetSexLabel, PetSizeLabel, PetSpeciesLabel } from '../../models/pet';
import { type Body, idOf } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { petBody, petDraft, withoutEmpty } from './drafts';
import { HouseholdForm } from './household-form';
import { PetService } from './pet.service';

/** Creates or edits a pet, and closes with it. */
@Component({
  selector: 'page-create-pet',
  templateUrl: './create-pet.page.html',
  imports: [formPage, HouseholdForm, UnitField],
})
export class CreatePetPage {
  readonly pet = input<Pet>();
  /** The pet's unit. Without it, the form asks for the unit. */
  readonly petResidence = input<Residence>();

  readonly page = thisPage<Pet>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pets = inject(PetService);
  private readonly changes = new Changes();

  /**
   * The draft is derived from both inputs but stays writable for the form. If either input
   * changes, it is computed anew and typed values are lost.
   */
  protected readonly draft = form(
    linkedSignal(() => petDraft(this.pet(), this.petResidence())),
    path => {
      mustBeFilled(path.specie, '* Espécie é obrigatória');
      mustBeFilled(path.residence, '* Residência é obrigatória');
    },
  );
  protected readonly species = optionsOf(PetSpeciesLabel);
  protected readonly sexes = optionsOf(PetSexLabel);
  protected readonly sizes = optionsOf(PetSizeLabel);

  protected readonly save = async () => {
    const draft = this.draft().value();
    // The edited pet is needed for its birth date: an untouched 2020-05-20T03:00:00.000Z goes back
    // whole, although the draft holds only the day 2020-05-20.
    const body = petBody(draft, this.pet());
    const _id = await this.send(idOf(draft.residence), body);
    // Built from the draft rather than the body, because the body has reduced the unit and the
    // picture to identifiers.
    return new Pet({ ...draft, _id });
  };

  /** Returns the pet's identifier. */
  private async send(unit: string, body: Body): Promise<string> {
    const condo = this.here.condoId;
    const edited = this.pet();
    // A new pet has no earlier values to compare with, so its empty members are simply left out.
    if (!edited) return idOf(await this.residences.addPet(condo, unit, withoutEmpty(body)));
    await this.changes.save(body, edited, changes =>
      // Without a given unit, the form may have moved the pet to another one.
      this.petResidence()
        ? this.residences.updatePet(condo, unit, edited._id, withoutEmpty(body, changes))
        : this.pets.update(condo, edited._id, withoutEmpty(body, changes)),
    );
    return edited._id;
  }
}
