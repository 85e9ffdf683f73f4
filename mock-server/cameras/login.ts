import { hash } from 'node:crypto';

/** All demo cameras have the same log-in. */
export const cameraLogin = { user: 'admin', password: 'camera-de-teste' };

// Both contain characters that are hard to parse, as those of real cameras do: a comma and "=".
const realm = 'Login to Acacias, bloco A';
const nonce = 'bG90bWlyYS1ub25jZQ==';

/** The `WWW-Authenticate` header for Digest authentication. RTSP uses its older form, without `qop`. */
export const challenge = (qop?: string) =>
  `Digest realm="${realm}", ${qop ? `qop="${qop}", ` : ''}nonce="${nonce}"`;

const md5 = (...parts: unknown[]) => hash('md5', parts.join(':'));

/** Whether an `Authorization` header has the right Digest response for this method and address. */
export function isAuthorized(header: string | undefined, method: string, target: string): boolean {
  const pairs = [...(header ?? '').matchAll(/(\w+)=(?:"([^"]*)"|(\w+))/g)];
  const { qop, nc, cnonce, response } = Object.fromEntries(pairs.map(pair => [pair[1], pair[2] ?? pair[3]]));
  const secret = md5(cameraLogin.user, realm, cameraLogin.password);
  return response === md5(secret, nonce, ...(qop ? [nc, cnonce, qop] : []), md5(method, target));
}
