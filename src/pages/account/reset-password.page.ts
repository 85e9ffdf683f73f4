/*
 * Takes a password typed twice, checks it, and sends it with the key from the link.
 * `changePassword` runs the request only for a valid form, and a success leads to `finish`, which
 * logs out first and then confirms the change. A failure leaves the user on the form, free to try
 * again.
 */
import { Component, inject, input, signal } from '@angular/core';
import { form, submit } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { arrowBack, arrowForward } from 'ionicons/icons';
import { must, mustBeFilled } from '../../components/forms/must';
import { TextField } from '../../components/forms/text-field';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { SessionFlow } from '../../navigation/session-flow';
import { BUILD_SETTINGS } from '../../services/build-settings';
import { fitsCredential } from '../../services/http/credentials';
import { UserService } from '../../services/user.service';
import { BrandLogo } from './brand-logo';

const TOO_SHORT = '* Tamanho mínimo são 4 caracteres!';
const DIFFERENT = '* As senhas devem ser iguais!';

/** Sets a new password. It is opened by the link in the service's e-mail, and needs no log-in. */
@Component({
  selector: 'reset-password-page',
  templateUrl: './reset-password.page.html',
  styleUrl: './login.page.css',
  styles: `
    h1 {
      margin: 0 0 8px;
      font-size: var(--text-xl);
      font-weight: 600;
    }
    p + ion-button {
      margin-top: 24px;
    }
  `,
  imports: [BrandLogo, IonButton, IonContent, IonIcon, TextField],
})
export class ResetPasswordPage {
  /** Part of the link. */
  readonly activationKey = input('');

  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  protected readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  /**
   * When this is empty, the failure message leaves out the sentence about whom to contact.
   */
  protected readonly support = inject(BUILD_SETTINGS).supportEmail;

  protected readonly icons = { arrowBack, arrowForward };
  protected readonly recoverPasswordForm = form(signal({ newPassword: '', confirmNewPassword: '' }), path => {
    mustBeFilled(path.newPassword, '* Senha é obrigatória');
    must(path.newPassword, fitsCredential, '* Senha inválida.');
    mustBeFilled(path.confirmNewPassword, '* Confirmação é obrigatória');
    // Each field is compared with the other in both directions, so a change in either one updates
    // the errors of both. Example: with "abcd" in the first field and the second still untouched,
    // the first shows no difference. Once the second has been touched and holds "abce", it does.
    for (const [field, other] of [
      [path.newPassword, path.confirmNewPassword],
      [path.confirmNewPassword, path.newPassword],
    ]) {
      // Counts characters as typed: "abc" fails and "abcd" passes.
      must(field, value => value.length >= 4, TOO_SHORT);
      // No error is shown until the user has been in both fields.
      must(
        field,
        (value, { valueOf, stateOf }) => value === valueOf(other) || !stateOf(other).touched(),
        DIFFERENT,
      );
    }
  });

  protected changePassword() {
    // `submit` marks all fields as touched before it looks at their validity. A difference that
    // was held back until then therefore shows up and stops the request.
    return submit(this.recoverPasswordForm, async () => {
      const { newPassword } = this.recoverPasswordForm().value();
      const problem = 'Não foi possível alterar sua senha, tente novamente.';
      const changed = await this.actions.run({
        loading: 'Alterando sua senha...',
        ignoreServiceMessage: true,
        // The key is sent as it came in the link, without a check here, so it is up to the service
        // to accept or refuse it.
        send: () => this.users.changeUserPassword(newPassword, this.activationKey()),
        failure: {
          message: this.support
            ? `${problem}\n Se o problema persistir entre em contato através de ${this.support}`
            : problem,
          button: 'OK',
        },
      });
      // The callback returns nothing, so `submit` has no errors to attach to the fields. A failed
      // request is left to the `failure` text above.
      if (changed) await this.finish();
    });
  }

  /** Logs out as well: the app may still be logged in, even as another user. */
  protected goToLoginPage() {
    return this.sessionFlow.logOut();
  }

  private async finish() {
    // Awaited, so that the alert opens only after the log-out has finished.
    await this.goToLoginPage();
    const message = 'Sua senha foi alterada com sucesso. Faça login utilizando-a';
    await this.dialogs.alert({ title: 'Senha alterada', message, button: 'OK' });
  }
}
