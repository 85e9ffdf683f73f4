import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings';
import { isPhone } from './platform';

/** Opens the app's page in the phone's settings, where a refused permission can be granted. Browsers don't allow that. */
export async function openSettings() {
  if (!isPhone) return;
  const page = { optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App };
  await NativeSettings.open(page).catch(() => undefined);
}
