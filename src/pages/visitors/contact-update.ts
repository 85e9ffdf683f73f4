import type { CondoContact } from '../../models/contact';
import { type Body, withChanges } from '../../models/read';

/**
 * What to send for the changes of a contact, and the contact as it is afterwards. The service replaces each member that it
 * is sent, and another user may have changed it meanwhile. So only the members in `changes` are sent, and a member that the
 * contact was loaded without only if the user has filled it in.
 */
export function contactUpdate(contact: CondoContact, changes: Partial<CondoContact>) {
  const saved = withChanges(contact, changes);
  const before = contact.createBackObject();
  const body: Body = {};
  for (const [key, value] of Object.entries(saved.createBackObject())) {
    const wasLoaded = contact.loadedMembers.includes(key);
    const isChanged = JSON.stringify(value) !== JSON.stringify(before[key]);
    if (key in changes && (wasLoaded || isChanged)) body[key] = value;
  }
  const loadedMembers = [...new Set([...contact.loadedMembers, ...Object.keys(body)])];
  return { body, saved: withChanges(saved, { loadedMembers }) };
}

/** Replaces the first phone or e-mail, for forms that show only that one. An empty text removes it. */
export function withFirst(entries: readonly string[], first: string): string[] {
  return [first, ...entries.filter(Boolean).slice(1)].filter(Boolean);
}
