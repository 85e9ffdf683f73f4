import { inject } from '@angular/core';
import { type Body, text } from '../../models/read';
import type { EmergencyContact, Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import type { Step } from '../../services/http/timeout';
import { ResidenceService } from '../../services/residence.service';
import { digitsAndStars } from '../../util/digits';

/** Reads and saves a unit's emergency contacts. Create it as a field of the page. */
export class EmergencyContacts {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);

  /** Fetches the contacts as the service has them now. */
  async get(unit: Residence): Promise<EmergencyContact[]> {
    const query = { $select: 'emergencyContacts' };
    return (await this.residences.getResidenceById(this.here.condoId, unit._id, query)).emergencyContacts;
  }

  /**
   * Replaces a contact with the `next` one, or removes it. It may be stored as any of the `versions`; if it isn't stored,
   * `next` is added. Returns the unit's whole new list.
   *
   * The service only replaces the whole list, so the list is fetched first: somebody else may have changed it.
   */
  async save(
    step: Step,
    unit: Residence,
    versions: readonly (EmergencyContact | Body)[],
    next?: EmergencyContact,
  ): Promise<EmergencyContact[]> {
    const stored = await this.get(unit);
    const previous = versions.map(version => stored.findIndex(contact => isSame(contact, version)));
    const index = previous.find(place => place >= 0) ?? -1;
    const added = next ? [next] : [];
    const contacts = index < 0 ? [...stored, ...added] : stored.toSpliced(index, 1, ...added);
    await step(() => this.residences.updateEmergencyContact(this.here.condoId, unit._id, contacts));
    return contacts;
  }
}

/** The contacts have no identifier, and a phone may be stored without the punctuation that the form gives it. */
const isSame = (one: EmergencyContact, other: EmergencyContact | Body) =>
  one.name === other['name'] &&
  digitsAndStars(one.phone) === digitsAndStars(text(other['phone'])) &&
  one.parentage === other['parentage'];
