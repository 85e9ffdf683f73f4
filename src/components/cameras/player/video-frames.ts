import { Bytes, join, numberAt, take } from './bytes';
import { Packets } from './rtp';

/** One coded picture, as a decoder takes it. */
export interface Frame {
  readonly data: Bytes;
  /** A key frame can be decoded without an earlier frame. */
  readonly isKey: boolean;
  /** When to show it, in microseconds. */
  readonly timestamp: number;
  /** The codec string for `VideoDecoder`, such as "avc1.42c01f". */
  readonly codec: string;
}

/**
 * H.264 (RFC 6184) and H.265 (RFC 7798) are both sent as units with a header for their type. These are the differences.
 */
interface Format {
  readonly headerLength: number;
  typeOf(unit: Bytes): number;
  /** Converts the header of a fragment to the header of the whole unit. */
  unitHeader(fragment: Bytes, type: number): number[];
  /** The type of a packet with several units. */
  readonly aggregate: number;
  /** The type of a packet with a part of a unit. */
  readonly fragment: number;
  /** The types of the parameter sets, in the order that a decoder expects. */
  readonly parameterSets: readonly number[];
  /** The type of the parameter set that holds the codec's profile and level. */
  readonly sequenceSet: number;
  isPicture(type: number): boolean;
  isKeyType(type: number): boolean;
  codecOf(sequenceSet: Bytes): string;
}

const FORMATS: Record<'H264' | 'H265', Format> = {
  H264: {
    headerLength: 1,
    typeOf: unit => unit[0] & 0x1f,
    unitHeader: ([first], type) => [(first & 0xe0) | (type & 0x1f)],
    aggregate: 24,
    fragment: 28,
    parameterSets: [7, 8],
    sequenceSet: 7,
    isPicture: type => type >= 1 && type <= 5,
    isKeyType: type => type === 5,
    codecOf: set => `avc1.${numberAt(set, 1, 3).toString(16).padStart(6, '0')}`,
  },
  H265: {
    headerLength: 2,
    typeOf: unit => (unit[0] >> 1) & 0x3f,
    unitHeader: ([first, second], type) => [(first & 0x81) | ((type & 0x3f) << 1), second],
    aggregate: 48,
    fragment: 49,
    parameterSets: [32, 33, 34],
    sequenceSet: 33,
    isPicture: type => type < 32,
    isKeyType: type => type >= 16 && type <= 21,
    codecOf: h265CodecOf,
  },
};

const START_CODE = [0, 0, 0, 1];

/**
 * Makes frames from packets. The first frame is a key frame, and so is the next one after packets were lost or skipped.
 */
export class FrameMaker {
  private readonly format: Format;
  /** The latest parameter set of each type. */
  private readonly sets = new Map<number, Bytes>();
  private needsKey = true;

  constructor(encoding: keyof typeof FORMATS, parameterSets: readonly Bytes[]) {
    this.format = FORMATS[encoding];
    this.remember(parameterSets);
  }

  make({ payloads, timestamp, afterLoss }: Packets): Frame | undefined {
    if (afterLoss) return this.skip();
    const { typeOf, isPicture, isKeyType, parameterSets, sequenceSet, codecOf } = this.format;
    const units = this.unpack(payloads);
    this.remember(units);
    const slices = units.filter(unit => isPicture(typeOf(unit)));
    const isKey = slices.some(unit => isKeyType(typeOf(unit)));
    const isComplete = parameterSets.every(type => this.sets.has(type));
    if (!slices.length || !isComplete || (this.needsKey && !isKey)) return undefined;

    this.needsKey = false;
    const known = isKey ? parameterSets.map(type => this.sets.get(type)!) : [];
    const own = units.filter(unit => parameterSets.includes(typeOf(unit)));
    const data = join([...new Set([...known, ...own]), ...slices].flatMap(unit => [START_CODE, unit]));
    return { data, timestamp, isKey, codec: codecOf(this.sets.get(sequenceSet)!) };
  }

  /** Leaves out everything up to the next key frame. */
  skip(): undefined {
    this.needsKey = true;
  }

  private remember(units: readonly Bytes[]) {
    const { typeOf, parameterSets } = this.format;
    for (const unit of units) if (parameterSets.includes(typeOf(unit))) this.sets.set(typeOf(unit), unit);
  }

  private unpack(payloads: readonly Bytes[]): Bytes[] {
    const { headerLength, typeOf, unitHeader, aggregate, fragment } = this.format;
    const units: Bytes[] = [];
    let parts: ArrayLike<number>[] | undefined;
    for (const payload of payloads) {
      if (typeOf(payload) === aggregate) {
        for (let offset = headerLength; offset < payload.length;) {
          const length = numberAt(payload, offset, 2);
          units.push(take(payload, offset + 2, length));
          offset += 2 + length;
        }
      } else if (typeOf(payload) === fragment) {
        const flags = numberAt(payload, headerLength);
        const isFirst = flags & 0x80;
        const isLast = flags & 0x40;
        if (isFirst) parts = [unitHeader(payload, flags)];
        parts?.push(take(payload, headerLength + 1));
        if (isLast && parts) units.push(join(parts.splice(0)));
      } else units.push(payload);
    }
    return units;
  }
}

/** The codec string with profile, tier and level (ISO 14496-15), such as "hev1.1.6.L93.90". */
function h265CodecOf(escaped: Bytes): string {
  // A 3 after two zeros is no data: it was inserted so that the data never contains a start code.
  const set = escaped.filter(
    (byte, index) => !(byte === 3 && escaped[index - 1] === 0 && escaped[index - 2] === 0),
  );
  const profile = numberAt(set, 3);
  // The codec string has these 32 flags in reverse order.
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
