import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { extractText } from 'unpdf';
import { tap } from './steps';

/** Taps "Abrir" after a report was created, and reads the PDF. Line breaks and repeated spaces become one space. */
export async function openPdf(page: Page) {
  const [file] = await Promise.all([page.waitForEvent('download'), tap(page, 'Abrir')]);
  const path = await file.path();
  const { text } = await extractText(new Uint8Array(await readFile(path)));
  const pages = text.map(page => page.replace(/\s+/g, ' '));
  return { name: file.suggestedFilename(), path, pages, text: pages.join(' ') };
}
