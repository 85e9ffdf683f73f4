import { inject, linkedSignal, Signal } from '@angular/core';
import { ApiResponseError } from '../../models/api-error';
import type { CondoContact } from '../../models/contact';
import { list, text } from '../../models/read';
import { Here } from '../../navigation/here';
import { CondoContactService } from '../../services/condo-contact.service';

/**
 * The first of a contact's phones or e-mails, which is all that a form shows of them. They come masked, and the service
 * replaces them whole, so a change needs the others in the clear.
 */
export class FirstEntry {
  private readonly here = inject(Here);
  private readonly contacts = inject(CondoContactService);

  /** One that is empty has nothing to hide. */
  readonly locked = linkedSignal(() => !!this.held()[0]);
  private revealed?: string[];

  constructor(
    private readonly contact: Signal<CondoContact | undefined>,
    private readonly field: 'phones' | 'emails',
  ) {}

  readonly reveal = async () => {
    const real = await this.contacts.getCondoContactUnmaskedField(
      this.here.condoId,
      this.contact()!._id,
      this.field,
    );
    const entries = list(real, text);
    // The contact has some, so an empty answer is none: saving it would remove what is stored.
    if (!entries[0]) throw new ApiResponseError(real);
    this.revealed = entries;
    return entries[0];
  };

  /** The list to send with this as its first entry; nothing where the stored one stays. */
  async listWith(entry: string): Promise<string[] | undefined> {
    if (this.locked() || entry.includes('*') || (!entry && !this.held().length)) return undefined;
    if (!this.revealed && this.held().length > 1) await this.reveal();
    return [entry, ...(this.revealed?.slice(1) ?? [])].filter(Boolean);
  }

  private held() {
    return this.contact()?.[this.field] ?? [];
  }
}
