import { afterEach, expect, test, vi } from 'vitest';
import { linkify } from './linkify';
import { fileLink, safeLink, siteLink, whatsAppLink } from './links';

afterEach(() => vi.unstubAllGlobals());

/** Where the app runs: on Android, on an iPhone, in a browser. */
const APPS = ['https://localhost/#/notices', 'capacitor://localhost/', 'http://localhost:4300/'];
const KEPT = '_capacitor_file_/Regimento.html';

test.each([
  ['https://exemplo.com/a?b=c', 'https://exemplo.com/a?b=c'],
  ['HTTP://exemplo.com', 'HTTP://exemplo.com'],
  ['https://localhost.exemplo.com', 'https://localhost.exemplo.com'],
  ['tel:+5511987654321', undefined],
  [' mailto:ana@localhost ', undefined],
])('the link %j may be followed', (address, file) => {
  for (const app of APPS) {
    vi.stubGlobal('location', new URL(app));
    expect(safeLink(address)).toBe(address.trim());
    expect(fileLink(address)).toBe(file);
  }
});

test.each([
  `https://localhost/${KEPT}`,
  `http://localhost/${KEPT}`,
  `HTTPS://LocalHost:443/${KEPT}`,
  `https://localhost:8080/${KEPT}`,
  `https://exemplo.com@localhost/${KEPT}`,
  `https://exemplo.com:80%2f@localhost/${KEPT}`,
  `https://%6cocal%68ost/${KEPT}`,
  `https://ｌｏｃａｌｈｏｓｔ/${KEPT}`,
  `https://local\thost\\${KEPT}`,
  `https:\\\\localhost/${KEPT}`,
  `https:///localhost/${KEPT}`,
  `//localhost/${KEPT}`,
  `/${KEPT}`,
  KEPT,
  `capacitor://localhost/${KEPT}`,
  'exemplo.com',
  '#/settings',
  'https://',
  'javascript:alert(1)',
  ' java\nscript:alert(1)',
  'data:text/html,<script>',
  'blob:https://localhost/1',
  'file:///etc/hosts',
  'intent://exemplo.com#Intent;scheme=https;end',
  '',
  null,
])('the link %j leads nowhere', address => {
  for (const app of APPS) {
    vi.stubGlobal('location', new URL(app));
    expect(safeLink(address)).toBeUndefined();
    expect(fileLink(address ?? '')).toBeUndefined();
    expect(linkify(address ?? '').filter(({ link }) => link?.match(/localhost/i))).toEqual([]);
  }
});

test('an address without slashes belongs to whatever page it stands on', () => {
  vi.stubGlobal('location', new URL(APPS[0]));
  expect(safeLink(`https:${KEPT}`)).toBeUndefined();
});

test.each([
  ['http://a.example/x', 'http://a.example/x'],
  [' www.a.example ', 'https://www.a.example'],
  ['a.example:8080/x', 'https://a.example:8080/x'],
  ['javascript:alert(1)', undefined],
  ['tel:+5511', undefined],
  ['', undefined],
])('the site "%s" opens %s', (typed, link) => expect(siteLink(typed)).toBe(link));

test('a message reaches the chat whole', () => {
  const { searchParams } = new URL(whatsAppLink('(11) 98765-4321', 'Mesa & cadeira #2'));
  expect(Object.fromEntries(searchParams)).toEqual({ phone: '5511987654321', text: 'Mesa & cadeira #2' });
});
