import { App } from '@capacitor/app';
import { isPhone } from './platform';

/** The phone's back button; in a browser its own. */
export function onBackButton(act: () => void) {
  if (isPhone) {
    void App.addListener('backButton', act);
    return;
  }
  // One spare entry on top of the history: going back takes it away, which is the press, and it is put back.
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

/** The links that open the app, also the one that started it. In a browser that is the address it was opened at. */
export function onLink(act: (address: string) => void) {
  if (isPhone) void App.addListener('appUrlOpen', ({ url }) => act(url));
  else act(location.href);
}

/** Its version and its name in the phone's store; a browser knows neither. */
export async function appInfo() {
  return isPhone ? App.getInfo() : { version: '', id: '' };
}
