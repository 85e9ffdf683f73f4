/** For `$populate`: no more of a file or a person than the cards show. */
export const FILES = { path: 'files', select: 'url thumbnail type format name videoThumbnail' };

export const person = (path: string) => ({
  path,
  select: 'firstName lastName picture',
  populate: [{ path: 'picture', select: 'url thumbnail type format name' }],
});
