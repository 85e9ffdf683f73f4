import { computed, inject, Injectable, signal, WritableSignal } from '@angular/core';
import { Comment } from '../../models/comment';
import { File } from '../../models/file';
// eslint-disable-next-line no-restricted-syntax -- drafts outlive their page, but not the user's log-out
import { SessionService } from '../../services/session.service';

/** A comment that is being sent. */
export interface OutgoingComment {
  readonly comment: Comment;
  /** Resolves when the service has stored the comment, even long after the timeout. */
  readonly request: Promise<unknown>;
  /** Resolves with the comment as the service has stored it, or with nothing when it could not be sent. */
  readonly stored: Promise<Comment | undefined>;
}

export interface CommentDraft {
  readonly text: WritableSignal<string>;
  readonly files: WritableSignal<File[]>;
  /** Kept here because the user may close the thread, and open it again, while the comment is being sent. */
  outgoing?: OutgoingComment;
  /** The request of the last comment that failed. After a timeout the service may store it all the same. */
  failed?: Promise<unknown>;
}

/** Keeps the unsent comment of each occurrence while its thread is closed. */
@Injectable({ providedIn: 'root' })
export class CommentDrafts {
  private readonly session = inject(SessionService);
  private readonly userId = computed(() => this.session.user()?._id);
  /** By the occurrence's identifier. Another user starts with an empty map. */
  private readonly drafts = computed(() => {
    this.userId();
    return new Map<string, CommentDraft>();
  });

  of(occurrenceId: string): CommentDraft {
    const drafts = this.drafts();
    const draft = drafts.get(occurrenceId) ?? { text: signal(''), files: signal<File[]>([]) };
    drafts.set(occurrenceId, draft);
    return draft;
  }
}
