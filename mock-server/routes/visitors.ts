import { randomBytes } from 'node:crypto';
import { isMember, livesIn } from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import type { Row } from '../records.ts';
import { badRequest, forbidden, HttpError } from '../http-error.ts';
import { member, only, self, staff } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import { bodyOf, create, listReply, findOrThrow, resource, unmasked } from './common.ts';

const members = only(member);

const ofCondo = ({ store, params }: SignedInCall, collection: 'contacts' | 'accesses') =>
  store.data[collection].filter(({ condo }) => condo === params['condo']);

/** A number counts with or without its punctuation. */
function holdsDocument({ type, number = '' }: Record<string, string>) {
  const bare = (text: unknown) =>
    String(text)
      .replace(/[^\p{L}\d]/gu, '')
      .toUpperCase();
  return (contact: Row) =>
    asList(contact['ids']).some(
      document =>
        isObject(document) && document['type'] === type && bare(document['number']) === bare(number),
    );
}

/** Phones are kept as digits, however a form wrote them. */
function withPlainPhones(routes: Routes): Routes {
  const plain = (phone: unknown) => String(phone).replace(/[^\d*]/g, '');
  const entries = Object.entries(routes).map(([key, handle]) => [
    key,
    (call: SignedInCall) => {
      const { body } = call;
      const hasPhones = isObject(body) && 'phones' in body;
      if (hasPhones) call.body = { ...body, phones: asList(body['phones']).map(plain) };
      return handle(call);
    },
  ]);
  return Object.fromEntries(entries);
}

/** The days of a liberation are kept as their first instants in the condominium's time zone. */
export function withInstants({ store, params }: SignedInCall, body: JsonObject): JsonObject {
  const timeZone = String(store.find('condos', params['condo'])?.['timeZone'] ?? 'America/Sao_Paulo');
  const days = ['startDate', 'endDate'].filter(field => /^\d{4}-\d\d-\d\d$/.test(String(body[field])));
  const instants = days.map(field => [field, startOfDay(String(body[field]), timeZone)]);
  return { ...body, ...Object.fromEntries(instants) };
}

export function startOfDay(day: string, timeZone: string): string {
  const clock = new Date(`${day}T12:00Z`).toLocaleString('en', { timeZone, timeZoneName: 'longOffset' });
  return new Date(`${day}T00:00${clock.split('GMT')[1] || 'Z'}`).toISOString();
}

const newSerial = () => randomBytes(8).toString('hex').toUpperCase();

const issue = (call: SignedInCall, serial: unknown) =>
  create(call, 'accessKeys', bodyOf(call), { condo: call.params['condo'], serial });

function keyFromUser(call: SignedInCall) {
  const { permission, condoContact, userContact } = bodyOf(call);
  const liberation = findOrThrow(call, 'occurrences', permission);
  if (liberation.createdBy !== call.me._id) throw forbidden();
  if (liberation.status !== 'OPENED') throw new HttpError(409, 'A liberação não está mais aberta');
  const visitors = asList(liberation[condoContact ? 'condoContacts' : 'userContacts']);
  if (!visitors.includes(condoContact ?? userContact)) throw badRequest('not a visitor of the liberation');
  return issue(call, newSerial());
}

function keyFromGatekeeper(call: SignedInCall) {
  const { condoContact, type, serial } = bodyOf(call);
  findOrThrow(call, 'contacts', condoContact);
  if (type !== 'QR' && !serial) throw badRequest('a serial is due');
  return issue(call, type === 'QR' ? newSerial() : serial);
}

/** The gate would open now. */
function openGate(call: SignedInCall) {
  const key = call.store.data.accessKeys.find(({ serial }) => serial === bodyOf(call)['serial']);
  if (!key || !isMember(call.me, String(key['condo'])))
    throw new HttpError(404, 'Dispositivo não encontrado');
}

const contacts = 'condos/:condo/contacts';
const accesses = 'condos/:condo/accesses';

export const visitorRoutes: Routes = {
  ...withPlainPhones(resource(contacts, 'contacts', { softDelete: true })),
  [`GET ${contacts}/search`]: members(call => listReply(call, 'contacts', ofCondo(call, 'contacts'))),
  [`GET ${contacts}/searchByDocument/:type/:number`]: members(call =>
    listReply(call, 'contacts', ofCondo(call, 'contacts').filter(holdsDocument(call.params))),
  ),
  [`GET ${contacts}/:id/lgpd/:field`]: members(unmasked('contacts')),
  ...resource('users/:user/contacts', 'contacts', { read: [self], write: [self] }),

  ...resource(accesses, 'accesses', { read: [staff], write: [staff] }),
  [`GET ${accesses}`]: members(call => {
    const maySee = ({ residence }: Row) => staff(call) || livesIn(call.me, String(residence));
    return listReply(call, 'accesses', ofCondo(call, 'accesses').filter(maySee));
  }),
  [`POST ${accesses}/generateVisitorDevice/fromUser`]: members(keyFromUser),
  [`POST ${accesses}/generateVisitorDevice/fromGatekeeper`]: only(staff)(keyFromGatekeeper),

  'PUT qr-code/resident': openGate,
  'GET condos/:condo/linear/fastQrCode': members(call => {
    const linear = findOrThrow(call, 'condos', call.params['condo'])['linear'];
    const isOn = isObject(linear) && linear['enabled'] && linear['residentQrCode'];
    return { result: isOn ? { resp_qr_code: 'OK', qr_code: newSerial() } : { resp_qr_code: 'ERRO' } };
  }),
};
