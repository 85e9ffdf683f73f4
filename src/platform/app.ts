import { App } from '@capacitor/app';
import { isPhone } from './platform';

/** The phone's back button, or the browser's. */
export function onBackButton(act: () => void) {
  if (isPhone) {
    void App.addListener('backButton', act);
    return;
  }
  // In a browser, an extra history entry is kept on top. Going back removes it, which counts as the press, and it is
  // added again.
  const arm = () => history.pushState(null, '', location.href);
  arm();
  addEventListener('popstate', () => {
    arm();
    act();
  });
}

export async function exitApp() {
  if (isPhone) await App.exitApp();
  else history.go(-2);
}

/** Calls `act` for links that open the app, also for the one that started it. In a browser that is the page's address. */
export function onLink(act: (address: string) => void) {
  if (isPhone) void App.addListener('appUrlOpen', ({ url }) => act(url));
  else act(location.href);
}

/** The app's version and its identifier in the store; empty in a browser. */
export async function appInfo() {
  return isPhone ? App.getInfo() : { version: '', id: '' };
}
