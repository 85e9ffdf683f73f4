/*
 * Reads and writes the frequent questions of a condominium. The methods take the condominium's id
 * first and build the resource for its path from it, so the service holds no current condominium.
 */
import { inject, Injectable } from '@angular/core';
import { reply, text } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { resource } from '../../services/http/resource';

/** A frequent question about the condominium, with its answer. Both are plain text. */
export interface CondoFaq {
  readonly _id: string;
  readonly question: string;
  readonly answer: string;
}

/**
 * Copies just these three fields, so anything else in the reply is dropped.
 */
function readFaq(value: unknown): CondoFaq {
  const { _id, question, answer } = reply(value);
  return { _id: text(_id), question: text(question), answer: text(answer) };
}

@Injectable({ providedIn: 'root' })
export class FaqService {
  private readonly http = inject(HttpService);
  /**
   * A function, because the path depends on the condominium; each call makes a new resource.
   */
  private readonly faqs = (condo: string) => resource(this.http, v1`condos/${condo}/faqs`, readFaq);

  readonly getFaqs = (condo: string) => this.faqs(condo).list();
  /** No page uses this yet. */
  readonly getFaqById = (condo: string, id: string) => this.faqs(condo).get(id);
  readonly createFaq = (condo: string, body: object) => this.faqs(condo).create(body);
  readonly updateFaq = (condo: string, id: string, body: object) => this.faqs(condo).update(id, body);
  readonly deleteFaq = (condo: string, id: string) => this.faqs(condo).remove(id);
}
