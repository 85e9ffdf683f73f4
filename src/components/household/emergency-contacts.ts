import { inject } from '@angular/core';
import type { EmergencyContact, Residence } from '../../models/residence';
import { Here } from '../../navigation/here';
import { ResidenceService } from '../../services/residence.service';

/** Saves a unit's emergency contacts. Create it as a field of the page. */
export class EmergencyContacts {
  private readonly here = inject(Here);
  private readonly residences = inject(ResidenceService);

  /** As the service has them now. */
  async get(unit: Residence): Promise<EmergencyContact[]> {
    const query = { $select: 'emergencyContacts' };
    return (await this.residences.getResidenceById(this.here.condoId, unit._id, query)).emergencyContacts;
  }

  /**
   * Puts a contact in the place of its older self, adds a new one, or removes the old one; gives the whole new list. The
   * service replaces the list as a whole, so it is read afresh first: others may have changed it.
   */
  async save(
    unit: Residence,
    before?: EmergencyContact,
    now?: EmergencyContact,
  ): Promise<EmergencyContact[]> {
    const stored = await this.get(unit);
    const place = stored.findIndex(each => !!before && isSame(each, before));
    const others = stored.filter((_, index) => index !== place);
    const contacts = now ? others.toSpliced(place < 0 ? others.length : place, 0, now) : others;
    await this.residences.updateEmergencyContact(this.here.condoId, unit._id, contacts);
    return contacts;
  }
}

const isSame = (one: EmergencyContact, other: EmergencyContact) =>
  one.name === other.name && one.phone === other.phone && one.parentage === other.parentage;
