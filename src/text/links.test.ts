/*
 * Checks which typed addresses become web links, and that a chat link carries its phone and
 * message.
 */
import { expect, test } from 'vitest';
import { siteLink, whatsAppLink } from './links';

test.each([
  ['http://a.example/x', 'http://a.example/x'],
  [' www.a.example ', 'https://www.a.example'],
  ['a.example:8080/x', 'https://a.example:8080/x'],
  ['javascript:alert(1)', undefined],
  ['tel:+5511', undefined],
  ['', undefined],
])('the site "%s" opens %s', (typed, link) => expect(siteLink(typed)).toBe(link));

test('a message reaches the chat whole', () => {
  // Parsing the link shows the encoding: a bare "&" would end the text there, and a bare "#" would
  // start the fragment.
  const { searchParams } = new URL(whatsAppLink('(11) 98765-4321', 'Mesa & cadeira #2'));
  expect(Object.fromEntries(searchParams)).toEqual({ phone: '5511987654321', text: 'Mesa & cadeira #2' });
});
