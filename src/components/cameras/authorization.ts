import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { randomString } from '../../util/random';

export interface Login {
  readonly user: string;
  readonly password: string;
}

export interface Challenge {
  readonly realm: string;
  readonly nonce: string;
  /** Missing in the older form of Digest, which most cameras use for RTSP. */
  readonly qop?: string;
  readonly opaque?: string;
}

/** The value of a Basic `Authorization` header. Throws if the log-in has a character outside Latin-1. */
export const basicAuthorization = ({ user, password }: Login) => `Basic ${btoa(`${user}:${password}`)}`;

/** Finds the Digest challenge in a `WWW-Authenticate` header, which may offer other schemes too. */
export function readChallenge(header: string): Challenge | undefined {
  const digest = /(?:^|,)\s*Digest\s(.*)/i.exec(header)?.[1];
  if (!digest) return undefined;
  const pairs = [...digest.matchAll(/([\w-]+)\s*=\s*(?:"((?:[^"\\]|\\.)*)"|([^\s,]*))/g)];
  const value = (name: string) => {
    const pair = pairs.find(([, found]) => found.toLowerCase() === name);
    return pair?.[2]?.replace(/\\(.)/g, '$1') ?? pair?.[3];
  };
  return {
    realm: value('realm') ?? '',
    nonce: value('nonce') ?? '',
    qop: value('qop')?.split(',')[0].trim(),
    opaque: value('opaque'),
  };
}

/**
 * Returns a function that makes the Digest `Authorization` header for each request to a camera (RFC 2617). The requests
 * are numbered from `count`.
 */
export function digestAuthorizer({ user, password }: Login, count: number, cnonce = randomString(16)) {
  return ({ realm, nonce, qop, opaque }: Challenge, method: string, uri: string): string => {
    const nc = String(count++).padStart(8, '0');
    const response = hash(
      hash(user, realm, password),
      nonce,
      ...(qop ? [nc, cnonce, qop] : []),
      hash(method, uri),
    );
    const parameters = [
      ...quoted({ username: user, realm, nonce, uri, response }),
      ...(qop ? [`qop=${qop}`, `nc=${nc}`, ...quoted({ cnonce })] : []),
      ...(opaque === undefined ? [] : quoted({ opaque })),
    ];
    return `Digest ${parameters.join(', ')}`;
  };
}

const hash = (...parts: string[]) => bytesToHex(md5(utf8ToBytes(parts.join(':'))));

const quoted = (values: Record<string, string>) =>
  Object.entries(values).map(([name, value]) => `${name}="${value.replace(/["\\]/g, '\\$&')}"`);
