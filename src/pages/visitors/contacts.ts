import { inject } from '@angular/core';
import { changedMembers, withAdded } from '../../models/changes';
import { CondoContact } from '../../models/contact';
import { idOf, sameId, withChanges } from '../../models/read';
import { Here } from '../../navigation/here';
import { CondoContactService } from '../../services/condo-contact.service';
import type { Query } from '../../services/http/query';
import type { Step } from '../../services/http/timeout';
import { isSameEntry } from './contact-update';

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

  /** Creates the contact, or saves what has changed of it. Resolves with the saved one. */
  async save(step: Step, contact: CondoContact, changes: Partial<CondoContact>): Promise<CondoContact> {
    const saved = withChanges(contact, changes);
    if (!contact._id) return this.create(saved);
    const before = contact.createBackObject();
    const body = changedMembers(saved.createBackObject(), before);
    // A vehicle can have been created and shown here without its link to the contact being stored.
    if (changes.condoVehicles?.length) body['condoVehicles'] = changes.condoVehicles.map(idOf);
    const lists = Object.keys(body).filter(key => Array.isArray(body[key]));
    if (lists.length) {
      const { items } = await this.search({ _id: contact._id });
      const now = items.find(item => sameId(item, contact))?.createBackObject();
      for (const key of lists) body[key] = withAdded(body[key], before[key], now?.[key], isSameEntry);
    }
    await step(() => this.service.updateCondoContact(this.here.condoId, contact._id, body));
    return saved;
  }

  private async create(contact: CondoContact) {
    const body = contact.createBackObject();
    const _id = idOf(await this.service.createCondoContact(this.here.condoId, body));
    return withChanges(contact, { _id });
  }
}
