/*
 * Turns calls about the comments on an occurrence into HTTP requests. Reading, changing and
 * removing go through a resource built for the given condo and occurrence, while creating and
 * liking call the HTTP service directly. Nothing is kept between calls, so callers pass the
 * identifiers each time.
 */
import { inject, Injectable } from '@angular/core';
import { Comment } from '../../models/comment';
import { HttpService, OUTDATES_NOTHING } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';

/** The comments on an occurrence. */
@Injectable({ providedIn: 'root' })
export class CommentService {
  private readonly http = inject(HttpService);
  /**
   * The address holds both identifiers, so a new resource is made for each call.
   */
  private readonly comments = (condo: string, occurrence: string) =>
    resource(this.http, v1`condos/${condo}/occurrences/${occurrence}/comments`, raw => new Comment(raw));

  readonly getCommentsFromOccurrence = (condo: string, occurrence: string, query?: Query) =>
    this.comments(condo, occurrence).list(query);
  /**
   * Posts directly, so the function that makes a Comment of a reply is not applied here.
   */
  readonly createComment = (condo: string, occurrence: string, body: object) =>
    this.http.post(v1`condos/${condo}/occurrences/${occurrence}/comments`, body, OUTDATES_NOTHING);
  readonly updateComment = (condo: string, occurrence: string, id: string, body: object) =>
    this.comments(condo, occurrence).update(id, body);
  readonly deleteComment = (condo: string, occurrence: string, id: string) =>
    this.comments(condo, occurrence).remove(id);

  // No screen uses these yet.
  readonly getCommentById = (condo: string, occurrence: string, id: string, query?: Query) =>
    this.comments(condo, occurrence).get(id, query);
  /**
   * The address says everything, so the body is empty. Deleting the same address takes the like
   * back.
   */
  readonly likeComment = (condo: string, occurrence: string, id: string) =>
    this.http.put(v1`condos/${condo}/occurrences/${occurrence}/comments/${id}/like`, {});
  readonly dislikeComment = (condo: string, occurrence: string, id: string) =>
    this.http.delete(v1`condos/${condo}/occurrences/${occurrence}/comments/${id}/like`);
}
