import { Keyboard } from '@capacitor/keyboard';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import { isIosPlatform, isPhone } from './platform';

/** The phone's status bar, splash screen and keyboard. */
export const screen = {
  async prepare() {
    // Sent by the keyboard plugin. Meanwhile a form hides the buttons at its foot.
    const { classList } = document.documentElement;
    addEventListener('keyboardWillShow', () => classList.add('keyboard-open'));
    addEventListener('keyboardDidHide', () => classList.remove('keyboard-open'));
    if (!isPhone) return;
    if (isIosPlatform()) {
      await StatusBar.setOverlaysWebView({ overlay: false });
      await Keyboard.setAccessoryBarVisible({ isVisible: true });
    }
    // Light icons, since the top of every page is dark.
    await StatusBar.setStyle({ style: Style.Dark });
  },

  /** Takes a colour with six digits, "#4c4c4c", as phones read no short form. In a browser it sets the theme colour. */
  async setStatusBarColor(color: string) {
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', color);
    if (isPhone) await StatusBar.setBackgroundColor({ color });
  },

  /** Hides the phone's splash screen and the one in index.html, which looks the same. */
  async hideSplash() {
    document.getElementById('splash')?.remove();
    if (isPhone) await SplashScreen.hide();
  },
};
