import { Bytes, join, numberAt, take } from './bytes';
import { Packets } from './rtp';

/** One coded picture, as a decoder takes it. */
export interface Frame {
  readonly data: Bytes;
  /** It needs no earlier one. */
  readonly isKey: boolean;
  /** When it is to be shown, in microseconds. */
  readonly due: number;
  /** What to ask the web view's decoder for: "avc1.42c01f". */
  readonly codec: string;
}

/** H.264 (RFC 6184) and H.265 (RFC 7798) travel alike, in units whose header tells their type. This is where they differ. */
interface Dialect {
  readonly headerLength: number;
  typeOf(unit: Bytes): number;
  /** The header of a fragment, turned into that of its unit. */
  retyped(fragment: Bytes, type: number): number[];
  /** The types of packets that hold several units, and a part of one. */
  readonly aggregate: number;
  readonly fragment: number;
  /** In the order in which a decoder wants them. */
  readonly parameterSets: readonly number[];
  readonly sequenceSet: number;
  isPicture(type: number): boolean;
  isKey(type: number): boolean;
  codecOf(sequenceSet: Bytes): string;
}

const DIALECTS: Record<'H264' | 'H265', Dialect> = {
  H264: {
    headerLength: 1,
    typeOf: unit => unit[0] & 0x1f,
    retyped: ([first], type) => [(first & 0xe0) | (type & 0x1f)],
    aggregate: 24,
    fragment: 28,
    parameterSets: [7, 8],
    sequenceSet: 7,
    isPicture: type => type >= 1 && type <= 5,
    isKey: type => type === 5,
    codecOf: set => `avc1.${numberAt(set, 1, 3).toString(16).padStart(6, '0')}`,
  },
  H265: {
    headerLength: 2,
    typeOf: unit => (unit[0] >> 1) & 0x3f,
    retyped: ([first, second], type) => [(first & 0x81) | ((type & 0x3f) << 1), second],
    aggregate: 48,
    fragment: 49,
    parameterSets: [32, 33, 34],
    sequenceSet: 33,
    isPicture: type => type < 32,
    isKey: type => type >= 16 && type <= 21,
    codecOf: h265CodecOf,
  },
};

const START_CODE = [0, 0, 0, 1];

/** Makes frames of packets. It begins with a key frame, and so it does again after anything was left out. */
export class FrameMaker {
  private readonly dialect: Dialect;
  /** The latest of each type. */
  private readonly sets = new Map<number, Bytes>();
  private wantsKey = true;

  constructor(encoding: keyof typeof DIALECTS, parameterSets: readonly Bytes[]) {
    this.dialect = DIALECTS[encoding];
    this.remember(parameterSets);
  }

  make({ payloads, due, afterLoss }: Packets): Frame | undefined {
    if (afterLoss) return this.skip();
    const { typeOf, isPicture, isKey, parameterSets, sequenceSet, codecOf } = this.dialect;
    const units = this.unpack(payloads);
    this.remember(units);
    const slices = units.filter(unit => isPicture(typeOf(unit)));
    const key = slices.some(unit => isKey(typeOf(unit)));
    const isComplete = parameterSets.every(type => this.sets.has(type));
    if (!slices.length || !isComplete || (this.wantsKey && !key)) return undefined;

    this.wantsKey = false;
    const known = key ? parameterSets.map(type => this.sets.get(type)!) : [];
    const own = units.filter(unit => parameterSets.includes(typeOf(unit)));
    const data = join([...new Set([...known, ...own]), ...slices].flatMap(unit => [START_CODE, unit]));
    return { data, due, isKey: key, codec: codecOf(this.sets.get(sequenceSet)!) };
  }

  /** Leaves out everything up to the next key frame. */
  skip(): undefined {
    this.wantsKey = true;
  }

  private remember(units: readonly Bytes[]) {
    const { typeOf, parameterSets } = this.dialect;
    for (const unit of units) if (parameterSets.includes(typeOf(unit))) this.sets.set(typeOf(unit), unit);
  }

  private unpack(payloads: readonly Bytes[]): Bytes[] {
    const { headerLength, typeOf, retyped, aggregate, fragment } = this.dialect;
    const units: Bytes[] = [];
    let parts: ArrayLike<number>[] | undefined;
    for (const payload of payloads) {
      if (typeOf(payload) === aggregate) {
        for (let at = headerLength; at < payload.length; at += 2 + numberAt(payload, at, 2)) {
          units.push(take(payload, at + 2, numberAt(payload, at, 2)));
        }
      } else if (typeOf(payload) === fragment) {
        const marks = numberAt(payload, headerLength);
        if (marks & 0x80) parts = [retyped(payload, marks)];
        parts?.push(take(payload, headerLength + 1));
        if (marks & 0x40 && parts) units.push(join(parts.splice(0)));
      } else units.push(payload);
    }
    return units;
  }
}

/** Profile, tier and level, as ISO 14496-15 spells them: "hev1.1.6.L93.90". */
function h265CodecOf(escaped: Bytes): string {
  // After two zeros, a 3 is only there to keep them from looking like a start code.
  const set = escaped.filter((byte, at) => !(byte === 3 && escaped[at - 1] === 0 && escaped[at - 2] === 0));
  const profile = numberAt(set, 3);
  const compatible = [...numberAt(set, 4, 4).toString(2).padStart(32, '0')].reverse().join('');
  const level = (profile & 0x20 ? 'H' : 'L') + numberAt(set, 14);
  return [
    'hev1',
    profile & 0x1f,
    parseInt(compatible, 2).toString(16),
    level,
    numberAt(set, 8).toString(16),
  ].join('.');
}
