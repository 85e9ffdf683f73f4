import { extname } from 'node:path';
import { badRequest, forbidden } from '../http-error.ts';
import type { StoredFile } from '../records.ts';
import { manager, member, only } from '../rights.ts';
import type { Handler, Routes, SignedInCall } from '../router.ts';
import { bodyOf, findOrThrow, recordReply, update } from './common.ts';

/** Stores every file of the form, whatever its field is called. The form's `folder`, if there is one, applies to all. */
async function upload(call: SignedInCall) {
  const { body, contentType } = call.raw;
  const headers = { 'Content-Type': contentType };
  const form = await new Response(new Uint8Array(body), { headers }).formData().catch(() => {
    throw badRequest('a multipart form is required');
  });
  const folder = form.get('folder') as string | null;
  if (folder && !manager(call)) throw forbidden();
  const files = [...form.values()].flatMap(value => (typeof value === 'string' ? [] : [value]));
  return Promise.all(
    files.map(async file => recordReply(call, 'files', await storeFile(call, file, folder))),
  );
}

async function storeFile({ store, me, params }: SignedInCall, file: File, folder: string | null) {
  const _id = store.newId();
  const format = extname(file.name).slice(1).toLowerCase() || (file.type.split('/')[1] ?? '');
  const url = `/media/${_id}${format && `.${encodeURIComponent(format)}`}`;
  store.media.set(url, { type: file.type, content: new Uint8Array(await file.arrayBuffer()) });
  return store.add('files', {
    _id,
    name: file.name,
    url,
    thumbnail: file.type.startsWith('image/') ? url : '',
    type: file.type,
    format,
    publicId: _id,
    bytes: file.size,
    createdBy: me._id,
    ...(params['condo'] && { condo: params['condo'] }),
    ...(folder !== null && { folder }),
  });
}

const fileOf = (call: SignedInCall) => findOrThrow(call, 'files', call.params['id']);

/** Wraps the handler of a route that changes or deletes a file: not everybody may do that. */
const forEditors =
  (handle: (call: SignedInCall, file: StoredFile) => unknown): Handler =>
  call => {
    const file = fileOf(call);
    const condo = typeof file['condo'] === 'string' ? file['condo'] : '';
    // A file in a folder is one of the condominium's documents, which only managers may change.
    const right = file['folder'] ? manager : member;
    if (file['createdBy'] !== call.me._id && !right({ ...call, params: { condo } })) throw forbidden();
    return handle(call, file);
  };

export const fileRoutes: Routes = {
  'POST files/upload': upload,
  'POST condos/:condo/files/upload': only(member)(upload),
  'GET files/:id': call => recordReply(call, 'files', fileOf(call)),
  'PUT files/:id': forEditors((call, file) => update(call, 'files', file, bodyOf(call, 'files'))),
  'DELETE files/:id': forEditors((call, file) => {
    call.store.media.delete(file.url);
    call.store.remove('files', file);
  }),
};
