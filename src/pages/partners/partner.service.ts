/*
 * Reads partners from the service and turns each reply into a typed, read-only record. The list
 * and the single partner go through the shared resource, while the real e-mails or phones come
 * from a path of their own.
 */
import { inject, Injectable } from '@angular/core';
import { list, reply, text } from '../../models/read';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { resource } from '../../services/http/resource';

/** A company that offers its services to all condominiums. The service masks its e-mails and phones with "*". */
export type Partner = Readonly<ReturnType<typeof readPartner>>;

/**
 * The Partner type is derived from this return value, so a field added here appears in the type
 * too.
 */
function readPartner(value: unknown) {
  const sent = reply(value);
  return {
    _id: text(sent._id),
    name: text(sent.name),
    logo: text(sent.logo),
    url: text(sent.url),
    description: text(sent.description),
    tags: list(sent.tags, text),
    emails: list(sent.emails, text),
    phones: list(sent.phones, text),
  };
}

@Injectable({ providedIn: 'root' })
export class PartnerService {
  private readonly http = inject(HttpService);
  private readonly partners = resource(this.http, v1`partners`, readPartner);

  readonly getPartners = () => this.partners.list({ $sort: 'order name' });
  /** No page uses this yet. */
  readonly getPartnerById = (id: string) => this.partners.get(id);
  /**
   * Asks for one field only, reads the reply as a whole partner and keeps just that field.
   */
  readonly getPartnerUnmaskedField = async (id: string, field: 'emails' | 'phones') =>
    readPartner(await this.http.get(v1`partners/${id}/lgpd/${field}`, { $select: field }))[field];
}
