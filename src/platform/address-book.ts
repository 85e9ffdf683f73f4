import { Capacitor, registerPlugin } from '@capacitor/core';
import type { CapacitorContactsPlugin } from '@capgo/capacitor-contacts';
import { isPhone } from './platform';

export interface BookEntry {
  readonly givenName: string;
  readonly familyName: string;
  readonly emails: readonly string[];
  readonly phones: readonly string[];
}

export type BookFailure =
  'READ' | 'ARGUMENTS' | 'TIMEOUT' | 'PENDING' | 'STORAGE' | 'UNSUPPORTED' | 'DENIED' | 'UNKNOWN';

interface BrowserBook {
  select(fields: string[]): Promise<{ name?: string[]; email?: string[]; tel?: string[] }[]>;
}

const phone = registerPlugin<CapacitorContactsPlugin>('CapacitorContacts');

/** Neither phones nor browsers have error codes for this, so failures are recognised by their messages. */
const FAILURES: readonly [RegExp, BookFailure][] = [
  [/permission|denied|security/i, 'DENIED'],
  [/InvalidState|already/i, 'PENDING'],
  [/invalid|TypeError/i, 'ARGUMENTS'],
  [/time.?out/i, 'TIMEOUT'],
  [/storage|SQLite/i, 'STORAGE'],
  [/not (implemented|available|supported)/i, 'UNSUPPORTED'],
  [/fail|read/i, 'READ'],
];

/** Opens the phone's address book to pick a person; undefined if cancelled. */
export async function pickFromAddressBook(): Promise<BookEntry | BookFailure | undefined> {
  try {
    return await (isPhone ? pickOnPhone() : pickInBrowser());
  } catch (error) {
    return FAILURES.find(([words]) => words.test(String(error)))?.[1] ?? 'UNKNOWN';
  }
}

async function pickOnPhone() {
  // iOS gives the picked person without a permission. Android would give only the name without it.
  if (Capacitor.getPlatform() === 'android') {
    const { readContacts } = await phone.requestPermissions({ permissions: ['readContacts'] });
    if (readContacts !== 'granted') return 'DENIED';
  }
  const person = (await phone.pickContact()).contacts.at(0);
  return (
    person && {
      givenName: person.givenName ?? '',
      familyName: person.familyName ?? '',
      emails: person.emailAddresses?.map(({ value }) => value) ?? [],
      phones: person.phoneNumbers?.map(({ value }) => value) ?? [],
    }
  );
}

/** Only browsers on phones have an address book. */
async function pickInBrowser() {
  const book = (navigator as { contacts?: BrowserBook }).contacts;
  if (!book) return 'UNSUPPORTED';
  const person = (await book.select(['name', 'email', 'tel'])).at(0);
  if (!person) return undefined;
  const [givenName, ...rest] = (person.name?.[0] ?? '').split(' ');
  return { givenName, familyName: rest.join(' '), emails: person.email ?? [], phones: person.tel ?? [] };
}
