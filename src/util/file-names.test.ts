/*
 * Checks how file names are shortened for display, made fit to store on a device, and how sizes
 * are written.
 */
import { expect, test } from 'vitest';
import { formatSize, nameOnDevice, shortName } from './file-names';

test.each([
  ['Ata (2024).pdf', 'Ata (2024).pdf'],
  ['Ata da assembleia de março.pdf', 'Ata da asse….pdf'],
  ['👨‍👩‍👧'.repeat(10), '👨‍👩‍👧'.repeat(10)],
  ['👨‍👩‍👧'.repeat(20), `${'👨‍👩‍👧'.repeat(11)}…${'👨‍👩‍👧'.repeat(4)}`],
])('%s is shown as %s', (name, short) => {
  // The limit of 16 includes the ellipsis and the ending: 11 + 1 + 4. A family emoji counts as one
  // character, though it consists of several code points.
  expect(shortName(name, 16)).toBe(short);
});

test.each([
  [{ name: 'Ata.PDF', format: 'pdf' }, 'Ata.PDF'],
  [{ name: '../../etc/Ata.pdf' }, 'Ata.pdf'],
  [{ name: 'C:\\atas\\..' }, 'arquivo'],
  [{ name: 'Ata', type: 'application/pdf' }, 'Ata.pdf'],
  [{ name: 'pdf', type: 'application/pdf' }, 'pdf.pdf'],
  [{ name: 'Regras v1.2', type: 'text/plain' }, 'Regras v1.2.txt'],
  [{ name: 'Contas', type: 'application/octet-stream', format: 'xlsx' }, 'Contas.xlsx'],
  [{ name: 'Contas', type: 'application/octet-stream' }, 'Contas'],
  [{ name: 'Planta.xyz9', format: 'xyz9' }, 'Planta.xyz9'],
  [{ name: 'Ata', type: 'application/pdf', format: '/../x' }, 'Ata.pdf'],
])('%j is kept as %s', (file, name) => {
  expect(nameOnDevice(file)).toBe(name);
});

test('a name that no phone could keep is cut, and keeps its extension', () => {
  // Each "ç" takes two bytes in UTF-8, so this name has 400 bytes before its extension.
  const name = nameOnDevice({ name: 'ç'.repeat(200), type: 'application/pdf' });
  // The length is measured in bytes, since counting characters would miss that.
  expect(new TextEncoder().encode(name).length).toBeLessThan(255);
  expect(name).toMatch(/^ç+…ç+\.pdf$/);
});

test.each([
  [0, '0 B'],
  [1023, '1.023 B'],
  [1536, '1,5 kB'],
  [5 * 1024 ** 2, '5 MB'],
])('%i bytes read %s', (bytes, size) => {
  // A kB here is 1024 bytes, so 1536 reads 1,5, and 1023 is still written in bytes.
  expect(formatSize(bytes)).toBe(size);
});
