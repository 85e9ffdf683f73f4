import { Component, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Actions } from '../../navigation/actions';
import { thisPage } from '../../navigation/this-page';
import { fitsCredential } from '../../services/http/credentials';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';

/** Changes the password of the user, who stays logged in. */
@Component({
  selector: 'change-password-page',
  templateUrl: './change-password.page.html',
  imports: [formPage],
})
export class ChangePasswordPage {
  readonly page = thisPage();
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly actions = inject(Actions);

  protected readonly form = form(
    signal({ currentPassword: '', newPassword: '', newPasswordConfirmation: '' }),
    path => {
      mustBeFilled(path.currentPassword, '* Senha atual é obrigatória');
      mustBeFilled(path.newPassword, '* Nova senha é obrigatória', 4, '* Tamanho mínimo 4 caracteres');
      must(path.newPassword, fitsCredential, '* Senha inválida.');
      mustBeFilled(path.newPasswordConfirmation, '* Confirmação de senha é obrigatória');
      must(
        path.newPasswordConfirmation,
        (value, { valueOf }) => value === valueOf(path.newPassword),
        '* Confirmação não confere com a nova senha',
      );
    },
  );

  protected async save() {
    const changed = await this.actions.run({
      loading: 'Processando...',
      send: () => this.changePassword(),
      successToast: { message: 'Senha alterada com sucesso!', duration: 1500 },
      failure: {
        title: 'Problema ao alterar senha',
        message: 'Não foi possível alterar sua senha. Tente novamente.',
        button: 'OK',
      },
    });
    if (changed) await this.page.close();
  }

  /**
   * Stores the new credentials together with the request, so that this also happens when the reply comes after the time-out:
   * the old ones no longer work then.
   */
  private async changePassword() {
    const { currentPassword, newPassword, newPasswordConfirmation } = this.form().value();
    const { email } = this.session.user()!;
    const token = await this.users.changePassword({
      newPassword,
      oldPassword: currentPassword,
      confirmPassword: newPasswordConfirmation,
    });
    await Promise.all([
      this.session.saveTokenOnLocalData(token),
      this.session.saveAuthorizationOnLocalData(email, newPassword),
    ]);
  }
}
