import { inject } from '@angular/core';
import { CondoContact } from '../../models/contact';
import { idOf, withChanges } from '../../models/read';
import { Here } from '../../navigation/here';
import { CondoContactService } from '../../services/condo-contact.service';
import type { Query } from '../../services/http/query';
import { one } from '../../services/http/replies';
import { contactUpdate } from './contact-update';

/** The contacts of the page's condominium. Create it as a field of the page. */
export class Contacts {
  private readonly here = inject(Here);
  private readonly service = inject(CondoContactService);

  readonly list = (query: Query) => this.service.getContacts(this.here.condoId, query);
  readonly search = (query: Query) => this.service.search(this.here.condoId, query);
  readonly remove = ({ _id }: CondoContact) => this.service.deleteCondoContact(this.here.condoId, _id);

  /** A contact with nothing but this member, unmasked. */
  async unmasked(
    { _id }: CondoContact,
    member: 'phones' | 'emails' | 'ids' | 'birthDate',
    query: Query = {},
  ) {
    const real = await this.service.getCondoContactUnmaskedField(this.here.condoId, _id, member, query);
    return new CondoContact({ [member]: real });
  }

  /** Creates or updates the contact, and resolves with the saved one. */
  async save(contact: CondoContact, changes: Partial<CondoContact>): Promise<CondoContact> {
    if (!contact._id) return this.create(withChanges(contact, changes));
    const { body, saved } = contactUpdate(contact, changes);
    await this.service.updateCondoContact(this.here.condoId, contact._id, body);
    return saved;
  }

  private async create(contact: CondoContact) {
    const body = contact.createBackObject();
    const _id = one(await this.service.createCondoContact(this.here.condoId, body), raw => idOf(raw) || null);
    return withChanges(contact, { _id, loadedMembers: Object.keys(body) });
  }
}
