import { Capacitor } from '@capacitor/core';
import type { SocialLoginPlugin } from '@capgo/capacitor-social-login';
import { ApiError } from '../models/api-error';
import { isIosPlatform, isPhone } from './platform';

export type SocialProvider = 'google' | 'apple';

/** The app's client identifiers at Google. */
interface GoogleClient {
  readonly googleClientId: string;
  readonly googleIosClientId: string;
}

/**
 * Error codes that aren't shown: Google's for an internal error and for a cancelled log-in, and the plugin's own for
 * the latter.
 */
const SILENT = ['8', '12501', 'USER_CANCELLED'];

export const socialLogin = {
  /** False if the build settings have no Google client. */
  hasGoogle: ({ googleClientId, googleIosClientId }: GoogleClient) =>
    !isPhone || !!(isIosPlatform() ? googleIosClientId : googleClientId),

  hasApple: () => !isPhone || Capacitor.isPluginAvailable('SocialLogin'),

  /**
   * Resolves with the provider's identity token, which the service accepts as a log-in. An error has no message to
   * show.
   */
  async signIn(provider: SocialProvider, client: GoogleClient): Promise<string> {
    try {
      return await (isPhone ? askKit(provider, client) : askInBrowser(provider));
    } catch (error) {
      const code = String((error as { code?: unknown }).code);
      throw new ApiError('Sign-in Error', { type: SILENT.includes(code) ? 'CANCELLED' : code });
    }
  },
};

async function askKit(provider: SocialProvider, client: GoogleClient) {
  const { SocialLogin } = await import('@capgo/capacitor-social-login');
  const { result } = await (provider === 'google' ? askGoogle(SocialLogin, client) : askApple(SocialLogin));
  // Otherwise the plugin would keep the token in the phone's plain storage. Only the log-in needs it.
  await SocialLogin.logout({ provider }).catch(() => undefined);
  if (!('idToken' in result && result.idToken)) throw new Error('No identity token');
  return result.idToken;
}

async function askGoogle(kit: SocialLoginPlugin, { googleClientId, googleIosClientId }: GoogleClient) {
  const google = {
    webClientId: googleClientId,
    iOSServerClientId: googleClientId,
    iOSClientId: googleIosClientId,
  };
  await kit.initialize({ google });
  return kit.login({ provider: 'google', options: { forcePrompt: true } });
}

/** By default the plugin asks for the name and the e-mail. */
async function askApple(kit: SocialLoginPlugin) {
  await kit.initialize({ apple: {} });
  return kit.login({ provider: 'apple', options: {} });
}

/** For development: the e-mail of any demo user, or a number to simulate a failure with that code. */
function askInBrowser(provider: SocialProvider) {
  const typed = prompt(`${provider}: e-mail`) || '12501';
  if (Number(typed)) throw Object.assign(new Error('Sign-in failed'), { code: typed });
  return `${provider}-${typed}`;
}
