import { inject, Injectable } from '@angular/core';
import { Occurrence, OccurrenceBuilder } from '../models/occurrence';
import type { Body } from '../models/read';
import { HttpService, OUTDATES_NOTHING } from './http/http.service';
import { v1 } from './http/path';
import { Query } from './http/query';
import { itemsOf } from './http/replies';
import { resource } from './http/resource';

/** Occurrences of every type: notices, votings, residents' reports, and those of the gate. */
@Injectable({ providedIn: 'root' })
export class OccurrenceService {
  private readonly http = inject(HttpService);
  private readonly occurrences = (condo: string) =>
    resource(this.http, v1`condos/${condo}/occurrences`, OccurrenceBuilder.build);

  readonly getOccurrences = (condo: string, query?: Query) => this.occurrences(condo).list(query);
  readonly getOccurrenceById = (condo: string, id: string, query?: Query) =>
    this.occurrences(condo).get(id, query);
  readonly createOccurrence = (condo: string, occurrence: Occurrence | Body) =>
    this.occurrences(condo).create(bodyOf(occurrence));
  readonly updateOcurrence = (condo: string, id: string, occurrence: Occurrence | Body) =>
    this.occurrences(condo).update(id, bodyOf(occurrence));
  readonly deleteOccurrence = (condo: string, id: string) => this.occurrences(condo).remove(id);

  readonly likeOcurrence = (condo: string, id: string) =>
    this.http.put(v1`condos/${condo}/occurrences/${id}/like`, {}, OUTDATES_NOTHING);
  readonly dislikeOcurrence = (condo: string, id: string) =>
    this.http.delete(v1`condos/${condo}/occurrences/${id}/like`, OUTDATES_NOTHING);

  readonly vote = (condo: string, id: string, choice: string) =>
    this.http.put(v1`condos/${condo}/occurrences/${id}/votes/${choice}/vote`, {});

  readonly enableCommentsOnOccurrence = (condo: string, id: string) =>
    this.updateOcurrence(condo, id, { params: { commentsModeration: 'NONE' } });
  readonly disableCommentsOnOccurrence = (condo: string, id: string) =>
    this.updateOcurrence(condo, id, { params: { commentsModeration: 'REQUIRED' } });
  readonly reportOccurrence = (condo: string, id: string) =>
    this.http.post(v1`condos/${condo}/occurrences/${id}/report`, {}, OUTDATES_NOTHING);

  // No page uses these yet.
  readonly getCondoOccurrences = itemsOf(this.getOccurrences);
  readonly voteFavorOcurrence = (condo: string, id: string) =>
    this.http.put(v1`condos/${condo}/occurrences/${id}/vote`, {});
  readonly voteAgainstOcurrence = (condo: string, id: string) =>
    this.http.delete(v1`condos/${condo}/occurrences/${id}/vote`);
  readonly createAccessFromOccurrence = (condo: string, id: string, body: Body) =>
    this.http.post(v1`condos/${condo}/occurrences/${id}/accesses`, body);
}

const bodyOf = (occurrence: Occurrence | Body) =>
  occurrence instanceof Occurrence ? occurrence.createBackObject() : occurrence;
