import { inject, Injectable } from '@angular/core';
import { Camera } from '../models/camera';
import { reply, text } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { many, one } from './http/replies';

/** Cameras are set up outside the app; it only reads them. */
@Injectable({ providedIn: 'root' })
export class CameraService {
  private readonly http = inject(HttpService);

  readonly get = async (condo: string, query?: Query) =>
    many(await this.http.get(v1`condos/${condo}/cameras`, query), raw => new Camera(raw));

  /** The address of a camera's HLS stream. */
  readonly getUrlById = async (condo: string, camera: string) =>
    one(await this.http.get(v1`condos/${condo}/cameras/${camera}/url`), raw => text(reply(raw).url) || null);
}
