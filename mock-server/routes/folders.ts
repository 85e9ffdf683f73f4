/*
 * Serves the tree of document folders of a condominium and the files in them. Folders point to
 * their parent through `parentFolder` and files to their folder through `folder`, so contents are
 * found by filtering. Members read what `maySee` allows; only managers create, change or delete.
 */
import { badRequest, forbidden } from '../http-error.ts';
import { asList } from '../query.ts';
import type { Row } from '../records.ts';
import { manager, member, only } from '../rights.ts';
import type { Routes, SignedInCall } from '../router.ts';
import type { Store } from '../store.ts';
import { bodyOf, create, findOrThrow, listReply, recordReply, update } from './common.ts';

const FOLDERS = 'v3/condos/:condo/folders';

const maySee = (call: SignedInCall, folder: Row) =>
  manager(call) || asList(folder['canAccess']).includes('USER');

function folderOf(call: SignedInCall) {
  // A hidden folder is refused here, whereas the list route just leaves it out.
  const folder = findOrThrow(call, 'folders', call.params['id']);
  if (!maySee(call, folder)) throw forbidden();
  return folder;
}

/** The body of a request that creates or changes a folder. It may not move the folder into itself or one of its subfolders. */
function folderBody(call: SignedInCall, folder?: Row) {
  const body = bodyOf(call, 'folders');
  // The stored folder is merged with the body, so a change may omit the name but not blank it. For
  // a new folder, spreading undefined adds nothing.
  if (!{ ...folder, ...body }['name']) throw badRequest('a name is required');
  let parent = body['parentFolder'];
  // Climbs from the new parent to the root. If A contains B and B contains C, moving A into C
  // visits C, B, then A, and is refused. This keeps the tree free of cycles, without which neither
  // this loop nor `removeWithContents` would be sure to end.
  while (parent) {
    if (parent === folder?._id) throw badRequest('a folder cannot be inside itself');
    parent = findOrThrow(call, 'folders', parent)['parentFolder'];
  }
  return body;
}

const filesIn = ({ data }: Store, { _id }: Row) => data.files.filter(({ folder }) => folder === _id);

function removeWithContents(store: Store, folder: Row) {
  // `filter` gives a new array, so the removals below don't disturb the loop.
  const subfolders = store.data.folders.filter(({ parentFolder }) => parentFolder === folder._id);
  for (const subfolder of subfolders) removeWithContents(store, subfolder);
  for (const file of filesIn(store, folder)) {
    // The content is kept apart from the record, under its URL, and has to be deleted separately.
    store.media.delete(file.url);
    store.remove('files', file);
  }
  store.remove('folders', folder);
}

export const folderRoutes: Routes = {
  [`GET ${FOLDERS}`]: only(member)(call => {
    const folders = call.store.data.folders.filter(
      folder => folder['condo'] === call.params['condo'] && maySee(call, folder),
    );
    return listReply(call, 'folders', folders);
  }),
  [`GET ${FOLDERS}/:id`]: only(member)(call => recordReply(call, 'folders', folderOf(call))),
  [`GET ${FOLDERS}/:id/files`]: only(member)(call =>
    listReply(call, 'files', filesIn(call.store, folderOf(call))),
  ),
  [`POST ${FOLDERS}`]: only(manager)(call =>
    recordReply(call, 'folders', create(call, 'folders', folderBody(call), { condo: call.params['condo'] })),
  ),
  [`PUT ${FOLDERS}/:id`]: only(manager)(call => {
    const folder = folderOf(call);
    update(call, 'folders', folder, folderBody(call, folder));
  }),
  [`DELETE ${FOLDERS}/:id`]: only(manager)(call => removeWithContents(call.store, folderOf(call))),
};
