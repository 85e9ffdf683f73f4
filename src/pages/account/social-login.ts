/*
 * Shows the login buttons that suit the platform and the settings, and turns a provider's token
 * into a session. Both ways clear the old session and log out at the service before `logIn`
 * exchanges the token and opens the app. They differ in timing: Google's sign-in starts after the
 * log-out and has a separate run for the exchange, while Apple's starts alongside it within one
 * run.
 */
import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { logoApple } from '../../navigation/first-icons';
import { SessionFlow } from '../../navigation/session-flow';
import { isIosPlatform } from '../../platform/platform';
import { socialLogin, type SocialProvider } from '../../platform/social-login';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { withTimeout } from '../../services/http/timeout';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';

/** The buttons of the login page that log in with Google or Apple. */
@Component({
  selector: 'social-login',
  imports: [IonButton, IonIcon, IonSpinner],
  template: `
    @if (hasGoogle) {
      <ion-button expand="block" fill="outline" (click)="loginWithGoogle()">
        @if (preparing()) {
          <ion-spinner slot="start" />
        } @else {
          <ion-icon slot="start" src="assets/img/google.svg" aria-hidden="true" />
        }
        Google
      </ion-button>
    }
    @if (isIos) {
      <ion-button expand="block" fill="outline" (click)="loginWithApple()">
        <ion-icon slot="start" [icon]="icons.logoApple" aria-hidden="true" />
        Iniciar sessão com a Apple
      </ion-button>
    }
  `,
})
export class SocialLogin {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly settings = inject(BUILD_SETTINGS);

  protected readonly hasGoogle = socialLogin.hasGoogle(this.settings);
  protected readonly isIos = isIosPlatform();
  protected readonly icons = { logoApple };
  /** Shows a spinner in Google's button. A loading overlay would only flash, because Google's own screen opens next. */
  protected readonly preparing = signal(false);

  protected async loginWithGoogle() {
    // Signing in and logging in are separate runs, so that the unlimited time applies only to
    // Google's screen and the loading text appears only once the user is back.
    const signedIn = await this.actions.run({
      // The user may take any time on Google's screen.
      timeoutMs: Infinity,
      ignoreServiceMessage: true,
      send: () => this.signInWithGoogle(),
      // A cancelled sign-in gets no failure message, because the user chose to leave.
      failure: ({ type }) =>
        type === 'CANCELLED'
          ? undefined
          : { title: 'Falha', message: 'Não foi possível entrar com o google, tente novamente mais tarde' },
    });
    // After a cancelled or failed sign-in there is no token to exchange.
    if (!signedIn) return;
    await this.actions.run({
      loading: 'Entrando...',
      timeoutMs: 30_000,
      send: () => this.logIn('google', signedIn.result),
      failure: { title: 'Falha', message: 'Não foi possível entrar com o google, tente novamente' },
    });
  }

  protected async loginWithApple() {
    // Checked on the click, since the button depends on the platform alone and can be visible
    // where this sign-in isn't available.
    if (!socialLogin.hasApple()) {
      const message = 'O login com a Apple não está disponível em seu dispositivo';
      return this.dialogs.alert({ title: 'Erro', message });
    }
    await this.actions.run({
      loading: 'Entrando...',
      timeoutMs: Infinity,
      send: async () => {
        this.session.clearSession();
        const signedIn = socialLogin.signIn('apple', this.settings);
        // The sign-in has already begun, so Apple's screen doesn't wait for the service. Both must
        // succeed before the token is used: a log-out still under way could otherwise overlap with
        // the new login. If either fails, `logIn` isn't reached.
        const [token] = await Promise.all([signedIn, this.logOut()]);
        await this.logIn('apple', token);
      },
      failure: { title: 'Falha', message: 'Não foi possível entrar com a Apple, tente novamente' },
    });
  }

  private async signInWithGoogle() {
    this.preparing.set(true);
    try {
      this.session.clearSession();
      // Awaited before Google's screen opens. If the log-out fails, the sign-in isn't started and
      // the caller's failure message applies.
      await this.logOut();
      return await socialLogin.signIn('google', this.settings);
    } finally {
      // Runs after success, cancellation and failure alike, so the spinner can't remain in the
      // button.
      this.preparing.set(false);
    }
  }

  /** Ends the session of whoever was logged in before. */
  private readonly logOut = () => withTimeout(() => this.users.logout());

  private async logIn(provider: SocialProvider, token: string) {
    // Has a time limit of its own, because Apple's run sets none.
    const user = await withTimeout(() => this.users.loginWithSocial(provider, token));
    // Not awaited: opening the app doesn't depend on the token being stored first.
    void this.session.saveTokenOnLocalData(user.token);
    await this.sessionFlow.openApp(user);
  }
}
