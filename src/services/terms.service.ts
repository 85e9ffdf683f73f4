import { inject, Injectable } from '@angular/core';
import { flag, reply, text } from '../models/read';
import { HttpService } from './http/http.service';
import { v1 } from './http/path';
import { one } from './http/replies';

/** One version of the terms of use; both texts are HTML. */
export interface UseTerms {
  readonly _id: string;
  /** Whether the terms are in force. Only those must be accepted. */
  readonly enabled: boolean;
  readonly useTermsText: string;
  readonly privacyPolicyText: string;
}

function useTerms(raw: unknown): UseTerms {
  const sent = reply(raw);
  return {
    _id: text(sent._id),
    enabled: flag(sent.enabled),
    useTermsText: text(sent.useTermsText),
    privacyPolicyText: text(sent.privacyPolicyText),
  };
}

@Injectable({ providedIn: 'root' })
export class UseTermsService {
  private readonly http = inject(HttpService);

  /** The log-in page asks for them just before a log-out has ended. */
  readonly getActive = async () => one(await this.http.getPublic(v1`use-terms/active`), useTerms);
}

@Injectable({ providedIn: 'root' })
export class AcceptedTermsService {
  private readonly http = inject(HttpService);

  /** Whether the current user has accepted the terms in force. */
  readonly checkUseTerms = async () =>
    one(await this.http.get(v1`accepted-terms`), raw => ({ accepted: flag(reply(raw).accepted) }));
  readonly acceptUseTerms = (id: string) => this.http.post(v1`accepted-terms/agree/${id}`, {});
}
