/*
 * Keeps a condominium's contacts, its list of accesses and the keys that visitors show at the
 * gate. A key starts either from a member's open liberation or from a gatekeeper, and both ways
 * end in `createKey`, which stores it with its serial. `openGate` later finds the key by that
 * serial. The two exported functions turn plain days into instants in the condominium's time zone.
 */
import { randomBytes } from 'node:crypto';
import { badRequest, forbidden, HttpError } from '../http-error.ts';
import { isMember, livesIn } from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import { id, text } from '../collections.ts';
import type { Row } from '../records.ts';
import { gatekeeper, member, only, self } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, create, findOrThrow, listReply, resource, unmasked } from './common.ts';

const forMembers = only(member);

const ofCondo = ({ store, params }: SignedInCall, collection: 'contacts' | 'accesses') =>
  store.data[collection].filter(({ condo }) => condo === params['condo']);

/** Whether a contact has a document with this number. Punctuation and letter case don't count. */
function hasDocument(contact: Row, type = '', number = '') {
  // Both numbers pass through this, so "12.345.678-x" matches "12345678X". The type isn't
  // normalized and has to be equal.
  const normalize = (text: unknown) =>
    String(text)
      .replace(/[^\p{L}\d]/gu, '')
      .toUpperCase();
  return asList(contact['ids']).some(
    document =>
      isObject(document) && document['type'] === type && normalize(document['number']) === normalize(number),
  );
}

/** Wraps the routes of contacts: phone numbers are stored without punctuation. Asterisks stay, as they mark masked digits. */
function withPlainPhones(routes: Routes): Routes {
  // For example, "(11) 9****-4321" becomes "119****4321".
  const withoutPunctuation = (phone: unknown) => String(phone).replace(/[^\d*]/g, '');
  const entries = Object.entries(routes).map(([key, handle]) => [
    key,
    (call: SignedInCall) => {
      const { body } = call;
      const hasPhones = isObject(body) && 'phones' in body;
      // Only a body that has phones is rewritten, so an update without them doesn't gain an empty
      // list that could wipe the stored ones.
      if (hasPhones) call.body = { ...body, phones: asList(body['phones']).map(withoutPunctuation) };
      return handle(call);
    },
  ]);
  return Object.fromEntries(entries);
}

/** Dates without a time, as a liberation has them, are stored as the start of that day in the condominium's time zone. */
export function withInstants({ store, params }: SignedInCall, body: JsonObject): JsonObject {
  const timeZone = String(store.find('condos', params['condo'])?.['timeZone'] ?? 'America/Sao_Paulo');
  // Values that already have a time don't match the pattern and are kept as they are.
  const days = ['startDate', 'endDate'].filter(field => /^\d{4}-\d\d-\d\d$/.test(String(body[field])));
  const instants = days.map(field => [field, startOfDay(String(body[field]), timeZone)]);
  return { ...body, ...Object.fromEntries(instants) };
}

export function startOfDay(day: string, timeZone: string): string {
  // Reads the zone's offset on that day, so daylight saving time is taken into account. For
  // "2026-12-19" in São Paulo the text ends in "GMT-03:00", and the result is
  // "2026-12-19T03:00:00.000Z". At zero offset nothing follows "GMT", and the empty text has to
  // become "Z"; `??` would let it through.
  const clock = new Date(`${day}T12:00Z`).toLocaleString('en', { timeZone, timeZoneName: 'longOffset' });
  return new Date(`${day}T00:00${clock.split('GMT')[1] || 'Z'}`).toISOString();
}

/**
 * Eight random bytes give sixteen hexadecimal digits.
 */
const newSerial = () => randomBytes(8).toString('hex').toUpperCase();

const createKey = (call: SignedInCall, body: JsonObject, serial: unknown) =>
  create(call, 'accessKeys', body, { condo: call.params['condo'], serial });

function keyFromUser(call: SignedInCall) {
  const body = bodyOf(call, { type: text, permission: id, condoContact: id, userContact: id });
  const { permission, condoContact, userContact } = body;
  const liberation = findOrThrow(call, 'occurrences', permission);
  // Members can make keys only from liberations that they created themselves, and only while these
  // are open.
  if (liberation.createdBy !== call.me._id) throw forbidden();
  if (liberation.status !== 'OPENED') throw new HttpError(409, 'A liberação não está mais aberta');
  // The kind of contact sent decides which of the liberation's two lists is searched. A body with
  // neither contact names no visitor and is refused below.
  const visitors = asList(liberation[condoContact ? 'condoContacts' : 'userContacts']);
  if (!visitors.includes(condoContact ?? userContact)) throw badRequest('not a visitor of the liberation');
  return createKey(call, body, newSerial());
}

function keyFromGatekeeper(call: SignedInCall) {
  const body = bodyOf(call, {
    type: text,
    serial: text,
    accessType: text,
    approvedByName: text,
    condoContact: id,
    condoVehicle: id,
    residence: id,
    obs: text,
  });
  const { condoContact, type, serial } = body;
  // Called only for its error: a key must belong to a contact that exists.
  findOrThrow(call, 'contacts', condoContact);
  // A QR key gets a new serial, and one sent along is ignored. Other types must bring their own.
  if (type !== 'QR' && !serial) throw badRequest('a serial is required');
  return createKey(call, body, type === 'QR' ? newSerial() : serial);
}

/** Replies with an error unless the scanned key is one of the user's condominiums. There is no gate to open. */
function openGate(call: SignedInCall) {
  const scanned = bodyOf(call, { serial: text })['serial'];
  const key = call.store.data.accessKeys.find(({ serial }) => serial === scanned);
  // An unknown serial and a key of another condominium get the same reply, so it doesn't reveal
  // that the key exists elsewhere.
  if (!key || !isMember(call.me, String(key['condo'])))
    throw new HttpError(404, 'Dispositivo não encontrado');
}

const CONTACTS = 'condos/:condo/contacts';
const ACCESSES = 'condos/:condo/accesses';

export const visitorRoutes: Routes = {
  ...withPlainPhones(resource(CONTACTS, 'contacts', { softDelete: true })),
  [`GET ${CONTACTS}/search`]: forMembers(call => listReply(call, 'contacts', ofCondo(call, 'contacts'))),
  [`GET ${CONTACTS}/searchByDocument/:type/:number`]: forMembers(call =>
    listReply(
      call,
      'contacts',
      ofCondo(call, 'contacts').filter(contact =>
        hasDocument(contact, call.params['type'], call.params['number']),
      ),
    ),
  ),
  [`GET ${CONTACTS}/:id/lgpd/:field`]: forMembers(unmasked('contacts')),
  ...resource('users/:user/contacts', 'contacts', { read: [self], write: [self] }),

  ...resource(ACCESSES, 'accesses', { read: [gatekeeper], write: [gatekeeper] }),
  [`GET ${ACCESSES}`]: forMembers(call => {
    // Members who aren't gatekeepers see only the accesses of units they live in. One without any
    // gets an empty list, not an error.
    const maySee = ({ residence }: Row) => gatekeeper(call) || livesIn(call.me, String(residence));
    return listReply(call, 'accesses', ofCondo(call, 'accesses').filter(maySee));
  }),
  [`POST ${ACCESSES}/generateVisitorDevice/fromUser`]: forMembers(keyFromUser),
  [`POST ${ACCESSES}/generateVisitorDevice/fromGatekeeper`]: only(gatekeeper)(keyFromGatekeeper),

  'PUT qr-code/resident': openGate,
  'GET condos/:condo/linear/fastQrCode': forMembers(call => {
    const linear = findOrThrow(call, 'condos', call.params['condo'])['linear'];
    // Both settings must be on. Otherwise the refusal is in `resp_qr_code`, not in the HTTP
    // status, so callers have to read the body.
    const isOn = isObject(linear) && linear['enabled'] && linear['residentQrCode'];
    return { result: isOn ? { resp_qr_code: 'OK', qr_code: newSerial() } : { resp_qr_code: 'ERRO' } };
  }),
};
