import { escapePattern, searchPatterns } from '../util/accents';
import type { Query } from './http/query';

const PICTURE_FIELDS = 'thumbnail url type format name';

/** For `$populate`: a picture, or a list of them. */
export const pictureAt = (path = 'picture') => ({ path, select: PICTURE_FIELDS });

/** For `$populate`: attachments, among which there may be videos. */
export const filesAt = (path: string) => ({ path, select: `${PICTURE_FIELDS} videoThumbnail` });

/** For `$populate`: a person's name. */
export const nameAt = (path: string) => ({ path, select: 'firstName lastName' });

/** For `$populate`: a person's name and picture. */
export const personAt = (path: string, select = 'firstName lastName picture') => ({
  path,
  select,
  populate: [pictureAt()],
});

/** For `$populate`: a unit's name. */
export const unitAt = (path = 'residence') => ({ path, select: 'identification' });

/** Matches a pattern of `util/accents`, ignoring case. */
export const matching = ($regex: string) => ({ $regex, $options: 'i' });

/** Matches texts that contain the typed one, ignoring case. An empty text is no condition. */
export const containing = (text: string) => (text ? matching(escapePattern(text)) : undefined);

/** For `$and`: each typed word is in the first or the last name, in any order. */
export function namedLike(text: string, { cedilla = false } = {}): Query[] {
  const words = searchPatterns(text, { cedilla }).map(matching);
  return words.map(word => ({ $or: [{ firstName: word }, { lastName: word }] }));
}
