import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { extractText } from 'unpdf';
import { tap } from './steps';

/** Takes "Abrir" from the offer of a report, and reads the PDF back. Line breaks and runs of blanks are one blank. */
export async function openPdf(page: Page) {
  const [file] = await Promise.all([page.waitForEvent('download'), tap(page, 'Abrir')]);
  const path = await file.path();
  const { text } = await extractText(new Uint8Array(await readFile(path)));
  const pages = text.map(words => words.replace(/\s+/g, ' '));
  return { name: file.suggestedFilename(), path, pages, text: pages.join(' ') };
}
