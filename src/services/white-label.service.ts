import { inject, Injectable } from '@angular/core';
import { reply } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { resource } from './http/resource';

/** The clients under whose name the app is sold. No screen uses it yet: a build is told its client by its settings. */
@Injectable({ providedIn: 'root' })
export class WhiteLabelService {
  readonly get = resource(inject(HttpService), v1`white-labels/`, reply).list;
}
