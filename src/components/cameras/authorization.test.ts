/*
 * Checks how the camera log-in reads a challenge and answers it. The answers are compared with
 * fixed digests, so a change in the order or choice of the hashed parts fails here.
 */
import { expect, test } from 'vitest';
import { digestAuthorizer, readChallenge } from './authorization';

// A comma, an escaped quote or 'nonce=1' inside a quoted value must not split it, and the first
// realm after Digest wins over a later scheme's. toEqual ignores undefined properties, so a row
// can omit a missing qop or opaque.
test.each([
  ['Digest realm="Casa", qop="auth", nonce="12"', { realm: 'Casa', nonce: '12', qop: 'auth' }],
  ['Digest realm="a, b", nonce="YQ==", qop="auth,auth-int"', { realm: 'a, b', nonce: 'YQ==', qop: 'auth' }],
  ['digest Realm = "x \\"y\\"",nonce=7,qop=auth', { realm: 'x "y"', nonce: '7', qop: 'auth' }],
  ['Basic realm="b", Digest realm="nonce=1", nonce="2"', { realm: 'nonce=1', nonce: '2' }],
  ['Digest realm="d", nonce="2", opaque="", Basic realm="b"', { realm: 'd', nonce: '2', opaque: '' }],
  ['Basic realm="b"', undefined],
])('reads the challenge %s', (header, challenge) => expect(readChallenge(header)).toEqual(challenge));

const mufasa = { user: 'Mufasa', password: 'Circle Of Life' };
const challenge = { realm: 'testrealm@host.com', nonce: 'dcd98b7102dd2f0e8b11d0f600bfb0c093' };

test('makes the header of the example in RFC 2617, and counts the requests', () => {
  // The cnonce is fixed because it is hashed; the default is random.
  const authorize = digestAuthorizer(mufasa, 1, '0a4f113b');
  const nextHeader = () => authorize({ ...challenge, qop: 'auth', opaque: '5ccc' }, 'GET', '/dir/index.html');
  expect(nextHeader()).toBe(
    `Digest username="Mufasa", realm="testrealm@host.com", nonce="${challenge.nonce}", uri="/dir/index.html", ` +
      'response="6629fae49393a05397450978507c4ef1", qop=auth, nc=00000001, cnonce="0a4f113b", opaque="5ccc"',
  );
  expect(nextHeader()).toContain('nc=00000002');
});

test('makes the older form of RFC 2069 for a challenge without qop', () => {
  // Without qop neither the count nor the cnonce is hashed, so the random default does no harm.
  const authorize = digestAuthorizer({ ...mufasa, password: 'CircleOfLife' }, 1);
  expect(authorize(challenge, 'GET', '/dir/index.html')).toMatch(
    /response="1949323746fe6a43ef61f9606e7febea"$/,
  );
});
