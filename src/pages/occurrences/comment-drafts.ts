import { computed, inject, Injectable, signal, WritableSignal } from '@angular/core';
import { Comment } from '../../models/comment';
import { File } from '../../models/file';
// eslint-disable-next-line no-restricted-syntax -- drafts outlive their page, and go with the person
import { SessionService } from '../../services/session.service';

export interface CommentDraft {
  readonly text: WritableSignal<string>;
  readonly files: WritableSignal<File[]>;
  /** The comment that is on its way, which may take longer than its thread stays open. */
  delivery?: { readonly comment: Comment; readonly end: Promise<boolean> };
}

/** What was written under each occurrence and not sent yet: closing a thread loses no words. */
@Injectable({ providedIn: 'root' })
export class CommentDrafts {
  private readonly session = inject(SessionService);
  private readonly author = computed(() => this.session.user()?._id);
  /** Another person finds none. */
  private readonly drafts = computed(() => {
    this.author();
    return new Map<string, CommentDraft>();
  });

  of(occurrence: string): CommentDraft {
    const drafts = this.drafts();
    const draft: CommentDraft = drafts.get(occurrence) ?? { text: signal(''), files: signal([]) };
    drafts.set(occurrence, draft);
    return draft;
  }
}
