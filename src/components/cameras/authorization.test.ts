import { expect, test } from 'vitest';
import { digestAnswers, readChallenge } from './authorization';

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

test('answers as the example of RFC 2617 does, and counts on', () => {
  const answer = digestAnswers(mufasa, 1, '0a4f113b');
  const ask = () => answer({ ...challenge, qop: 'auth', opaque: '5ccc' }, 'GET', '/dir/index.html');
  expect(ask()).toBe(
    `Digest username="Mufasa", realm="testrealm@host.com", nonce="${challenge.nonce}", uri="/dir/index.html", ` +
      'response="6629fae49393a05397450978507c4ef1", qop=auth, nc=00000001, cnonce="0a4f113b", opaque="5ccc"',
  );
  expect(ask()).toContain('nc=00000002');
});

test('answers a challenge without qop in the older form of RFC 2069', () => {
  const answer = digestAnswers({ ...mufasa, password: 'CircleOfLife' }, 1);
  expect(answer(challenge, 'GET', '/dir/index.html')).toMatch(/response="1949323746fe6a43ef61f9606e7febea"$/);
});
