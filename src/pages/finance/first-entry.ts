import { inject, linkedSignal, Signal } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';
import type { CondoContact } from '../../models/contact';
import { list, text } from '../../models/read';
import { Here } from '../../navigation/here';
import { CondoContactService } from '../../services/condo-contact.service';

/**
 * The first phone or e-mail of a contact, the only one that a form shows. The service sends all of them masked, and a save
 * replaces the whole list. So before the first one can be changed, the real values of the others have to be fetched.
 */
export class FirstEntry {
  private readonly here = inject(Here);
  private readonly contacts = inject(CondoContactService);

  /** The field is read-only until the user unlocks it. An empty one has nothing to unmask, so it starts unlocked. */
  readonly locked = linkedSignal(() => !!this.maskedEntries()[0]);
  private realEntries?: string[];

  constructor(
    private readonly contact: Signal<CondoContact | undefined>,
    private readonly field: 'phones' | 'emails',
  ) {}

  /** Fetches the real values of all entries, and resolves with the first one. */
  readonly reveal = async () => {
    const reply = await this.contacts.getCondoContactUnmaskedField(
      this.here.condoId,
      this.contact()!._id,
      this.field,
    );
    const entries = list(reply, text);
    // The contact has at least one entry, so an empty reply is an error. Saving it would delete what is stored.
    if (!entries[0]) throw new ApiResponseError(reply);
    this.realEntries = entries;
    return entries[0];
  };

  /** The whole list to save, with `first` as its first entry; undefined if the stored list stays as it is. */
  async listToSave(first: string): Promise<string[] | undefined> {
    if (this.locked() || first.includes('*')) return undefined;
    if (this.maskedEntries().length > 1 && !this.realEntries) await this.reveal();
    const others = this.realEntries?.slice(1) ?? [];
    return [first, ...others].filter(Boolean);
  }

  /** The list as it is stored, unmasked once that was fetched. */
  storedList(): readonly string[] {
    return this.realEntries ?? this.maskedEntries();
  }

  private maskedEntries() {
    return this.contact()?.[this.field] ?? [];
  }
}
