import { expect, test } from 'vitest';
import { linkify } from './linkify';

test.each([
  ['Veja https://obra.test/a?b=1#c.', ['https://obra.test/a?b=1#c']],
  [
    '(www.obra.test/@ana), ou obra.com.br/fotos!',
    ['https://www.obra.test/@ana', 'https://obra.com.br/fotos'],
  ],
  ['Escreva a ana.lima@obra.com.br.', ['mailto:ana.lima@obra.com.br']],
  ['#manutenção com @síndico', ['#manutenção', '@síndico']],
  ['Apto #101, C#, R$ 1.200,00.\njavascript:alert(1) etc.Brasil', []],
])('%j', (typed, found) => {
  const stretches = linkify(typed);
  expect(stretches.map(({ text }) => text).join('')).toBe(typed);
  expect(stretches.flatMap(({ text, link, isTag }) => link ?? (isTag ? text : []))).toEqual(found);
});
