/*
 * Reads and changes the folders of a condominium over HTTP, and lists the files in a folder. The
 * condominium is an argument of each call and isn't stored, so the one instance shared by the app
 * needs no reset when another is opened.
 */
import { inject, Injectable } from '@angular/core';
import { File } from '../../models/file';
import { HttpService } from '../../services/http/http.service';
import { v3 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { Folder } from './folder';

@Injectable({ providedIn: 'root' })
export class FolderService {
  private readonly http = inject(HttpService);
  /**
   * Entries must become `Folder` instances here, since the pages tell folders from files with
   * `instanceof`.
   */
  private readonly folders = (condo: string) =>
    resource(this.http, v3`condos/${condo}/folders`, raw => new Folder(raw));

  readonly get = (condo: string, query?: Query) => this.folders(condo).list(query);
  readonly getById = (condo: string, folder: string, query?: Query) => this.folders(condo).get(folder, query);
  readonly create = (condo: string, body: object) => this.folders(condo).create(body);
  readonly update = (condo: string, folder: string, body: object) => this.folders(condo).update(folder, body);
  readonly delete = (condo: string, folder: string) => this.folders(condo).remove(folder);
  /**
   * Files are addressed through their folder, so this needs a folder identifier and can't list the
   * top level.
   */
  readonly getFilesFromFolder = (condo: string, folder: string, query?: Query) =>
    resource(this.http, v3`condos/${condo}/folders/${folder}/files`, raw => new File(raw)).list(query);
}
