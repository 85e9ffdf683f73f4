import { Capacitor } from '@capacitor/core';
import type { SocialLoginPlugin } from '@capgo/capacitor-social-login';
import { ApiError } from '../models/api-error';
import { isIosPlatform, isPhone } from './platform';

export type SocialProvider = 'google' | 'apple';

/** The app as Google knows it. */
interface GoogleClient {
  readonly googleClientId: string;
  readonly googleIosClientId: string;
}

/** Google's codes for a failure inside its kit and for a person who thought better of it, then the plugin's own. */
const SILENT = ['8', '12501', 'USER_CANCELLED'];

export const socialLogin = {
  /** False where nobody has registered the app with Google. */
  hasGoogle: ({ googleClientId, googleIosClientId }: GoogleClient) =>
    !isPhone || !!(isIosPlatform() ? googleIosClientId : googleClientId),

  hasApple: () => !isPhone || Capacitor.isPluginAvailable('SocialLogin'),

  /** Answers the identity token that the service takes as proof. A failure has no words of its own. */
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

/** Asks for the name and the e-mail, which is what the plugin does unless told otherwise. */
async function askApple(kit: SocialLoginPlugin) {
  await kit.initialize({ apple: {} });
  return kit.login({ provider: 'apple', options: {} });
}

/** Any of the development service's people can be typed here; a number stands for a failure with that code. */
function askInBrowser(provider: SocialProvider) {
  const typed = prompt(`${provider}: e-mail`) || '12501';
  if (Number(typed)) throw Object.assign(new Error('Sign-in failed'), { code: typed });
  return `${provider}-${typed}`;
}
