import { Component, effect, inject, input, linkedSignal } from '@angular/core';
import { form, readonly } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Dependent, PersonalField } from '../../models/dependent';
import { idOf } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { DependentService } from '../../services/dependent.service';
import { ResidenceService } from '../../services/residence.service';
import { isValidCPF } from '../../util/documents';
import { dependentBody, dependentDraft } from './drafts';
import { HouseholdForm } from './household-form';

const PERSONAL = ['birthDate', 'phone', 'rg', 'cpf'] as const;

const forEach = <T>(make: (field: PersonalField) => T) =>
  Object.fromEntries(PERSONAL.map(field => [field, make(field)])) as Record<PersonalField, T>;

/** Creates or changes a dependent, and hands it back. Personal data that it came with is changed once it is revealed. */
@Component({
  selector: 'page-create-dependent',
  templateUrl: './create-dependent.page.html',
  imports: [formPage, HouseholdForm, UnitField],
})
export class CreateDependentPage {
  readonly dependent = input<Dependent>();
  /** Without one, the form asks for the unit. */
  readonly dependentResidence = input<Residence>();

  readonly page = thisPage<Dependent>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly dependents = inject(DependentService);

  protected readonly locked = forEach(field => linkedSignal(() => !!this.dependent()?.[field]));
  protected readonly real = forEach(field => () => this.unmaskField(field));
  protected readonly draft = form(
    linkedSignal(() => dependentDraft(this.dependent(), this.dependentResidence())),
    path => {
      mustBeFilled(path.name, '* Nome é obrigatório');
      must(path.phone, phone => !phone || [14, 15].includes(phone.length), '* Telefone inválido');
      must(path.rg, rg => rg.length <= 30, '* Máximo de 30 caracteres');
      must(path.cpf, cpf => !cpf || isValidCPF(cpf), '* CPF inválido');
      mustBeFilled(path.residence, '* Residência é obrigatória');
      for (const field of PERSONAL) readonly(path[field], { when: () => this.locked[field]() });
    },
  );

  constructor() {
    effect(() => {
      if (!this.draft.specialNeeds().value()) this.draft.specialNeedsDetails().value.set('');
    });
  }

  protected readonly save = async () => {
    const draft = this.draft().value();
    const before = this.dependent();
    const condo = this.here.condoId;
    const body = dependentBody(draft);
    const unit = idOf(draft.residence);
    const reply = !before
      ? await this.residences.addDependent(condo, unit, body)
      : this.dependentResidence()
        ? await this.residences.updateDependent(condo, unit, before._id, body)
        : await this.dependents.update(condo, before._id, body);
    return new Dependent({ ...draft, phone: body['phone'], _id: idOf(before ?? reply) });
  };

  private async unmaskField(field: PersonalField) {
    const id = idOf(this.dependent());
    const value = await this.dependents.getDependentUnmaskedField(this.here.condoId, id, field);
    return dependentDraft(new Dependent({ [field]: value }))[field];
  }
}
