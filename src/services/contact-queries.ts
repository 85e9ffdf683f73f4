import type { Query } from './http/query';
import { containing, namedLike, pictureAt } from './queries';

export const CONTACT_PICTURES: Query[] = [pictureAt(), pictureAt('ids.pictures')];

/** All that the forms of a visitor and of a visitor's vehicle show, and would otherwise save as empty. */
export const CONTACT_DETAILS: Query[] = [
  ...CONTACT_PICTURES,
  {
    path: 'condoVehicles',
    select: 'plate model type brand color pictures chassis parkingSpot',
    populate: pictureAt('pictures'),
  },
];

/** For `$populate`: the visitors of a liberation as the gate needs them, to record an access or to edit them. */
export const VISITORS_FOR_THE_GATE: Query = {
  path: 'condoContacts',
  select: 'firstName lastName condoVehicles picture ids phones type emails condo obs',
  populate: CONTACT_DETAILS,
};

/** What the form that residents have for a visitor shows. */
export const PERSONAL_DATA = 'firstName lastName ids phones emails picture type birthDate';

/** The contacts that a text finds, by name. With a digit in it, it is a document's number; else each word is of the name. */
export function contactSearch(text: string): Query {
  const all = { deleted: false, $sort: 'firstName lastName' };
  if (!text) return all;
  if (/\d/.test(text)) return { ...all, ids: { $elemMatch: { number: containing(text) } } };
  return { ...all, $and: namedLike(text, { cedilla: true }) };
}
