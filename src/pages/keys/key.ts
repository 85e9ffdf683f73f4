import { flag, reply, text, word } from '../../models/read';
import { Residence, toResidence } from '../../models/residence';
import { textsHolding } from '../../util/accents';
import { dashed } from '../../util/words';

export type KeyStatus = 'AVAILABLE' | 'UNAVAILABLE';

/** A key of the condominium, which the gate lends. */
export class Key {
  readonly _id: string;
  readonly code: string;
  readonly name: string;
  /** Visible to the gate. */
  readonly gate: boolean;
  readonly status: KeyStatus | '';
  /** Who has it, from which unit and since when, while it is lent. */
  readonly person: string;
  readonly residence: Residence | null;
  readonly borrowDate: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.code = text(sent.code);
    this.name = text(sent.name);
    this.gate = flag(sent.gate);
    this.status = word(sent.status);
    this.person = text(sent.person);
    this.residence = sent.residence ? toResidence(sent.residence) : null;
    this.borrowDate = text(sent.borrowDate);
  }

  /** "S1 - Salão de festas" */
  get title(): string {
    return dashed(this.code, this.name);
  }
}

/** The test by which a typed text finds keys: by a part of name or code. "*" finds all. */
export function keysHolding(typed: string) {
  const holds = textsHolding(typed);
  return ({ name, code }: Key) => [name, code].some(holds);
}

/** A key was taken ("OUT") or brought back ("IN"). */
export class KeyHistoryEntry {
  readonly type: 'IN' | 'OUT' | '';
  readonly person: string;
  /** The unit's name. */
  readonly residence: string;
  readonly createdAt: string;
  readonly obs: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this.type = word(sent.type);
    this.person = text(sent.person);
    this.residence = text(sent.residence);
    this.createdAt = text(sent.createdAt);
    this.obs = text(sent.obs);
  }
}
