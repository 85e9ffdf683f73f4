import { notify } from '../notify.ts';
import { membersOf } from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import type { Row } from '../records.ts';
import { badRequest } from '../http-error.ts';
import { manager, member, only, type Right, staff } from '../rights.ts';
import type { Routes } from '../router.ts';
import type { Store } from '../store.ts';
import { bodyOf, update, create, listReply, findOrThrow, resource, recordReply, unmasked } from './common.ts';

const ADS = 'condos/:condo/advertises';
const FOUND = 'condos/:condo/lost-and-founds';
const PLACES = 'condos/:condo/rating-local';

/** Every member places ads, and changes only the own ones. */
const advertiser: Right = call =>
  call.params['id']
    ? findOrThrow(call, 'advertises', call.params['id'])['createdBy'] === call.me._id
    : member(call);

const mean = (marks: number[]) =>
  marks.length ? Math.round((marks.reduce((sum, mark) => sum + mark) / marks.length) * 10) / 10 : 0;

const marksOf = ({ ratings }: JsonObject) =>
  asList(ratings).map(entry => Number(isObject(entry) && entry['rating']));

/** Works out the mark of each of a place's ratings, and of the place. */
export function updateRatings(store: Store, place: Row) {
  const ratings = store.data.ratings.filter(rating => rating['place'] === place._id);
  const marks = ratings.map(rating => (rating['finalRating'] = mean(marksOf(rating))));
  Object.assign(place, { rating: mean(marks), totalOfRatings: marks.length });
}

export const communityRoutes: Routes = {
  ...resource(ADS, 'advertises', {
    write: [manager, advertiser],
    afterCreate(call, ad) {
      const condo = findOrThrow(call, 'condos', ad['condo']);
      ad['city'] = condo['city'];
      const news = { type: 'ADVERTISE-NEW', heading: 'Novo classificado', message: String(ad['title']) };
      notify(call, membersOf(call.store, condo._id), { ...news, condo: condo._id });
    },
  }),
  'GET advertises': call => {
    const $populate = [
      'pictures',
      { path: 'createdBy', select: 'firstName lastName picture', populate: 'picture' },
    ];
    call.query = { ...call.query, $populate };
    return listReply(
      call,
      'advertises',
      call.store.data.advertises.filter(ad => ad['public']),
    );
  },

  ...resource(FOUND, 'lostAndFounds', {
    write: [staff],
    afterCreate: (_, found) => (found['status'] = 'PENDING'),
  }),
  [`PUT ${FOUND}/:id/withdraw`]: only(staff)(call => {
    const found = findOrThrow(call, 'lostAndFounds', call.params['id']);
    if (found['status'] === 'CLOSED') throw badRequest('handed over already');
    const { withdrawBy } = bodyOf(call);
    update(call, 'lostAndFounds', found, {
      withdrawBy,
      withdrawAt: new Date().toISOString(),
      status: 'CLOSED',
    });
    return recordReply(call, 'lostAndFounds', found);
  }),

  ...resource(PLACES, 'ratingLocals', { write: [manager] }),
  [`GET ${PLACES}/:id/rating`]: only(manager)(call => {
    const { _id } = findOrThrow(call, 'ratingLocals', call.params['id']);
    return listReply(
      call,
      'ratings',
      call.store.data.ratings.filter(({ place }) => place === _id),
    );
  }),
  [`POST ${PLACES}/:id/rating`]: only(member)(call => {
    const place = findOrThrow(call, 'ratingLocals', call.params['id']);
    if (!marksOf(bodyOf(call)).every(mark => mark >= 1 && mark <= 5))
      throw badRequest('marks go from 1 to 5');
    create(call, 'ratings', bodyOf(call), { place: place._id, condo: place['condo'] });
    updateRatings(call.store, place);
    return { stored: true };
  }),

  ...resource('condos/:condo/faqs', 'faqs', { write: [manager] }),

  'GET partners': call => listReply(call, 'partners', call.store.data.partners),
  'GET partners/:id/lgpd/:field': unmasked('partners'),
};
