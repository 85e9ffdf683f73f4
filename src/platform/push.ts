import { isDevMode } from '@angular/core';
import type { OneSignalPlugin } from '@onesignal/capacitor-plugin';
import { isPhone } from './platform';

/** Both get what the service sent along with the words that the person sees. */
export interface PushHandlers {
  /** It arrived while the app was open. */
  readonly received: (data: unknown) => void;
  /** The person tapped it, which may have started the app. */
  readonly tapped: (data: unknown) => void;
}

let begin: (kit?: Promise<OneSignalPlugin>) => void;
/** Tags that are set before the kit has started wait for it. */
const started = new Promise<OneSignalPlugin | undefined>(resolve => (begin = resolve));

/** Pushes on a phone. Without the identifier of the app at the push service there are none. */
export const push = {
  start(appId: string, handlers: PushHandlers) {
    if (!isPhone) listenInBrowser(handlers);
    begin(isPhone && appId ? startKit(appId, handlers) : undefined);
    void withKit(kit => kit.Notifications.requestPermission(true));
  },

  /** By its tags the service finds the device of the person it writes to. */
  setTags: (tags: object) => withKit(kit => kit.User.addTags(tags)),
  deleteTags: (names: readonly string[]) => withKit(kit => kit.User.removeTags([...names])),
};

async function startKit(appId: string, { received, tapped }: PushHandlers) {
  const { default: kit, LogLevel } = await import('@onesignal/capacitor-plugin');
  // At its most talkative the kit writes people's names and phones into the phone's log.
  kit.Debug.setLogLevel(isDevMode() ? LogLevel.Verbose : LogLevel.None);
  kit.Debug.setAlertLevel(LogLevel.None);
  await kit.initialize(appId);
  kit.Notifications.addEventListener('foregroundWillDisplay', event =>
    received(event.getNotification().additionalData),
  );
  kit.Notifications.addEventListener('click', ({ notification }) => tapped(notification.additionalData));
  return kit;
}

/** Nothing else fails with the push service: the person only gets no pushes. */
function withKit(act: (kit: OneSignalPlugin) => Promise<unknown>) {
  return started.then(kit => kit && act(kit)).catch(() => undefined);
}

/** A push by hand: `dispatchEvent(new CustomEvent('lotmira:push', { detail: { data, tapped: true } }))`. */
function listenInBrowser({ received, tapped }: PushHandlers) {
  addEventListener('lotmira:push', event => {
    const { detail } = event as CustomEvent<{ data?: unknown; tapped?: boolean }>;
    (detail.tapped ? tapped : received)(detail.data);
  });
}
