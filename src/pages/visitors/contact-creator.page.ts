import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, WritableSignal } from '@angular/core';
import { form, hidden, readonly, type SchemaPathTree } from '@angular/forms/signals';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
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
  CONTACT_MEMBERS,
  formatPersonalData,
  NO_PERSONAL_DATA,
  PERSONAL_FIELDS,
  personalChanges,
  type PersonalData,
  personalDataOf,
  type PersonalField,
  type VisitorDraft,
} from './personal-data';

interface Rule {
  readonly isValid: (text: string) => boolean;
  readonly message: string;
}

/** For the fields that are not empty. */
const RULES: Record<PersonalField, Rule> = {
  cpf: { isValid: cpf => cpf.length === 14 && isValidCPF(cpf), message: '* CPF inválido.' },
  rg: { isValid: rg => rg.length >= 5, message: '* RG inválido.' },
  phone: {
    isValid: phone => phone.length >= 14 && phone.length <= 15,
    message: '* Número de telefone inválido.',
  },
  email: { isValid: validEmail, message: '* E-mail inválido.' },
  birthDate: { isValid: validBirthDate, message: '* Data de nascimento inválido.' },
};

/**
 * The short form of a visitor, with the fields that the condominium asks for. Closes with the saved visitor, or with the
 * registered one whom the user recognised by the typed document.
 */
@Component({
  selector: 'user-contact-creator-page',
  templateUrl: './contact-creator.page.html',
  imports: [formPage, IonSpinner, NgTemplateOutlet],
})
export class UserContactCreatorPage {
  /** The visitor to edit. One without an identifier is new, and only fills in the form. */
  readonly userContact = input(new CondoContact());

  readonly page = thisPage<CondoContact>();
  private readonly here = inject(Here);
  private readonly actions = inject(Actions);
  private readonly contacts = new Contacts();
  private readonly changes = new Changes();
  /** What the form has held whenever it was sent. */
  private readonly tried: PersonalData[] = [];

  /** The staff see personal data unmasked, and can choose every type of visitor. */
  private readonly isStaff = this.here.user().keepsGate();
  protected readonly isEditing = computed(() => !!this.userContact()._id);
  private readonly settings = computed(() => liberationSettings(this.here.condo()));
  protected readonly contactTypes = computed(() => {
    const types = this.settings().availableVisitorTypes;
    return typeOptions(Object.keys(types).filter(type => this.isStaff || types[type]));
  });
  protected readonly today = dayOf();
  protected readonly minBirthDate = addToDay(this.today, -110, 'year');

  /** What residents see of a stored visitor. They can replace a masked value, but not read it. */
  private readonly masked = computed(() =>
    this.isEditing() && !this.isStaff ? personalDataOf(this.userContact()) : NO_PERSONAL_DATA,
  );
  /** The personal data as the service sent it, masked or not. */
  private readonly loaded = linkedSignal(() => this.masked());
  /** The fields that hold a masked value, which can't be edited until the user replaces it. */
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
  protected readonly documentLookup = new DocumentLookup({
    visitor: this.userContact,
    ownerChosen: (type, owner) => {
      if (owner) void this.page.close(owner);
      // The choice of a CPF's owner can only be left by the phone's back button. No CPF may be registered twice.
      else if (type === 'CPF') this.draft.cpf().value.set('');
    },
  });

  ionViewDidEnter() {
    if (this.isEditing() && this.isStaff) void this.unmask();
  }

  protected isAvailable(field: VisitorField) {
    return !!this.settings().availableFields[field]?.available;
  }

  protected isRequired(field: VisitorField) {
    return this.isAvailable(field) && this.settings().availableFields[field].required;
  }

  protected lookUpDocument(field: 'cpf' | 'rg', number: string) {
    const type = field === 'cpf' ? 'CPF' : 'RG';
    this.documentLookup.numberTyped(type, this.draft[field]().valid() ? number : '');
  }

  protected async onSubmit() {
    if (!(await this.documentLookup.mayBeSaved())) return;
    const contact = this.userContact();
    const draft = this.draft().value();
    const edited = personalChanges(contact, draft, this.loaded(), this.tried);
    this.tried.push(draft);
    const task = this.isEditing() ? 'salvar o contato' : 'criar um novo contato';
    const saved = await this.actions.run({
      loading: 'Salvando...',
      ignoreServiceMessage: true,
      send: step => this.contacts.save(step, contact, edited, this.changes),
      failure: { message: `Não foi possível ${task}.\nTente novamente.` },
    });
    if (saved) await this.page.close(saved.result);
  }

  private setRules(path: SchemaPathTree<VisitorDraft>) {
    must(path.name, name => !!name.trim(), '* Nome é obrigatório');
    must(path.name, name => name.trim().length >= 3, '* Nome muito curto');
    must(path.name, name => name.trim().length <= 50, '* Nome muito longo');
    mustBeFilled(path.type, '* Tipo é obrigatório');
    must(path.picture, picture => !!picture || !this.isRequired('picture'), '* Foto é obrigatória');
    for (const field of PERSONAL_FIELDS) {
      const { isValid, message } = RULES[field];
      must(path[field], text => (text ? isValid(text) : !this.isRequired(field)), message);
      hidden(path[field], { when: () => !this.isAvailable(field) });
      readonly(path[field], { when: () => this.locked[field]() });
    }
  }

  /** Loads the real values one after the other, so that those before a failure are shown. */
  private unmask() {
    const contact = this.userContact();
    const fields = PERSONAL_FIELDS.filter(
      field => this.isAvailable(field) && contact[CONTACT_MEMBERS[field]].length,
    );
    // CPF and RG are read from the same member.
    const members = new Set(fields.map(field => CONTACT_MEMBERS[field]));
    if (!members.size) return;
    return this.actions.run({
      loading: 'Carregando dados...',
      timeoutMs: 60_000,
      onlyReads: true,
      ignoreServiceMessage: true,
      send: async step => {
        for (const member of members) {
          const unmasked = await step(() =>
            withTimeout(() => this.contacts.unmasked(contact, member), { timeoutMs: 15_000 }),
          );
          const data = formatPersonalData(personalDataOf(unmasked));
          // The back button closes the loading overlay, and what was typed since is newer.
          for (const field of fields.filter(field => data[field])) {
            this.draft[field]().value.update(typed => typed || data[field]);
            this.loaded.update(loaded => ({ ...loaded, [field]: data[field] }));
          }
        }
      },
      failure: { message: 'Não foi possível carregar os dados do visitante.' },
    });
  }
}
