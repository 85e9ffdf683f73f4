import { Keyboard } from '@capacitor/keyboard';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import { isIosPlatform, isPhone } from './platform';

/** What surrounds the app on a phone. */
export const screen = {
  async prepare() {
    if (!isPhone) return;
    if (isIosPlatform()) {
      await StatusBar.setOverlaysWebView({ overlay: false });
      await Keyboard.setAccessoryBarVisible({ isVisible: true });
    }
    // Light signs: the top of every page is dark, whatever theme the phone has.
    await StatusBar.setStyle({ style: Style.Dark });
  },

  /** Takes six digits, "#4c4c4c": a phone reads no short form. A browser shows the colour around the page where it can. */
  async setStatusBarColor(color: string) {
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', color);
    if (isPhone) await StatusBar.setBackgroundColor({ color });
  },

  /** The page's own splash screen stands in for the phone's, and covers the moment between the two. */
  async hideSplash() {
    document.getElementById('splash')?.remove();
    if (isPhone) await SplashScreen.hide();
  },
};
