import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, WritableSignal } from '@angular/core';
import { form, hidden, readonly, type SchemaPathTree } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { must, mustHold } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { CondoContact } from '../../models/contact';
import { liberationSettings, type VisitorField } from '../../models/liberation-settings';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { withTimeout } from '../../services/http/timeout';
import { addToDay, dayOf } from '../../util/days';
import { isValidCPF } from '../../util/documents';
import { validBirthDate, validEmail } from '../../util/validators';
import { typeOptions } from './contact-types';
import { Contacts } from './contacts';
import { DocumentLookup } from './document-lookup';
import {
  asTyped,
  MEMBERS,
  NO_PERSONAL_DATA,
  PERSONAL_FIELDS,
  personalChanges,
  personalDataOf,
  type PersonalField,
  type VisitorDraft,
} from './personal-data';

const RULES: Record<PersonalField, readonly [test: (text: string) => boolean, words: string]> = {
  cpf: [cpf => cpf.length === 14 && isValidCPF(cpf), '* CPF inválido.'],
  rg: [rg => rg.length >= 5, '* RG inválido.'],
  phone: [phone => phone.length >= 14 && phone.length <= 15, '* Número de telefone inválido.'],
  email: [validEmail, '* E-mail inválido.'],
  birthDate: [validBirthDate, '* Data de nascimento inválido.'],
};

/**
 * The short form of a visitor, with the fields that the condominium asks for. Hands back the saved visitor, or the one
 * who turned out to hold the typed document.
 */
@Component({
  selector: 'user-contact-creator-page',
  templateUrl: './contact-creator.page.html',
  imports: [formPage, IonSpinner, NgTemplateOutlet],
})
export class UserContactCreatorPage {
  /** One without an identifier is new, and fills the form in. */
  readonly userContact = input(new CondoContact());

  readonly page = thisPage<CondoContact>();
  private readonly here = inject(Here);
  private readonly actions = inject(Actions);
  private readonly contacts = new Contacts();

  /** They see personal data in the clear, and are offered every type of visitor. */
  private readonly isStaff = this.here.user().keepsGate();
  protected readonly isEditing = computed(() => !!this.userContact()._id);
  private readonly settings = computed(() => liberationSettings(this.here.condo()));
  protected readonly contactTypes = computed(() => {
    const types = this.settings().availableVisitorTypes;
    return typeOptions(Object.keys(types).filter(type => this.isStaff || types[type]));
  });
  protected readonly today = dayOf();
  protected readonly oldest = addToDay(this.today, -110, 'year');

  /** What others see of a stored visitor: they can replace it, but not read it. */
  private readonly masked = computed(() =>
    this.isEditing() && !this.isStaff ? personalDataOf(this.userContact()) : NO_PERSONAL_DATA,
  );
  protected readonly locked = Object.fromEntries(
    PERSONAL_FIELDS.map(field => [field, linkedSignal(() => !!this.masked()[field])]),
  ) as Record<PersonalField, WritableSignal<boolean>>;
  protected readonly draft = form(
    linkedSignal((): VisitorDraft => {
      const { fullName, type, picture } = this.userContact();
      return { name: fullName.trim(), type, picture, ...this.masked() };
    }),
    path => this.setRules(path),
  );
  protected readonly lookup = new DocumentLookup({
    own: this.userContact,
    answered: (type, taken) => {
      if (taken) void this.page.close(taken);
      // Only the phone's back button leaves that choice open, and no CPF may be registered twice.
      else if (type === 'CPF') this.draft.cpf().value.set('');
    },
  });

  ionViewDidEnter() {
    if (this.isEditing() && this.isStaff) void this.unmask();
  }

  protected offers(field: VisitorField) {
    return !!this.settings().availableFields[field]?.available;
  }

  protected requires(field: VisitorField) {
    return this.offers(field) && this.settings().availableFields[field].required;
  }

  protected watch(field: 'cpf' | 'rg', number: string) {
    this.lookup.watch(field === 'cpf' ? 'CPF' : 'RG', this.draft[field]().valid() ? number : '');
  }

  protected async onSubmit() {
    if (!(await this.lookup.isFree())) return;
    const contact = this.userContact();
    const what = this.isEditing() ? 'salvar o contato' : 'criar um novo contato';
    const saved = await this.actions.run({
      loading: 'Salvando...',
      ignoreServiceMessage: true,
      send: () => this.contacts.save(contact, personalChanges(contact, this.draft().value())),
      failure: { message: `Não foi possível ${what}.\nTente novamente.` },
    });
    if (saved) await this.page.close(saved.result);
  }

  private setRules(path: SchemaPathTree<VisitorDraft>) {
    must(path.name, name => !!name.trim(), '* Nome é obrigatório');
    must(path.name, name => name.trim().length >= 3, '* Nome muito curto');
    must(path.name, name => name.trim().length <= 50, '* Nome muito longo');
    mustHold(path.type, '* Tipo é obrigatório');
    must(path.picture, picture => !!picture || !this.requires('picture'), '* Foto é obrigatória');
    for (const field of PERSONAL_FIELDS) {
      const [test, words] = RULES[field];
      must(path[field], text => (text ? test(text) : !this.requires(field)), words);
      hidden(path[field], { when: () => !this.offers(field) });
      readonly(path[field], { when: () => this.locked[field]() });
    }
  }

  /** One member after the other: what came before a failure stays. */
  private unmask() {
    const contact = this.userContact();
    const fields = PERSONAL_FIELDS.filter(field => this.offers(field) && contact[MEMBERS[field]].length);
    const members = new Set(fields.map(field => MEMBERS[field]));
    if (!members.size) return;
    return this.actions.run({
      loading: 'Carregando dados...',
      timeoutMs: 60_000,
      onlyReads: true,
      ignoreServiceMessage: true,
      send: async () => {
        for (const member of members) {
          const unmasked = await withTimeout(() => this.contacts.unmasked(contact, member), {
            timeoutMs: 15_000,
          });
          const real = asTyped(personalDataOf(unmasked));
          for (const field of fields.filter(one => real[one])) this.draft[field]().value.set(real[field]);
        }
      },
      failure: { message: 'Não foi possível carregar os dados do visitante.' },
    });
  }
}
