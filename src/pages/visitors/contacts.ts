import { inject } from '@angular/core';
import { Changes } from '../../models/changes';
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

  /**
   * Creates the contact, or saves what the user has `edited` of it. Resolves with the saved one. A form that can be saved again
   * passes its own `changes`.
   */
  async save(
    step: Step,
    contact: CondoContact,
    edited: Partial<CondoContact>,
    changes = new Changes(),
  ): Promise<CondoContact> {
    const saved = withChanges(contact, edited);
    if (!contact._id) return this.create(saved);
    const { _id, firstName, lastName, type } = saved;
    await changes.save(saved.createBackObject(), contact.createBackObject(), async changed => {
      const hasList = Object.values(changed).some(Array.isArray);
      const { items } = hasList ? await this.search({ _id }) : { items: [] };
      const stored = items.find(item => sameId(item, contact))?.createBackObject() ?? {};
      const body = { firstName, lastName, type, ...changes.withAdded(changed, stored, isSameEntry) };
      await step(() => this.service.updateCondoContact(this.here.condoId, _id, body));
    });
    return saved;
  }

  private async create(contact: CondoContact) {
    const body = contact.createBackObject();
    const _id = idOf(await this.service.createCondoContact(this.here.condoId, body));
    return withChanges(contact, { _id });
  }
}
