/*
 * Adds five keys to a condominium and the lending history of one, which is out at the moment. Unit
 * 502B must already be in the store.
 */
import type { Condo } from '../records.ts';
import type { Store } from '../store.ts';
import { ago } from './made-up.ts';

/** The keys that the gate lends to residents. One of them is lent. */
export function addKeys(store: Store, { _id: condo }: Condo) {
  const add = (code: string, name: string, fields = {}) =>
    store.add('keys', { condo, code, name, gate: true, status: 'AVAILABLE', createdAt: ago(400), ...fields });
  add('A1', 'Academia');
  add('M1', 'Casa de máquinas');
  add('S1', 'Salão de festas');
  add('', 'Depósito do jardim');

  const unit = store.data.residences.find(({ identification }) => identification === '502B')!;
  const person = 'Marcos Andrade';
  // Shared by the key and its last history entry, so that both show the same loan, 72 minutes old.
  const borrowDate = ago(0.05);
  const grill = add('C1', 'Churrasqueira', {
    status: 'UNAVAILABLE',
    person,
    residence: unit._id,
    borrowDate,
  });
  for (const [type, createdAt, obs] of [
    ['OUT', ago(35), 'Levou também a grelha'],
    ['IN', ago(34.7), ''],
    ['OUT', borrowDate, ''],
  ]) {
    // Stores the unit's identification, whereas the key holds its _id.
    store.add('keyHistory', { key: grill._id, type, person, residence: unit.identification, createdAt, obs });
  }
}
