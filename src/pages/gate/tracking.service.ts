import { inject, Injectable } from '@angular/core';
import { idOf, nested, reply, text } from '../../models/read';
import { User } from '../../models/user';
import { HttpService } from '../../services/http/http.service';
import { v3 } from '../../services/http/path';
import type { Query } from '../../services/http/query';
import { many } from '../../services/http/replies';
import { nameAt } from '../../services/queries';

/** One of the steps that a condominium's deliveries go through, such as "Na sala de encomendas". */
export class DeliveryTrackingSequence {
  readonly _id: string;
  readonly step: string;
  readonly title: string;
  readonly description: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.step = text(sent.step);
    this.title = text(sent.title);
    this.description = text(sent.description);
  }

  /** "2 - Na sala de encomendas" */
  get label(): string {
    return `${this.step} - ${this.title}`;
  }
}

/** An entry of a delivery's history: it was moved to a step. */
export class DeliveryTrackingHistory {
  readonly _id: string;
  readonly sequence: DeliveryTrackingSequence | null;
  readonly createdBy: User | null;
  readonly createdAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.sequence = nested(DeliveryTrackingSequence, sent.sequence);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = text(sent.createdAt);
  }
}

const STEP = 'condo step title description shouldCloseDelivery shouldNotifyUser createdBy createdAt';
const CONDO = { path: 'condo', select: 'name' };

const STEPS = { $select: STEP, $populate: [CONDO, nameAt('createdBy')], $sort: 'step' };

const HISTORY = {
  $select: 'condo residence user delivery date sequence obs createdBy createdAt',
  $populate: [
    CONDO,
    { path: 'residence', select: 'type identification voter' },
    { path: 'delivery', select: 'type subType title createdAt' },
    { path: 'sequence', select: STEP, options: { withDeleted: true } },
    nameAt('user'),
    nameAt('createdBy'),
  ],
  $sort: '-createdAt',
};

/** The steps that a condominium's deliveries go through, in their order. */
@Injectable({ providedIn: 'root' })
export class DeliveryTrackingSequenceService {
  private readonly http = inject(HttpService);

  async get(condo: string, query: Query = STEPS) {
    const steps = await this.http.get(v3`condos/${condo}/delivery-tracking/sequence`, query);
    return many(steps, step => new DeliveryTrackingSequence(step));
  }
}

/** The steps that a delivery has been through. A new entry of its history moves it to the next step. */
@Injectable({ providedIn: 'root' })
export class DeliveryTrackingHistoryService {
  private readonly http = inject(HttpService);

  async getByDeliveryId(condo: string, delivery: string, query: Query = HISTORY) {
    const entries = await this.http.get(v3`condos/${condo}/delivery-tracking/${delivery}/history`, query);
    return many(entries, entry => new DeliveryTrackingHistory(entry));
  }

  /** Resolves with the new entry's identifier. */
  async create(condo: string, delivery: string, body: object) {
    return idOf(await this.http.post(v3`condos/${condo}/delivery-tracking/${delivery}/history`, body));
  }
}
