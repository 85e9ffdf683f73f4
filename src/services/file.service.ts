import { inject, Injectable } from '@angular/core';
import { File } from '../models/file';
import { getMimeTypeFromFileName } from '../util/mime';
import { BUILD_SETTINGS } from './build-settings';
import { Credentials } from './http/credentials';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { many, one } from './http/replies';
import { resource } from './http/resource';
import { Transfer, upload } from './upload';

/** A file on the device. One without a name, such as a drawn signature, is named after the current time. */
type DeviceFile = Blob & { readonly name?: string };

interface FileTransfer extends Transfer {
  /** Makes the service crop the picture to the face. */
  readonly faceCrop?: boolean;
}

interface FilesTransfer extends Transfer {
  /** The folder among the condominium's documents. */
  readonly folder?: string;
}

const build = (raw: unknown) => new File(raw);

/** Files on the service. With a condominium's identifier they belong to that condominium. */
@Injectable({ providedIn: 'root' })
export class FileService {
  private readonly http = inject(HttpService);
  private readonly credentials = inject(Credentials);
  private readonly settings = inject(BUILD_SETTINGS);
  private readonly files = resource(this.http, v1`files/`, build);

  readonly getById = (id: string, query?: Query) => this.files.get(id, query);
  /** Renames a file or moves it to another folder. */
  readonly updateFile = (id: string, changes: { name?: string; folder?: string }) =>
    this.files.update(id, changes);
  readonly setFileTags = (id: string, tags: readonly string[]) => this.files.update(id, { tags });
  readonly deleteFile = (id: string) => this.files.remove(id);

  async uploadFile(
    file: DeviceFile,
    condo = '',
    { faceCrop, ...transfer }: FileTransfer = {},
  ): Promise<File> {
    const form = new FormData();
    const name = nameOf(file);
    const type = file.type || getMimeTypeFromFileName(name);
    form.append('file', file.slice(0, file.size, type), name);
    const stored = await this.send(condo, faceCrop ? '?faceCrop=true' : '', form, transfer);
    return one(stored[0], build);
  }

  /** Resolves with the stored files in the same order. */
  uploadFiles(
    files: readonly DeviceFile[],
    condo = '',
    { folder, ...transfer }: FilesTransfer = {},
  ): Promise<File[]> {
    const form = new FormData();
    for (const file of files) form.append(nameOf(file), file);
    if (folder) form.append('folder', folder);
    return this.send(condo, '', form, transfer);
  }

  // No page uses these yet.
  readonly uploadFilesFromFormData = (form: FormData) => this.send('', '', form, {});
  readonly uploadCondoFilesFromFormData = (condo: string, form: FormData) => this.send(condo, '', form, {});

  /** Converts a `data:` URL to a file. */
  dataURItoBlob(dataUrl: string): Blob {
    const comma = dataUrl.indexOf(',');
    const [, type] = /^data:([^;]*).*;base64$/.exec(dataUrl.slice(0, comma)) ?? [];
    if (type === undefined) throw new TypeError('No Base64 data URL');
    const bytes = Uint8Array.from(atob(dataUrl.slice(comma + 1)), character => character.charCodeAt(0));
    return new Blob([bytes], { type });
  }

  private async send(condo: string, query: string, form: FormData, transfer: Transfer) {
    const path = condo ? v1`condos/${condo}/files/upload` : v1`files/upload`;
    const address = this.settings.apiUrl + path.text + query;
    const reply = this.credentials.authorize(header => upload(address, header, form, transfer));
    return many(await this.credentials.whileSignedIn(reply), build);
  }
}

/** Stores files in a condominium. No page uses it yet, since FileService does the same. */
@Injectable({ providedIn: 'root' })
export class CondoFileService {
  private readonly files = inject(FileService);

  readonly uploadFiles = (files: readonly DeviceFile[], condo: string) =>
    this.files.uploadFiles(files, condo);
}

function nameOf(file: DeviceFile) {
  return file.name || `file${Date.now()}`;
}
