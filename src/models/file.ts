import { type Body, list, number, pick, reply, text } from './read';

/** For each kind, the MIME types that belong to it although they don't contain its name. */
const TYPES_BY_KIND = {
  image: ['jpeg', 'jpg', 'png'],
  video: [],
  audio: [],
  document: ['application/pdf', 'text/plain', 'application/octet-stream', 'text/x-vcard'],
  pdf: [],
  presentation: [],
  spreadsheet: [],
};

export type FileKind = keyof typeof TYPES_BY_KIND;

const ICONS = 'assets/img/';

/** A file that the service stores: a picture, a video, an audio clip or a document. */
export class File {
  readonly _id: string;
  readonly name: string;
  readonly url: string;
  /** A MIME type or just a word such as "image". */
  readonly type: string;
  readonly format: string;
  readonly publicId?: string;
  readonly tags: string[];
  readonly folder: unknown;
  readonly bytes: number | null;
  readonly createdBy: unknown;
  readonly createdAt?: string;
  readonly updatedAt?: string;

  /** The address of the preview that is shown, and whether it has loaded. */
  thumbnail: string;
  hasLoaded: boolean;
  readonly storedThumbnail: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.url = text(sent.url);
    this.type = text(sent.type);
    this.format = text(sent.format);
    this.publicId = text(sent.publicId) || undefined;
    this.tags = list(sent.tags, text);
    this.folder = sent.folder;
    this.bytes = number(sent.bytes, null);
    this.createdBy = sent.createdBy;
    this.createdAt = text(sent.createdAt) || undefined;
    this.updatedAt = text(sent.updatedAt) || undefined;
    this.thumbnail = this.storedThumbnail = text(sent.thumbnail);
    this.hasLoaded = !this.is('image') && !this.is('video');
  }

  /** Kinds overlap: a spreadsheet is a document too. */
  is(kind: FileKind): boolean {
    const types: readonly string[] = TYPES_BY_KIND[kind];
    return this.type.includes(kind) || types.includes(this.type);
  }

  isGeneralFile(): boolean {
    return !(['image', 'video', 'audio', 'document'] as const).some(kind => this.is(kind));
  }

  /** The icon for the file in lists. */
  getDocumentIcon(): string {
    if (this.is('image')) return this.thumbnail;
    if (this.isGeneralFile()) return `${ICONS}general-file-icon.png`;
    if (this.is('pdf')) return `${ICONS}pdf-icon.png`;
    if (this.is('presentation')) return `${ICONS}ppt-icon.png`;
    if (this.is('spreadsheet')) return `${ICONS}xls-icon.png`;
    if (this.is('audio') || this.is('video')) return `${ICONS}audio-thumbnail.png`;
    return `${ICONS}doc-icon.png`;
  }

  onThumbnailLoad() {
    this.hasLoaded = true;
  }

  onThumbnailError() {
    this.hasLoaded = true;
    this.thumbnail = `${ICONS}no-image.png`;
  }

  /** Sends the stored preview, even if it failed to load on this device. */
  createBackObject(): Body {
    return {
      ...pick(this, ['_id', 'createdAt', 'name', 'tags']),
      thumbnail: this.storedThumbnail,
      ...pick(this, ['url', 'type', 'format', 'publicId']),
    };
  }
}
