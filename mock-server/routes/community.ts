/*
 * Serves what the members of a condominium share: ads, lost and found objects, rated places,
 * questions and partners. Most routes come from `resource`, and the hooks and extra routes here
 * add what it lacks, such as notifications, withdrawal and averages. The averages are stored on
 * the ratings and on the place, so they have to be calculated again after each new rating.
 */
import { badRequest } from '../http-error.ts';
import { notify } from '../notify.ts';
import { membersOf } from '../people.ts';
import { asList, isObject, type JsonObject } from '../query.ts';
import { text } from '../collections.ts';
import type { Row } from '../records.ts';
import { manager, member, only, type Right, staff } from '../rights.ts';
import type { Routes } from '../router.ts';
import type { Store } from '../store.ts';
import { bodyOf, create, findOrThrow, listReply, recordReply, resource, unmasked, update } from './common.ts';

const ADS = 'condos/:condo/advertises';
const LOST_AND_FOUNDS = 'condos/:condo/lost-and-founds';
const PLACES = 'condos/:condo/rating-local';

/** Every member may create ads, and change his or her own ones. */
const advertiser: Right = call => {
  // Without an `id` in the path the request creates an ad, and membership is enough. With one,
  // only the creator of that ad passes.
  const { id } = call.params;
  return id ? findOrThrow(call, 'advertises', id)['createdBy'] === call.me._id : member(call);
};

/** To one decimal; 0 when there are no stars yet. */
function average(stars: number[]) {
  // `reduce` has no initial value and would throw on an empty list.
  if (!stars.length) return 0;
  const total = stars.reduce((sum, value) => sum + value);
  // For 4, 5 and 5 stars: 14 / 3 = 4.67, times 10 and rounded is 47, which gives 4.7.
  return Math.round((total / stars.length) * 10) / 10;
}

/** A rating gives stars to several aspects of a place. */
const starsOf = ({ ratings }: JsonObject) =>
  asList(ratings).map(entry => Number(isObject(entry) && entry['rating']));

/** Calculates the average of each rating of a place, and from them that of the place. */
export function updateRatings(store: Store, place: Row) {
  const ratings = store.data.ratings.filter(rating => rating['place'] === place._id);
  // Each rating weighs the same in the place's average, however many aspects it has. Ratings of
  // (5, 4) and (3, 3) average 4.5 and 3, and the place gets 3.75, rounded to 3.8.
  const averages = ratings.map(rating => average(starsOf(rating)));
  ratings.forEach((rating, index) => (rating['finalRating'] = averages[index]));
  Object.assign(place, { rating: average(averages), totalOfRatings: ratings.length });
}

export const communityRoutes: Routes = {
  ...resource(ADS, 'advertises', {
    write: [manager, advertiser],
    // Runs before the reply is made, so the new ad is already sent with its city.
    afterCreate(call, ad) {
      const condo = findOrThrow(call, 'condos', ad['condo']);
      ad['city'] = condo['city'];
      notify(call, membersOf(call.store, condo._id), {
        type: 'ADVERTISE-NEW',
        heading: 'Novo classificado',
        message: String(ad['title']),
        condo: condo._id,
      });
    },
  }),
  'GET advertises': call => {
    const $populate = [
      'pictures',
      { path: 'createdBy', select: 'firstName lastName picture', populate: 'picture' },
    ];
    // Placed after the spread, so it replaces any `$populate` that the request sent, while its
    // other parameters stay.
    call.query = { ...call.query, $populate };
    return listReply(
      call,
      'advertises',
      call.store.data.advertises.filter(ad => ad['public']),
    );
  },

  ...resource(LOST_AND_FOUNDS, 'lostAndFounds', {
    write: [staff],
    remove: [manager],
    afterCreate: (_, found) => (found['status'] = 'PENDING'),
  }),
  [`PUT ${LOST_AND_FOUNDS}/:id/withdraw`]: only(staff)(call => {
    const found = findOrThrow(call, 'lostAndFounds', call.params['id']);
    // Keeps the name and the time of the first withdrawal from being overwritten.
    if (found['status'] === 'CLOSED') throw badRequest('already withdrawn');
    const { withdrawBy } = bodyOf(call, { withdrawBy: text });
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
    const body = bodyOf(call, 'ratings');
    // An entry without a number becomes 0 or NaN, and both fail this comparison.
    if (!starsOf(body).every(stars => stars >= 1 && stars <= 5))
      throw badRequest('a rating has 1 to 5 stars');
    // The place and condominium given here win over those in the body.
    create(call, 'ratings', body, { place: place._id, condo: place['condo'] });
    // Has to follow `create`, because it reads the ratings from the store and must find the new
    // one there.
    updateRatings(call.store, place);
    return { stored: true };
  }),

  ...resource('condos/:condo/faqs', 'faqs', { write: [manager] }),

  'GET partners': call => listReply(call, 'partners', call.store.data.partners),
  'GET partners/:id/lgpd/:field': unmasked('partners'),
};
