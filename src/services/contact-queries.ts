import type { Query } from './http/query';
import { containing, namedLike, pictureAt } from './queries';

export const CONTACT_PICTURES: Query[] = [pictureAt(), pictureAt('ids.pictures')];

/**
 * For `$populate`: every field that the forms of a visitor and of a visitor's vehicle show. What isn't loaded would be
 * saved as empty.
 */
export const CONTACT_DETAILS: Query[] = [
  ...CONTACT_PICTURES,
  {
    path: 'condoVehicles',
    select: 'plate model type brand color pictures chassis parkingSpot',
    populate: pictureAt('pictures'),
  },
];

/** For `$populate`: the visitors of a liberation, with what the gate needs to record an access or to edit them. */
export const VISITORS_FOR_THE_GATE: Query = {
  path: 'condoContacts',
  select: 'firstName lastName condoVehicles picture ids phones type emails condo obs',
  populate: CONTACT_DETAILS,
};

/** For `$select`: the fields of the form in which residents edit a visitor. */
export const PERSONAL_DATA = 'firstName lastName ids phones emails picture type birthDate';

/** Searches contacts: by document number if the text has a digit, else each of its words must be in the name. */
export function contactSearch(text: string): Query {
  const all = { deleted: false, $sort: 'firstName lastName' };
  if (!text) return all;
  if (/\d/.test(text)) return { ...all, ids: { $elemMatch: { number: containing(text) } } };
  return { ...all, $and: namedLike(text, { cedilla: true }) };
}
