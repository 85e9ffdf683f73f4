import { inject, Injectable } from '@angular/core';
import { nested, reply, text } from '../../models/read';
import { User } from '../../models/user';
import { HttpService } from '../../services/http/http.service';
import { v3 } from '../../services/http/path';
import { many } from '../../services/http/replies';
import { nameAt } from '../../services/queries';
import { dashed } from '../../text/words';

/** One of the places that a condominium's parcels pass. */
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

/** A parcel has come to a step. */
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

interface Move {
  readonly delivery: string;
  readonly residence: string | undefined;
  readonly to: DeliveryTrackingSequence;
  readonly createdBy: string;
}

@Injectable({ providedIn: 'root' })
export class DeliveryTrackingService {
  private readonly http = inject(HttpService);

  async getSteps(condo: string) {
    const steps = await this.http.get(v3`condos/${condo}/delivery-tracking/sequence`, STEPS);
    return many(steps, step => new DeliveryTrackingSequence(step));
  }

  async getHistory(condo: string, delivery: string) {
    const entries = await this.http.get(v3`condos/${condo}/delivery-tracking/${delivery}/history`, HISTORY);
    return many(entries, entry => new DeliveryTrackingHistory(entry));
  }

  move(condo: string, { delivery, residence, to, createdBy }: Move) {
    const obs = dashed(to.label, to.description);
    const entry = { condo, residence, sequence: to._id, date: new Date(), createdBy, obs };
    return this.http.post(v3`condos/${condo}/delivery-tracking/${delivery}/history`, entry);
  }
}
