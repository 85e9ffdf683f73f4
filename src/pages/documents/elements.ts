import {
  documentOutline,
  documentText,
  documentTextOutline,
  easel,
  grid,
  image,
  musicalNotes,
  videocam,
} from 'ionicons/icons';
import type { File } from '../../models/file';
import { compareTexts } from '../../util/words';
import { Folder } from './folder';

/** An entry of a folder. */
export type FileExplorerElement = Folder | File;

/** A file may be of several kinds: the first one in this list counts. */
const FILE_TYPES = [
  { kind: 'pdf', fileType: 'PDF', icon: documentText, tone: 'danger' },
  { kind: 'image', fileType: 'IMAGE', icon: image, tone: 'neutral' },
  { kind: 'spreadsheet', fileType: 'SPREADSHEET', icon: grid, tone: 'success' },
  { kind: 'presentation', fileType: 'PRESENTATION', icon: easel, tone: 'warning' },
  { kind: 'video', fileType: 'VIDEO', icon: videocam, tone: 'neutral' },
  { kind: 'document', fileType: 'DOCUMENT', icon: documentTextOutline, tone: 'info' },
  { kind: 'audio', fileType: 'AUDIO', icon: musicalNotes, tone: 'neutral' },
] as const;
const ANY_FILE = { fileType: 'FILE', icon: documentOutline, tone: 'neutral' } as const;

export function getFileTypeInfo(file: File) {
  return FILE_TYPES.find(({ kind }) => file.is(kind)) ?? ANY_FILE;
}

type Compare = (a: FileExplorerElement, b: FileExplorerElement) => number;

const timeOf = ({ createdAt = '' }: FileExplorerElement) => Date.parse(createdAt) || 0;

/** Folders and files are sorted together. */
export const SORT_MODES = {
  NAME_ASC: { text: 'Nome - crescente', label: 'A-Z', compare: (a, b) => compareTexts(a.name, b.name) },
  NAME_DESC: { text: 'Nome - decrescente', label: 'Z-A', compare: (a, b) => compareTexts(b.name, a.name) },
  DATE_ASC: { text: 'Data - crescente', label: 'Antigos', compare: (a, b) => timeOf(a) - timeOf(b) },
  DATE_DESC: { text: 'Data - decrescente', label: 'Recentes', compare: (a, b) => timeOf(b) - timeOf(a) },
} satisfies Record<string, { text: string; label: string; compare: Compare }>;

export type FileSortMode = keyof typeof SORT_MODES;

export interface Destination {
  readonly name: string;
  /** Undefined for the top level. */
  readonly folder?: Folder;
  readonly isParent?: boolean;
}

/** Where an element can be moved: one level up, or into another folder of the same level. Files can't be at the top level. */
export function destinationsOf(
  element: FileExplorerElement,
  breadcrumb: readonly Folder[],
  siblings: readonly FileExplorerElement[],
): Destination[] {
  const folders = siblings
    .filter(sibling => sibling instanceof Folder)
    .filter(({ _id }) => _id !== element._id)
    .map(folder => ({ name: folder.name, folder }));
  const isTopLevel = !breadcrumb.length;
  const parent = breadcrumb.at(-2);
  const canMoveUp = !isTopLevel && (!!parent || element instanceof Folder);
  return canMoveUp
    ? [{ name: parent?.name ?? 'Documentos', folder: parent, isParent: true }, ...folders]
    : folders;
}
