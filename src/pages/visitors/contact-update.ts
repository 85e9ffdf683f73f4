import type { CondoContact } from '../../models/contact';
import { isReply, text } from '../../models/read';
import { splitName } from '../../util/words';

/** First and last name as typed into a single field. A name that was not changed is not split anew. */
export function nameToSave(contact: CondoContact, typed: string) {
  return typed.trim() === contact.fullName.trim() ? {} : splitName(typed);
}

/** Replaces the first phone or e-mail, for forms that show only that one. An empty text removes it. */
export function withFirst(entries: readonly string[], first: string): string[] {
  return [first, ...entries.filter(Boolean).slice(1)].filter(Boolean);
}

/** Whether two entries of a contact's phones, e-mails, documents or vehicles are the same. */
export function isSameEntry(one: unknown, other: unknown): boolean {
  if (!isReply(one) || !isReply(other)) return fits(text(one), text(other));
  return one['type'] === other['type'] && fits(text(one['number']), text(other['number']));
}

/** Whether two texts may be the same: either can be masked with "*", and punctuation doesn't count. */
function fits(one: string, other: string): boolean {
  const [characters, others] = [one, other].map(entry => [...entry.replace(/[^\p{L}\d*@]/gu, '')]);
  return (
    characters.length === others.length &&
    characters.every((character, index) => [character, '*'].includes(others[index]) || character === '*')
  );
}
