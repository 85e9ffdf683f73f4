/*
 * Checks, as tables of cases, which kind a file's type text leads to and which destinations are
 * offered for a folder or a file at different depths.
 */
import { expect, test } from 'vitest';
import { File } from '../../models/file';
import { destinationsOf, getFileTypeInfo } from './elements';
import { Folder } from './folder';

/**
 * This prefix itself contains `document`, so the spreadsheet and presentation rows also check that
 * those files aren't taken for plain documents.
 */
const OFFICE = 'application/vnd.openxmlformats-officedocument';

test.each([
  ['application/pdf', 'PDF'],
  ['jpg', 'IMAGE'],
  [`${OFFICE}.spreadsheetml.sheet`, 'SPREADSHEET'],
  [`${OFFICE}.presentationml.presentation`, 'PRESENTATION'],
  [`${OFFICE}.wordprocessingml.document`, 'DOCUMENT'],
  ['application/octet-stream', 'DOCUMENT'],
  ['video/mp4', 'VIDEO'],
  ['audio/3gpp', 'AUDIO'],
  ['application/zip', 'FILE'],
  ['', 'FILE'],
])('a file of type "%s" is %s', (type, fileType) => {
  expect(getFileTypeInfo(new File({ type })).fileType).toBe(fileType);
});

const [top, inner, own, other] = ['top', 'inner', 'own', 'other'].map(
  name => new Folder({ _id: name, name }),
);
const file = new File({ _id: 'file' });

// The siblings are the same in each case. `own` is missing where it is the element being moved,
// and the parent, if allowed, comes first.
test.each([
  ['a folder at the top level', own, [], ['other']],
  ['a folder in a top folder', own, [top], ['Documentos', 'other']],
  ['a file in a top folder', file, [top], ['own', 'other']],
  ['a file further down', file, [top, inner], ['top', 'own', 'other']],
])('where %s can be moved', (_, element, breadcrumb, names) => {
  expect(destinationsOf(element, breadcrumb, [own, other, file]).map(({ name }) => name)).toEqual(names);
});
