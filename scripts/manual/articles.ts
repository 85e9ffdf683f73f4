/*
 * Joins the manual's articles into one list, in the order of the array below. `flat` removes one
 * level of nesting, so a module may export a list of articles or a single one.
 */
import { ads } from '../../src/pages/manual/articles/ads';
import { documents } from '../../src/pages/manual/articles/documents';
import { finance } from '../../src/pages/manual/articles/finance';
import { gate } from '../../src/pages/manual/articles/gate';
import { general } from '../../src/pages/manual/articles/general';
import { occurrences } from '../../src/pages/manual/articles/occurrences';
import { reservations } from '../../src/pages/manual/articles/reservations';
import { residences } from '../../src/pages/manual/articles/residences';

export const articles = [
  general,
  residences,
  occurrences,
  reservations,
  documents,
  ads,
  finance,
  gate,
].flat();
