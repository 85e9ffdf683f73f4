import { isDevMode } from '@angular/core';
import type { OneSignalPlugin } from '@onesignal/capacitor-plugin';
import { isPhone } from './platform';

/** Both get the data that the service sent with the push. */
export interface PushHandlers {
  /** A push arrived while the app was open. */
  readonly received: (data: unknown) => void;
  /** The user tapped a push, which may have started the app. */
  readonly tapped: (data: unknown) => void;
}

let begin: (kit?: Promise<OneSignalPlugin>) => void;
/** Tags that are set before OneSignal has started wait for it. */
const started = new Promise<OneSignalPlugin | undefined>(resolve => (begin = resolve));

/** Push notifications by OneSignal. There are none if the build settings have no `pushAppId`. */
export const push = {
  start(appId: string, handlers: PushHandlers) {
    if (!isPhone) listenInBrowser(handlers);
    begin(isPhone && appId ? startKit(appId, handlers) : undefined);
    void withKit(kit => kit.Notifications.requestPermission(true));
  },

  /** The service addresses a push by these tags. */
  setTags: (tags: object) => withKit(kit => kit.User.addTags(tags)),
  deleteTags: (names: readonly string[]) => withKit(kit => kit.User.removeTags([...names])),
};

/** Tags a browser, where the page includes OneSignal's script for browsers. */
export const webPush = {
  setTags: (tags: object) => webKit()?.User.addTags(tags),
  deleteTags: (names: readonly string[]) => webKit()?.User.removeTags([...names]),
};

const webKit = () => (globalThis as { OneSignal?: Pick<OneSignalPlugin, 'User'> }).OneSignal;

async function startKit(appId: string, { received, tapped }: PushHandlers) {
  const { default: kit, LogLevel } = await import('@onesignal/capacitor-plugin');
  // The verbose level would write users' names and phones into the phone's log.
  kit.Debug.setLogLevel(isDevMode() ? LogLevel.Verbose : LogLevel.None);
  kit.Debug.setAlertLevel(LogLevel.None);
  await kit.initialize(appId);
  kit.Notifications.addEventListener('foregroundWillDisplay', event =>
    received(event.getNotification().additionalData),
  );
  kit.Notifications.addEventListener('click', ({ notification }) => tapped(notification.additionalData));
  return kit;
}

/** If OneSignal fails, the user gets no pushes, and everything else works. */
function withKit(act: (kit: OneSignalPlugin) => Promise<unknown>) {
  return started.then(kit => kit && act(kit)).catch(() => undefined);
}

/** For development and tests: `dispatchEvent(new CustomEvent('lotmira:push', { detail: { data, tapped: true } }))`. */
function listenInBrowser({ received, tapped }: PushHandlers) {
  addEventListener('lotmira:push', event => {
    const { detail } = event as CustomEvent<{ data?: unknown; tapped?: boolean }>;
    (detail.tapped ? tapped : received)(detail.data);
  });
}
