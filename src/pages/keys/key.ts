import { flag, reply, text, word } from '../../models/read';
import { Residence, toResidence } from '../../models/residence';
import { textsHolding } from '../../util/accents';
import { joinWithDash } from '../../util/words';

export type KeyStatus = 'AVAILABLE' | 'UNAVAILABLE';

/** A key of the condominium that the gate lends. */
export class Key {
  readonly _id: string;
  readonly code: string;
  readonly name: string;
  /** Whether the gate sees this key. */
  readonly gate: boolean;
  readonly status: KeyStatus | '';
  /** While it is lent: who has it, from which unit, and since when. */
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
    return joinWithDash(this.code, this.name);
  }
}

/** For the search: tests whether a key's name or code contains the typed text. "*" finds all keys. */
export function keysHolding(typed: string) {
  const holds = textsHolding(typed);
  return ({ name, code }: Key) => [name, code].some(holds);
}

/** A key was borrowed ("OUT") or returned ("IN"). */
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
