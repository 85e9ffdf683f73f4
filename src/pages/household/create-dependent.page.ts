/*
 * Collects the data of a dependent in a form and sends it to the service that fits the case. The
 * inputs fill a draft, `save` turns the draft into a request body, and `send` decides between
 * adding, updating within the given unit and updating without one. The identifier from `send` then
 * completes the dependent that `save` returns.
 */
import { Component, effect, inject, input, linkedSignal } from '@angular/core';
import { form, readonly } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { UnitField } from '../../components/units/unit-field';
import { Changes } from '../../models/changes';
import { Dependent, PersonalField } from '../../models/dependent';
import { type Body, idOf } from '../../models/read';
import type { Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { DependentService } from '../../services/dependent.service';
import { ResidenceService } from '../../services/residence.service';
import { digitsAndStars } from '../../util/digits';
import { isValidCPF } from '../../util/documents';
import { dependentBody, dependentDraft } from './drafts';
import { HouseholdForm } from './household-form';

/** The fields that the service masks. */
const PERSONAL_FIELDS = ['birthDate', 'phone', 'rg', 'cpf'] as const;

/** An object with a member for each personal field. */
function forPersonalFields<T>(create: (field: PersonalField) => T) {
  // The cast promises a member for every `PersonalField`. One that isn't listed in
  // `PERSONAL_FIELDS` would be undefined without a compiler error.
  const entries = PERSONAL_FIELDS.map(field => [field, create(field)]);
  return Object.fromEntries(entries) as Record<PersonalField, T>;
}

/**
 * Creates or edits a dependent, and closes with it. A personal field that has a value is locked until the user asks to edit
 * it, which fetches the unmasked value.
 */
@Component({
  selector: 'page-create-dependent',
  templateUrl: './create-dependent.page.html',
  imports: [formPage, HouseholdForm, UnitField],
})
export class CreateDependentPage {
  readonly dependent = input<Dependent>();
  /** The dependent's unit. Without it, the form asks for the unit. */
  readonly dependentResidence = input<Residence>();

  readonly page = thisPage<Dependent>();
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);
  private readonly dependents = inject(DependentService);
  private readonly changes = new Changes();

  /**
   * One writable signal per field, which starts over when the dependent changes. With a phone but
   * no `rg`, the phone starts locked and `rg` open; for a new dependent all are open.
   */
  protected readonly locked = forPersonalFields(field => linkedSignal(() => !!this.dependent()?.[field]));
  protected readonly unmask = forPersonalFields(field => () => this.unmaskField(field));
  protected readonly draft = form(
    linkedSignal(() => dependentDraft(this.dependent(), this.dependentResidence())),
    path => {
      mustBeFilled(path.name, '* Nome é obrigatório');
      // Counts every character, punctuation included, not just digits. An empty phone passes.
      must(path.phone, phone => !phone || [14, 15].includes(phone.length), '* Telefone inválido');
      must(path.rg, rg => rg.length <= 30, '* Máximo de 30 caracteres');
      must(path.cpf, cpf => !cpf || isValidCPF(cpf), '* CPF inválido');
      mustBeFilled(path.residence, '* Residência é obrigatória');
      // The lock is read inside `when`, so the field becomes editable as soon as its signal
      // changes.
      for (const field of PERSONAL_FIELDS) readonly(path[field], { when: () => this.locked[field]() });
    },
  );

  constructor() {
    effect(() => {
      // Clears details typed before the choice was taken back, which would otherwise stay in the
      // draft and be saved.
      if (!this.draft.specialNeeds().value()) this.draft.specialNeedsDetails().value.set('');
    });
  }

  protected readonly save = async () => {
    const draft = this.draft().value();
    const body = dependentBody(draft);
    const _id = await this.send(idOf(draft.residence), body);
    // `send` returns only the identifier, so the rest of the result comes from the draft.
    return new Dependent({ ...draft, phone: digitsAndStars(draft.phone), _id });
  };

  /** Returns the dependent's identifier. */
  private async send(unit: string, body: Body): Promise<string> {
    const condo = this.here.condoId;
    const edited = this.dependent();
    if (!edited) return idOf(await this.residences.addDependent(condo, unit, body));
    // The original goes through the same conversions as the draft, so differences between the two
    // bodies come from edits and not from formatting.
    const opened = dependentBody(dependentDraft(edited, this.dependentResidence()));
    await this.changes.save(body, opened, () =>
      // Without a given unit, the form may have moved the dependent to another one.
      this.dependentResidence()
        ? this.residences.updateDependent(condo, unit, edited._id, body)
        : this.dependents.update(condo, edited._id, body),
    );
    return edited._id;
  }

  /**
   * Only returns the value; the draft and the lock stay as they are.
   */
  private async unmaskField(field: PersonalField) {
    const id = idOf(this.dependent());
    const value = await this.dependents.getDependentUnmaskedField(this.here.condoId, id, field);
    // The detour through a temporary dependent gives the value the same notation as the rest of
    // the draft.
    return dependentDraft(new Dependent({ [field]: value }))[field];
  }
}
