import type { CondoContact } from '../../models/contact';
import { type Body, changed } from '../../models/read';

/**
 * What to send for the changes of a contact, and the contact as it stands afterwards. The service replaces whatever it
 * is sent, and somebody else may have changed it meanwhile: only the members that a form shows are sent, and of those
 * none that never came and was not changed.
 */
export function contactUpdate(contact: CondoContact, changes: Partial<CondoContact>) {
  const before = contact.createBackObject();
  const members = Object.entries(changed(contact, changes).createBackObject()).filter(
    ([key, value]) =>
      key in changes &&
      (contact.carried.includes(key) || JSON.stringify(value) !== JSON.stringify(before[key])),
  );
  const body: Body = Object.fromEntries(members);
  const carried = [...new Set([...contact.carried, ...Object.keys(body)])];
  return { body, saved: changed(contact, { ...changes, carried }) };
}

/** For a form that shows only the first phone or e-mail: the further ones stay. An empty text removes the first. */
export function withFirst(entries: readonly string[], first: string): string[] {
  return [first, ...entries.filter(Boolean).slice(1)].filter(Boolean);
}
