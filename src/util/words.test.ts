import { expect, test } from 'vitest';
import { distanceInMeters } from './distance';
import { getMimeTypeFromFileName } from './mime';
import { randomString } from './random';
import { capitalize, capitalizeFirstLetter, compareTexts } from './words';

test('words are capitalised', () => {
  expect(capitalize('RESIDENCIAL  das água')).toBe('Residencial  Das Água');
  expect(capitalizeFirstLetter('órgão do Condomínio')).toBe('Órgão do Condomínio');
  expect(capitalizeFirstLetter(null) || 'Síndico').toBe('Síndico');
});

test('texts sort as in a Brazilian dictionary', () => {
  expect(['Telhado', 'Câmeras', 'Elétrico', 'Área comum', 'Elevador'].sort(compareTexts)).toEqual([
    'Área comum',
    'Câmeras',
    'Elétrico',
    'Elevador',
    'Telhado',
  ]);
});

test('random texts have their length and differ', () => {
  expect(randomString(64)).toMatch(/^[a-z\d]{64}$/i);
  expect(randomString(16)).not.toBe(randomString(16));
});

test('distances run over the surface of the Earth', () => {
  const saoPaulo = { latitude: -23.5505, longitude: -46.6333 };
  const rio = { latitude: -22.9068, longitude: -43.1729 };
  expect(distanceInMeters(saoPaulo, saoPaulo)).toBe(0);
  expect(distanceInMeters(saoPaulo, rio) / 1000).toBeCloseTo(361, -1);
});

test.each([
  ['Ata (2024).PDF', 'application/pdf'],
  ['pdf', 'application/pdf'],
  ['fotos.tar.gz', 'application/x-gzip'],
  ['voz.AAC', 'audio/aac'],
  ['planilha.xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  ['foto.heic', undefined],
  ['constructor', undefined],
  ['foto.', undefined],
])('the type of %j is %j', (name, type) => {
  expect(getMimeTypeFromFileName(name)).toBe(type);
});
