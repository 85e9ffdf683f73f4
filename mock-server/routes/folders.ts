import { asList } from '../query.ts';
import type { Row } from '../records.ts';
import { badRequest, forbidden } from '../http-error.ts';
import { manager, member, only } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import type { Store } from '../store.ts';
import { bodyOf, update, create, listReply, findOrThrow, recordReply } from './common.ts';

const FOLDERS = 'v3/condos/:condo/folders';

const maySee = (call: SignedInCall, folder: Row) =>
  manager(call) || asList(folder['canAccess']).includes('USER');

function folderOf(call: SignedInCall) {
  const folder = findOrThrow(call, 'folders', call.params['id']);
  if (!maySee(call, folder)) throw forbidden();
  return folder;
}

/** A folder has a name, and lies in a folder of its condominium that does not lie in it. */
function checked(call: SignedInCall, folder?: Row) {
  const body = bodyOf(call);
  if (!{ ...folder, ...body }['name']) throw badRequest('a name is due');
  for (let above = body['parentFolder']; above; above = findOrThrow(call, 'folders', above)['parentFolder']) {
    if (above === folder?._id) throw badRequest('a folder cannot lie in itself');
  }
  return body;
}

const filesIn = ({ data }: Store, { _id }: Row) => data.files.filter(({ folder }) => folder === _id);

function removeWhole(store: Store, folder: Row) {
  const inner = store.data.folders.filter(({ parentFolder }) => parentFolder === folder._id);
  for (const one of inner) removeWhole(store, one);
  for (const file of filesIn(store, folder)) {
    store.media.delete(file.url);
    store.remove('files', file);
  }
  store.remove('folders', folder);
}

export const folderRoutes: Routes = {
  [`GET ${FOLDERS}`]: only(member)(call => {
    const own = call.store.data.folders.filter(
      one => one['condo'] === call.params['condo'] && maySee(call, one),
    );
    return listReply(call, 'folders', own);
  }),
  [`GET ${FOLDERS}/:id`]: only(member)(call => recordReply(call, 'folders', folderOf(call))),
  [`GET ${FOLDERS}/:id/files`]: only(member)(call =>
    listReply(call, 'files', filesIn(call.store, folderOf(call))),
  ),
  [`POST ${FOLDERS}`]: only(manager)(call =>
    recordReply(call, 'folders', create(call, 'folders', checked(call), { condo: call.params['condo'] })),
  ),
  [`PUT ${FOLDERS}/:id`]: only(manager)(call => {
    const folder = folderOf(call);
    update(call, 'folders', folder, checked(call, folder));
  }),
  [`DELETE ${FOLDERS}/:id`]: only(manager)(call => removeWhole(call.store, folderOf(call))),
};
