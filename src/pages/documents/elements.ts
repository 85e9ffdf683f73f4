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

/** What a folder holds. */
export type FileExplorerElement = Folder | File;

/** Kinds overlap: the first that fits decides. */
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

type Order = (a: FileExplorerElement, b: FileExplorerElement) => number;

const timeOf = ({ createdAt = '' }: FileExplorerElement) => Date.parse(createdAt) || 0;

/** Folders and files are sorted among each other. */
export const SORT_MODES = {
  NAME_ASC: { text: 'Nome - crescente', mark: 'A-Z', order: (a, b) => compareTexts(a.name, b.name) },
  NAME_DESC: { text: 'Nome - decrescente', mark: 'Z-A', order: (a, b) => compareTexts(b.name, a.name) },
  DATE_ASC: { text: 'Data - crescente', mark: 'Antigos', order: (a, b) => timeOf(a) - timeOf(b) },
  DATE_DESC: { text: 'Data - decrescente', mark: 'Recentes', order: (a, b) => timeOf(b) - timeOf(a) },
} satisfies Record<string, { text: string; mark: string; order: Order }>;

export type FileSortMode = keyof typeof SORT_MODES;

export interface Destination {
  readonly name: string;
  /** None for the top level. */
  readonly folder?: Folder;
  readonly isAbove?: boolean;
}

/** One step up, where a file would not end at the top level, or into a folder beside it. */
export function destinationsOf(
  element: FileExplorerElement,
  breadcrumb: readonly Folder[],
  beside: readonly FileExplorerElement[],
): Destination[] {
  const above = breadcrumb.at(-2);
  const mayRise = !!above || (breadcrumb.length > 0 && element instanceof Folder);
  const folders = beside.filter(one => one instanceof Folder).filter(({ _id }) => _id !== element._id);
  return [
    ...(mayRise ? [{ name: above?.name ?? 'Documentos', folder: above, isAbove: true }] : []),
    ...folders.map(folder => ({ name: folder.name, folder })),
  ];
}
