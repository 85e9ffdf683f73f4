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

export async function appVersion() {
  return isPhone ? (await App.getInfo()).version : '';
}
