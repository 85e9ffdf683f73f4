import { escapePattern, searchPatterns } from '../util/accents';
import type { Query } from './http/query';

// The parts that the queries of many features are made of.

const PICTURE_FIELDS = 'thumbnail url type format name';

/** For `$populate`: a picture, or a list of them. */
export const pictureAt = (path = 'picture') => ({ path, select: PICTURE_FIELDS });

/** For `$populate`: attachments, among which there may be videos. */
export const filesAt = (path: string) => ({ path, select: `${PICTURE_FIELDS} videoThumbnail` });

/** For `$populate`: somebody who is only named. */
export const nameAt = (path: string) => ({ path, select: 'firstName lastName' });

/** For `$populate`: somebody who is shown by name and picture. */
export const personAt = (path: string, select = 'firstName lastName picture') => ({
  path,
  select,
  populate: [pictureAt()],
});

/** For `$populate`: a unit that is only named. */
export const unitAt = (path = 'residence') => ({ path, select: 'identification' });

/** The texts that a pattern of `text/accents` finds, in any case. */
export const matching = ($regex: string) => ({ $regex, $options: 'i' });

/** The texts that hold the typed one, in any case. An empty one is no condition. */
export const containing = (text: string) => (text ? matching(escapePattern(text)) : undefined);

/** For `$and`: each word typed stands in the first or in the last name, in any order. */
export function namedLike(text: string, { cedilla = false } = {}): Query[] {
  const words = searchPatterns(text, { cedilla }).map(matching);
  return words.map(word => ({ $or: [{ firstName: word }, { lastName: word }] }));
}
