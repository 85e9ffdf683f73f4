/*
 * Checks the lookup of texts with a stubbed `fetch` that serves two small dictionaries.
 */
import { expect, it, vi } from 'vitest';
import { Translations } from './translations';

const DICTIONARIES: Record<string, object> = {
  './assets/i18n/pt.json': { aboutPage: { title: 'Sobre', faq: 'Manual de uso' } },
  './assets/i18n/en.json': { aboutPage: { title: 'About' } },
};

// The English one lacks `faq`, which shows the fallback.
it('finds a text by its path, in the current language or else in Portuguese', async () => {
  // Has to come before the constructor, which already fetches Portuguese.
  vi.stubGlobal('fetch', async (address: string) => Response.json(DICTIONARIES[address]));
  const translations = new Translations();
  const { text } = translations;
  expect(text('aboutPage.title')).toBe('');
  await vi.waitFor(() => expect(text('aboutPage.title')).toBe('Sobre'));
  // A path that leads nowhere and one that ends at a group both give the key back.
  expect(['aboutPage.other.title', 'aboutPage'].map(text)).toEqual(['aboutPage.other.title', 'aboutPage']);
  await translations.use('en');
  expect(['aboutPage.title', 'aboutPage.faq'].map(text)).toEqual(['About', 'Manual de uso']);
});
