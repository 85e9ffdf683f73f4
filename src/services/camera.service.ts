import { inject, Injectable } from '@angular/core';
import { Camera } from '../models/camera';
import { reply, text } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { one } from './http/replies';
import { resource } from './http/resource';

/**
 * A condominium's cameras. They are set up outside the app, so no page uses `getById`, `create`, `update` or `delete`
 * yet.
 */
@Injectable({ providedIn: 'root' })
export class CameraService {
  private readonly http = inject(HttpService);
  private readonly cameras = (condo: string) =>
    resource(this.http, v1`condos/${condo}/cameras`, raw => new Camera(raw));

  readonly get = (condo: string, query?: Query) => this.cameras(condo).list(query);
  readonly getById = (condo: string, camera: string) => this.cameras(condo).get(camera);
  readonly create = (condo: string, body: object) => this.cameras(condo).create(body);
  readonly update = (condo: string, camera: string, body: object) => this.cameras(condo).update(camera, body);
  readonly delete = (condo: string, camera: string) => this.cameras(condo).remove(camera);

  /** The address of a camera's HLS stream. */
  readonly getUrlById = async (condo: string, camera: string) =>
    one(await this.http.get(v1`condos/${condo}/cameras/${camera}/url`), raw => text(reply(raw).url) || null);
}
