/*
 * Checks which icon and loading state a file gets from its type, and that a failed preview changes
 * what is shown but not what is sent back.
 */
import { expect, test } from 'vitest';
import { File } from './file';

/**
 * The word "document" inside this prefix makes these types count as documents, so they get past
 * the general icon and reach their own.
 */
const OFFICE = 'application/vnd.openxmlformats-officedocument';

// Matching is case-sensitive, so "IMAGE/JPEG" belongs to no kind and gets the general icon. Images
// and videos start with hasLoaded false until their preview reports back.
test.each([
  ['image', 'small.jpg', false],
  ['jpg', 'small.jpg', false],
  ['image/jpeg', 'small.jpg', false],
  ['IMAGE/JPEG', 'assets/img/general-file-icon.png', true],
  ['application/pdf', 'assets/img/pdf-icon.png', true],
  ['application/msword', 'assets/img/general-file-icon.png', true],
  ['application/vnd.ms-excel', 'assets/img/general-file-icon.png', true],
  [`${OFFICE}.presentationml.presentation`, 'assets/img/ppt-icon.png', true],
  [`${OFFICE}.spreadsheetml.sheet`, 'assets/img/xls-icon.png', true],
  [`${OFFICE}.wordprocessingml.document`, 'assets/img/doc-icon.png', true],
  ['text/x-vcard', 'assets/img/doc-icon.png', true],
  ['audio/mpeg', 'assets/img/audio-thumbnail.png', true],
  ['video/3gpp', 'assets/img/audio-thumbnail.png', false],
  ['', 'assets/img/general-file-icon.png', true],
])('a file of type "%s" is shown as %s', (type, icon, hasLoaded) => {
  const file = new File({ type, thumbnail: 'small.jpg' });
  expect([file.getDocumentIcon(), file.hasLoaded]).toEqual([icon, hasLoaded]);
});

test('a preview that fails here stays stored for everybody else', () => {
  const file = new File({ _id: 'f', type: 'image', thumbnail: 'small.jpg' });
  file.onThumbnailError();
  expect(file).toMatchObject({ thumbnail: 'assets/img/no-image.png', hasLoaded: true });
  expect(file.createBackObject()).toMatchObject({ thumbnail: 'small.jpg' });
});
