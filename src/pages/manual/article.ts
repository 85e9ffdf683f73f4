/**
 * An article as it is written. Its texts follow two rules:
 *
 * - Names that the user sees on the screen are in capitals.
 * - Words that a condominium may have replaced by its own are in braces, together with the words that have to agree with
 *   them: "o número {da sua unidade}". See `inOwnWords`.
 *
 * `npm run manual` follows each article in the app, looks for the names on the screen, and takes the pictures.
 */
export interface Article {
  /** Also names its walk in `scripts/manual/walks`, and its pictures. */
  readonly id: string;
  readonly title: string;
  /** For whom the answer is meant. */
  readonly role?: string;
  readonly content: readonly (string | Picture)[];
}

interface Picture {
  /** A description for screen readers. */
  readonly picture: string;
}

/** The screen size of the phone that the pictures are taken on. */
export const PICTURE_SIZE = { width: 360, height: 640 };

export const picturesOf = ({ content }: Article) => content.filter(item => typeof item !== 'string');

/** The address of a picture of an article: `vote.webp`, `vote-2.webp`. */
export const pictureAt = ({ id }: Article, index: number) =>
  `assets/manual/${id}${index ? `-${index + 1}` : ''}.webp`;
