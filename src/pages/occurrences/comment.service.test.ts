/*
 * Checks that liking a comment and taking the like back use the same address, one with a put and
 * the other with a delete. Two mocks stand in for the HTTP service, and the path last given to
 * each is compared as text.
 */
import { Injector } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { HttpService } from '../../services/http/http.service';
import type { Path } from '../../services/http/path';
import { CommentService } from './comment.service';

it('likes a comment, and takes that back, at one address', async () => {
  const http = { put: vi.fn(), delete: vi.fn() };
  const injector = Injector.create({
    providers: [CommentService, { provide: HttpService, useValue: http }],
  });
  const comments = injector.get(CommentService);
  await comments.likeComment('c', 'o', 'm');
  await comments.dislikeComment('c', 'o', 'm');
  for (const { mock } of [http.put, http.delete]) {
    const path = mock.lastCall?.[0] as Path;
    expect(path.text).toBe('/api/v1/condos/c/occurrences/o/comments/m/like');
  }
});
