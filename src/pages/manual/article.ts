/**
 * An article as it is written. Names on the screen stand in capitals; a word that a condominium may have its own for
 * stands in braces, with the small words that agree with it: "o número {da sua unidade}".
 *
 * `npm run manual` walks through each article in the app, looks for each of its names, and takes its pictures.
 */
export interface Article {
  /** Names its walk and its pictures. */
  readonly id: string;
  readonly title: string;
  /** Whom it is for. */
  readonly role?: string;
  readonly content: readonly (string | Picture)[];
}

interface Picture {
  /** What it shows, for those who don't see it. */
  readonly picture: string;
}

/** Of the phone that the pictures are taken on. */
export const PICTURE_SIZE = { width: 360, height: 640 };

export const picturesOf = ({ content }: Article) => content.filter(item => typeof item !== 'string');

/** The address of an article's first or second picture. */
export const pictureAt = ({ id }: Article, place: number) =>
  `assets/manual/${id}${place ? `-${place + 1}` : ''}.webp`;
