import { list, nested, number, reply, text } from '../../models/read';
import { User } from '../../models/user';

/** A place or service of the condominium that people rate. The service calculates its average rating. */
export type CondoRatingLocal = Readonly<ReturnType<typeof readPlace>>;

export function readPlace(value: unknown) {
  const sent = reply(value);
  return {
    _id: text(sent._id),
    title: text(sent.title),
    description: text(sent.description),
    /** What people rate about the place, such as "Limpeza". */
    items: list(sent.items, text),
    rating: number(sent.rating, 0),
    totalOfRatings: number(sent.totalOfRatings, 0),
  };
}

/** One person's rating of a place: one to five stars for each item, and an opinion. */
export type CondoRating = Readonly<ReturnType<typeof readRating>>;

export function readRating(value: unknown) {
  const sent = reply(value);
  return {
    _id: text(sent._id),
    description: text(sent.description),
    ratings: list(sent.ratings, reply).map(({ item, rating }) => ({
      item: text(item),
      rating: number(rating, 0),
    })),
    unitName: text(reply(sent.residence).identification),
    finalRating: number(sent.finalRating, 0),
    createdBy: nested(User, sent.createdBy),
    createdAt: text(sent.createdAt),
  };
}

/** Items without a rating count as 0. */
export function averageOf(ratings: readonly number[]): number {
  if (!ratings.length) return 0;
  const sum = ratings.reduce((total, rating) => total + rating, 0);
  return sum / ratings.length;
}

/** People who give less than 4 stars on average must explain why. */
export function isOpinionValid(opinion: string, ratings: readonly number[]): boolean {
  const average = averageOf(ratings);
  if (average >= 4) return true;
  const minLength = average > 0 ? 3 : 1;
  return opinion.length >= minLength;
}

export type Star = 'full' | 'half' | 'empty';

/** The five stars that show a rating, rounded up to the next half: 3.2 gives three full stars and a half one. */
export function starsOf(rating: number): Star[] {
  return [1, 2, 3, 4, 5].map(position => {
    if (rating > position - 0.5) return 'full';
    return rating > position - 1 ? 'half' : 'empty';
  });
}
