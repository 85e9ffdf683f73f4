/*
 * Turns addresses opened from e-mails into actions: listen subscribes, open matches the address
 * against one pattern, and the route name in it picks a password reset or an activation. The key
 * is decoded before either one uses it. Nothing is subscribed unless the build counts as a product
 * build.
 */
import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../navigation/dialogs';
import { PageNavigator } from '../navigation/page-navigator';
import { onLink } from '../platform/app';
import { screen } from '../platform/screen';
import { BUILD_SETTINGS, isProductBuild } from '../services/build-settings';
import { UserService } from '../services/user.service';
import { StartUp } from './start-up';

/**
 * The key ends at the next slash, question mark or hash: /emailCheck/activationKey/a%2Fb?x=1
 * yields emailCheck and a%2Fb, which decode turns into a/b.
 */
const MAILED = /\/(passwordReset|emailCheck)\/activationKey\/([^/?#]*)/;

/** Handles the links in the service's e-mails, which open the app of the product's own brand. */
@Injectable({ providedIn: 'root' })
export class Links {
  private readonly settings = inject(BUILD_SETTINGS);
  private readonly users = inject(UserService);
  private readonly startUp = inject(StartUp);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);

  listen() {
    if (isProductBuild(this.settings)) onLink(address => void this.open(address));
  }

  private open(address: string) {
    const [, route, key] = MAILED.exec(address) ?? [];
    if (route === 'passwordReset') return this.resetPassword(decode(key));
    if (route === 'emailCheck') return this.activate(decode(key));
    return undefined;
  }

  private async resetPassword(activationKey: string) {
    // Start-up is cancelled before the root is set, and the splash screen goes only once the reset
    // page is in place.
    await this.startUp.cancel();
    await this.pages.setRoot('ResetPasswordPage', { activationKey });
    await screen.hideSplash();
  }

  private async activate(activationKey: string) {
    const duration = 3500;
    await this.users.activateUserWithToken(activationKey).then(
      () => this.dialogs.toast('Sua conta foi ativada com sucesso.', { duration, color: 'success' }),
      () =>
        this.dialogs.toast('Não foi possível ativar sua conta, tente novamente.', {
          duration,
          color: 'danger',
        }),
    );
  }
}

/** A key that can't be decoded is sent as it is, and the service refuses it. */
function decode(key: string) {
  try {
    return decodeURIComponent(key);
  } catch {
    return key;
  }
}
