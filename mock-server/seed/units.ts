/*
 * Enriches one existing unit, partly through new records that point to it and its condominium, and
 * partly by changing the unit itself, whose lists of emergency contacts and documents must already
 * exist.
 */
import type { Unit } from '../records.ts';
import type { Store } from '../store.ts';
import { cpf, phone } from './made-up.ts';
import { addPortrait, addView } from './pictures.ts';

/** Adds to one unit what the other units lack: an elderly dependent, a motorcycle, a bicycle, a document. */
export function addSpecialCases(store: Store, unit: Unit) {
  const home = { condo: unit.condo, residence: unit._id };
  // With a birthday on 1 January, the dependent is 81 throughout the current year.
  store.add('dependents', {
    ...home,
    name: 'Otília Andrade',
    birthDate: `${new Date().getFullYear() - 81}-01-01`,
    kinship: 'Mãe',
    cpf: cpf(700),
    rg: '12.345.678-9',
    phone: phone(700),
    specialNeeds: true,
    specialNeedsDetails: 'Usa cadeira de rodas',
    picture: addPortrait(store, 701),
  });
  // Blank values that both vehicles share. The motorcycle then sets its plate and the bicycle its
  // chassis.
  const vehicle = { ...home, plate: '', chassis: '', parkingSpot: '', pictures: [] };
  store.add('vehicles', {
    ...vehicle,
    type: 'MOTORCYCLE',
    brand: 'HONDA',
    model: 'CG 160',
    plate: 'FZR4E21',
  });
  store.add('vehicles', {
    ...vehicle,
    type: 'BICYCLE',
    brand: 'CALOI',
    model: 'Elite',
    chassis: 'CA2210457',
  });
  unit.emergencyContacts.push({ name: 'Paula Andrade', phone: '(19) 99640-1187', parentage: 'Irmã' });

  const inspection = addView(store, 'vistoria', 3);
  // addView takes no tags, so they are set on the file's record after it has been stored.
  store.find('files', inspection)!.tags = ['Vistoria da varanda'];
  unit.documents.push(inspection);
}
