import { Keyboard } from '@capacitor/keyboard';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import { isIosPlatform, isPhone } from './platform';

/** What surrounds the app on a phone: nothing of it exists in a browser. */
export const screen = {
  async prepare() {
    if (!isPhone) return;
    if (isIosPlatform()) {
      await StatusBar.setOverlaysWebView({ overlay: false });
      await Keyboard.setAccessoryBarVisible({ isVisible: true });
    }
    await StatusBar.setStyle({ style: Style.Default });
  },

  /** A browser shows the colour around the page where it can. */
  async setStatusBarColor(color: string) {
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', color);
    if (isPhone) await StatusBar.setBackgroundColor({ color });
  },

  async hideSplash() {
    if (isPhone) await SplashScreen.hide();
  },
};
