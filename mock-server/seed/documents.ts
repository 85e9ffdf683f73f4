/*
 * Builds a small tree of folders with PDF files made on the spot. A file consists of two parts,
 * the bytes in `store.media` and a record in `files`, joined by the same URL. Folders are created
 * from the top down, because a child needs the `_id` of its parent.
 */
import type { Condo, Row, User } from '../records.ts';
import type { Store } from '../store.ts';
import { ago } from './made-up.ts';
import { addView } from './pictures.ts';

/** A PDF of one page with one line of text, no larger than PDF readers need it. */
const pdf = (line: string) =>
  Buffer.from(
    `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>endobj
4 0 obj<</Length ${line.length + 31}>>stream
BT /F 18 Tf 72 760 Td (${line}) Tj ET
endstream endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>endobj
trailer<</Root 1 0 R>>
%%EOF`,
    'latin1',
  );

/** Folders up to three levels deep. "Contratos" is only for managers. */
export function addDocuments(store: Store, { _id: condo }: Condo, { _id: createdBy }: User) {
  // `fields` comes last, so it can replace the defaults for colour, access and parent folder.
  const addFolder = (name: string, days: number, fields = {}) =>
    store.add('folders', {
      condo,
      parent: { condo },
      name,
      color: '',
      canAccess: ['USER'],
      parentFolder: null,
      createdBy,
      createdAt: ago(days),
      ...fields,
    });
  // The title is also the text of the page, set between parentheses in the PDF: its own
  // parentheses must be balanced, and its characters must fit in Latin-1.
  const addPdf = ({ _id: folder }: Row, title: string, days: number) => {
    const _id = store.newId();
    const type = 'application/pdf';
    const content = pdf(title);
    const url = `/media/${_id}.pdf`;
    store.media.set(url, { type, content });
    store.add('files', {
      _id,
      condo,
      folder,
      name: `${title}.pdf`,
      url,
      type,
      format: 'pdf',
      bytes: content.length,
      createdBy,
      createdAt: ago(days),
    });
  };

  const minutes = addFolder('Atas', 900, { color: '#0d6efd' });
  addPdf(minutes, 'Ata (2024)', 640);
  addPdf(minutes, 'Ata da assembleia extraordinária', 60);
  const older = addFolder('Anos anteriores', 500, { parentFolder: minutes._id });
  addPdf(older, 'Ata (2023)', 500);
  addFolder('Listas de presença', 480, { parentFolder: older._id });

  addPdf(addFolder('Contratos', 800, { color: '#dc3545', canAccess: [] }), 'Manutenção dos elevadores', 200);

  const rules = addFolder('Regulamentos', 1000, { color: '#28a745' });
  addPdf(rules, 'Convenção', 1000);
  addPdf(rules, 'Regimento interno', 300);
  // `addView` has already stored this picture as a file, so it is only given a folder, a
  // condominium, a date and a creator.
  Object.assign(store.find('files', addView(store, 'Padrão da fachada', 5))!, {
    condo,
    folder: rules._id,
    createdAt: ago(150),
    createdBy,
  });
}
