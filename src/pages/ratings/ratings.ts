import { list, nested, number, reply, text } from '../../models/read';
import { User } from '../../models/user';

/** A place or service that people rate, item by item. The service works out its mark. */
export type CondoRatingLocal = Readonly<ReturnType<typeof readPlace>>;

export function readPlace(value: unknown) {
  const sent = reply(value);
  return {
    _id: text(sent._id),
    title: text(sent.title),
    description: text(sent.description),
    items: list(sent.items, text),
    rating: number(sent.rating, 0),
    totalOfRatings: number(sent.totalOfRatings, 0),
  };
}

/** What one person thinks of a place. */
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
    unit: text(reply(sent.residence).identification),
    finalRating: number(sent.finalRating, 0),
    createdBy: nested(User, sent.createdBy),
    createdAt: text(sent.createdAt),
  };
}

/** An item without a mark holds 0, and counts so. */
export const meanOf = (marks: readonly number[]) =>
  marks.reduce((sum, mark) => sum + mark, 0) / (marks.length || 1);

/** Whoever gives poor marks says why. Before the first mark, any opinion will do. */
export function isOpinionEnough(opinion: string, marks: readonly number[]): boolean {
  const mean = meanOf(marks);
  return mean >= 4 || opinion.length >= (mean ? 3 : 1);
}

/** How much of each of five stars is filled: a mark is shown upward to the next half. */
export const starsOf = (mark: number) =>
  [0, 1, 2, 3, 4].map(before => (mark - before > 0.5 ? 'full' : mark > before ? 'half' : 'none'));
