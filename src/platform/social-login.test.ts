/*
 * Runs the phone's path of `signIn` with a mocked plugin, and checks that a log-out for the same
 * provider follows the log-in.
 */
import { expect, it, vi } from 'vitest';
import { socialLogin } from './social-login';

const kit = vi.hoisted(() => ({
  initialize: vi.fn(),
  login: vi.fn(async () => ({ result: { idToken: 'identity' } })),
  logout: vi.fn(),
}));
vi.mock('@capgo/capacitor-social-login', () => ({ SocialLogin: kit }));
vi.mock('./platform', () => ({ isPhone: true, isIosPlatform: () => false }));

// Apple's log-out is made to fail here, and `signIn` must still resolve with the token.
it.each([
  ['google', () => Promise.resolve()],
  ['apple', () => Promise.reject(new Error('Not logged in'))],
] as const)('after a log-in with %s, the phone does not keep the token', async (provider, logOut) => {
  kit.logout.mockImplementationOnce(logOut);
  const client = { googleClientId: 'g', googleIosClientId: '' };
  expect(await socialLogin.signIn(provider, client)).toBe('identity');
  expect(kit.logout).toHaveBeenLastCalledWith({ provider });
});
