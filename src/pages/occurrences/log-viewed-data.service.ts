import { inject, Injectable } from '@angular/core';
import { nested, reply, text } from '../../models/read';
import { User } from '../../models/user';
import { HttpService, OUTDATES_NOTHING } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';

/** One person's views of a document: the first (`createdAt`) and the last (`updatedAt`). */
export interface ViewedData {
  readonly _id: string;
  readonly user: User | null;
  readonly createdAt: string;
  readonly updatedAt: string;
}

function viewedData(raw: unknown): ViewedData {
  const sent = reply(raw);
  return {
    _id: text(sent._id),
    user: nested(User, sent.user),
    createdAt: text(sent.createdAt),
    updatedAt: text(sent.updatedAt),
  };
}

/** Who has seen which documents of a condominium. The `model` of an occurrence is "occurrence". */
@Injectable({ providedIn: 'root' })
export class LogViewedDataService {
  private readonly http = inject(HttpService);
  private readonly views = (condo: string) =>
    resource(this.http, v1`condos/${condo}/log-viewed-data`, viewedData);

  readonly create = (condo: string, model: string, documentId: string) =>
    this.http.post(v1`condos/${condo}/log-viewed-data`, { model, documentId }, OUTDATES_NOTHING);
  readonly get = (condo: string, query?: Query) => this.views(condo).list(query);
}
