import { Bytes } from './bytes';
import { StreamError } from './stream-error';

const ENCODINGS = ['H264', 'H265', 'JPEG'] as const;
/** The payload type that always means JPEG; the others are named by `rtpmap`. */
const JPEG_TYPE = '26';

export interface VideoTrack {
  readonly encoding: (typeof ENCODINGS)[number];
  readonly payloadType: number;
  /** The address for SETUP. */
  readonly url: string;
  /** The address for PLAY and TEARDOWN. */
  readonly streamUrl: string;
  /** The decoder needs these first. Some cameras send them only here, others only in the stream. */
  readonly parameterSets: readonly Bytes[];
}

/** Returns the first video track of a camera's description (RFC 4566) that the player can decode. */
export function readVideoTrack(sdp: string, base: string): VideoTrack {
  const [stream, ...media] = sdp.split(/^m=/m);
  for (const section of media.filter(section => section.startsWith('video '))) {
    const line = (pattern: string) => new RegExp(`^${pattern}`, 'm').exec(section)?.[1];
    for (const type of line(String.raw`video \S+ \S+ (.*)`)?.match(/\d+/g) ?? []) {
      const name = type === JPEG_TYPE ? 'JPEG' : line(String.raw`a=rtpmap:${type} +(\w+)`)?.toUpperCase();
      const encoding = ENCODINGS.find(known => known === name);
      if (!encoding) continue;
      return {
        encoding,
        payloadType: Number(type),
        url: controlOf(section, base),
        streamUrl: controlOf(stream, base),
        parameterSets: readParameterSets(line(`a=fmtp:${type} (.*)`) ?? ''),
      };
    }
  }
  throw new StreamError('UNSUPPORTED');
}

/** Cameras expect a relative address to be appended to the base address, even if that ends with a query. */
function controlOf(section: string, base: string) {
  const control = /^a=control:\s*(\S+)/m.exec(section)?.[1] ?? '*';
  if (control === '*') return base;
  return /^rtsps?:/i.test(control) ? control : `${base.replace(/\/$/, '')}/${control}`;
}

function readParameterSets(parameters: string): Bytes[] {
  const lists = [...parameters.matchAll(/sprop-(?:parameter-sets|[vsp]ps)=([^;\s]+)/g)];
  const sets = lists.flatMap(([, list]) => list.split(',')).filter(Boolean);
  return sets.map(set => Uint8Array.from(atob(set), byte => byte.charCodeAt(0)));
}
