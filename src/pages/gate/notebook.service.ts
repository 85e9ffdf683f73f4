import { inject, Injectable } from '@angular/core';
import { idOf, nested, reply, text, word } from '../../models/read';
import { User } from '../../models/user';
import { HttpService } from '../../services/http/http.service';
import { v1 } from '../../services/http/path';
import { Query } from '../../services/http/query';
import { resource } from '../../services/http/resource';
import { personAt } from '../../services/queries';

export type GateNotebookPriority = 'URGENT' | 'HIGH' | 'MODERATE' | 'LOW' | 'ROUTINE';

/** An entry of the gate's notebook: a message, or a gatekeeper starting or ending a shift. */
export class GateNotebookEvent {
  readonly _id: string;
  /** HTML, to be shown by `formatted-text`. */
  readonly description: string;
  readonly type: string;
  readonly priority: GateNotebookPriority | '';
  /** The author's role when it was written. */
  readonly role: string;
  readonly createdBy: User | null;
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.description = text(sent.description);
    this.type = text(sent.type);
    this.priority = word(sent.priority);
    this.role = text(sent.role);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
  }
}

@Injectable({ providedIn: 'root' })
export class GateNotebookService {
  private readonly http = inject(HttpService);
  private readonly entries = (condo: string) =>
    resource(this.http, v1`condos/${condo}/gate-notebook`, entry => new GateNotebookEvent(entry));

  /** Newest first. */
  readonly getGateNotebookEvents = (condo: string, query: Query) =>
    this.entries(condo).list({ $populate: [personAt('createdBy')], $sort: '-createdAt', ...query });

  /** One entry alone. No screen uses it yet. */
  readonly getById = (condo: string, id: string) => this.entries(condo).get(id);

  /** The service replies with the identifier only: the other members are those that were sent. */
  async create(condo: string, createdBy: User, description: string, priority: GateNotebookPriority) {
    const entry = { description, type: 'MESSAGE', priority };
    const _id = idOf(await this.entries(condo).create(entry));
    const role = createdBy.isOwner()
      ? 'OWNER'
      : createdBy.role.find(held => held === 'ADMIN' || held === 'GATEKEEPER');
    return new GateNotebookEvent({ ...entry, _id, role, createdBy, createdAt: new Date().toISOString() });
  }
}
