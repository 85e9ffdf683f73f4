import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Pet, PetSexLabel, PetSizeLabel, PetSpeciesLabel } from '../../models/pet';
import { idOf } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { ResidenceService } from '../../services/residence.service';
import { petBody, petDraft } from './drafts';
import { HouseholdForm } from './household-form';
import { PetService } from './pet.service';

/** Creates or changes a pet, and hands it back. */
@Component({
  selector: 'page-create-pet',
  templateUrl: './create-pet.page.html',
  imports: [formPage, HouseholdForm, UnitField],
})
export class CreatePetPage {
  readonly pet = input<Pet>();
  /** Without one, the form asks for the unit. */
  readonly petResidence = input<Residence>();

  readonly page = thisPage<Pet>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly pets = inject(PetService);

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
    const before = this.pet();
    const condo = this.here.condoId;
    const body = petBody(draft, before);
    const unit = idOf(draft.residence);
    const reply = !before
      ? await this.residences.addPet(condo, unit, body)
      : this.petResidence()
        ? await this.residences.updatePet(condo, unit, before._id, body)
        : await this.pets.update(condo, before._id, body);
    return new Pet({ ...draft, birthDate: body['birthDate'], _id: idOf(before ?? reply) });
  };
}
