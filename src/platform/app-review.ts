import { isPhone } from './platform';
import { showWebPage } from './web-page';

/** Asks for a rating in the app or, if the phone can't, opens the app's page in the store. */
export async function rateApp(storePage: string) {
  if (!isPhone) return showWebPage(storePage);
  const { InAppReview } = await import('@capacitor-community/in-app-review');
  await InAppReview.requestReview().catch(() => showWebPage(storePage));
}
