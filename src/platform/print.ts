import { type Markup, markup } from '../util/markup';
import { isPhone } from './platform';

/**
 * Opens a document in a new window with the print dialog. False if that isn't possible: phones have neither, and a
 * browser may block the window.
 */
export function printPage(content: Markup, width: number, height: number): boolean {
  const page = isPhone ? null : open('', '_blank', `width=${width},height=${height}`);
  if (!page) return false;
  const styles = new URL('assets/css/reports.css', document.baseURI).href;
  const head = markup`<title>${document.title}</title><link rel="stylesheet" href="${styles}">`;
  page.document.write(`<!doctype html><html lang="pt-BR"><head>${head}</head><body>${content}</body></html>`);
  // The window runs no scripts, so it is printed from here once its style sheet has loaded.
  page.onload = () => page.print();
  page.document.close();
  return true;
}
