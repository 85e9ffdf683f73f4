import { hash } from 'node:crypto';

/** Of all the demo cameras. */
export const cameraLogin = { user: 'admin', password: 'camera-de-teste' };

// A comma and a closing "=", as real cameras have them.
const realm = 'Login to Acacias, bloco A';
const nonce = 'bG90bWlyYS1ub25jZQ==';

/** RTSP speaks the older form of Digest, which has no `qop`. */
export const challenge = (qop?: string) =>
  `Digest realm="${realm}", ${qop ? `qop="${qop}", ` : ''}nonce="${nonce}"`;

const md5 = (...parts: unknown[]) => hash('md5', parts.join(':'));

/** Whether an `Authorization` header proves the password for this very request. */
export function isAuthorized(header: string | undefined, method: string, target: string): boolean {
  const pairs = [...(header ?? '').matchAll(/(\w+)=(?:"([^"]*)"|(\w+))/g)];
  const { qop, nc, cnonce, response } = Object.fromEntries(pairs.map(pair => [pair[1], pair[2] ?? pair[3]]));
  const secret = md5(cameraLogin.user, realm, cameraLogin.password);
  return response === md5(secret, nonce, ...(qop ? [nc, cnonce, qop] : []), md5(method, target));
}
