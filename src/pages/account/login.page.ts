import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { form, hidden, submit } from '@angular/forms/signals';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckField } from '../../components/forms/check-field';
import { must, mustBeFilled } from '../../components/forms/must';
import { TextField } from '../../components/forms/text-field';
import { backIcon, PageBar } from '../../components/frames/page-bar';
import { LatestLoad } from '../../components/lists/latest-load';
import { IconButton } from '../../components/ui/icon-button';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { lockClosed, mail } from '../../navigation/first-icons';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionFlow } from '../../navigation/session-flow';
import { screen } from '../../platform/screen';
import { BUILD_SETTINGS, isProductBuild } from '../../services/build-settings';
import { fitsCredential } from '../../services/http/credentials';
import { withTimeout } from '../../services/http/timeout';
import { SessionService } from '../../services/session.service';
import { AcceptedTermsService, UseTerms, UseTermsService } from '../../services/terms.service';
import { UserService } from '../../services/user.service';
import { validEmail } from '../../util/validators';
import { BrandLogo } from './brand-logo';
import { SocialLogin } from './social-login';

const ALREADY_REGISTERED =
  'Este e-mail já está cadastrado, para recuperar seu acesso selecione a opção recuperar senha na tela de login.';

/** Log-in, the first step of the sign-up, and the reset of a forgotten password. */
@Component({
  selector: 'login-page',
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
  imports: [BrandLogo, IconButton, IonButton, IonContent, PageBar, CheckField, SocialLogin, TextField],
})
export class LoginPage {
  /** Opens the page in sign-up mode. */
  readonly signup = input(false);

  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly terms = inject(UseTermsService);
  private readonly acceptedTerms = inject(AcceptedTermsService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  protected readonly actions = inject(Actions);
  protected readonly settings = inject(BUILD_SETTINGS);

  protected readonly signingUp = linkedSignal(() => this.signup());
  protected readonly useTerms = signal<UseTerms | undefined>(undefined);
  protected readonly canSocialLogin = isProductBuild(this.settings);
  protected readonly icons = { back: backIcon(), mail, lockClosed };

  protected readonly loginForm = form(
    signal({ username: '', password: '', password2: '', agreed: false }),
    path => {
      must(path.username, value => value.length >= 4 && validEmail(value), '* Email inválido.');
      // A new password must not have characters with which nobody could log in later.
      const isAllowed = (password: string) => !this.signingUp() || fitsCredential(password);
      must(path.password, value => value.length >= 4 && isAllowed(value), '* Senha inválida.');
      // These two fields belong to the sign-up. While they are hidden, they are not validated.
      hidden(path.password2, { when: () => !this.signingUp() });
      hidden(path.agreed, { when: () => !this.signingUp() });
      mustBeFilled(path.password2, '* Confirmação é obrigatória');
      must(
        path.password2,
        (value, { valueOf }) => value === valueOf(path.password),
        '* As senhas devem ser iguais!',
      );
      must(path.agreed, value => value, '* Você precisa aceitar os termos de uso e privacidade.');
    },
  );

  constructor() {
    // If the terms can't be loaded, the sign-up links to the public web pages instead.
    new LatestLoad({ retries: 3 })
      .run(() => this.terms.getActive())
      .then(reply => this.useTerms.set(reply?.value.enabled ? reply.value : undefined))
      .catch(() => undefined);
  }

  ionViewDidEnter() {
    void screen.setStatusBarColor('#111111');
  }

  protected signUp() {
    this.signingUp.set(true);
  }

  protected backToLogin() {
    this.signingUp.set(false);
    this.loginForm.password2().reset('');
    this.loginForm.agreed().reset(false);
  }

  protected signIn() {
    return submit(this.loginForm, async () => {
      const { username, password } = this.loginForm().value();
      let isInactive = false;
      await this.actions.run({
        loading: 'Entrando...',
        timeoutMs: 30_000,
        send: () => this.logIn(username, password),
        failure: ({ originalErrorMessage }) => {
          // An inactive user gets the question below instead of an alert.
          isInactive = originalErrorMessage.includes('INACTIVE_USER');
          return isInactive
            ? undefined
            : { title: 'Problema ao logar', message: 'Não foi possível comunicar com o servidor.' };
        },
      });
      if (isInactive) await this.offerActivation(username);
    });
  }

  /** The credentials are stored first, because `getMe` is authorised with them. */
  private async logIn(email: string, password: string) {
    this.session.clearSession();
    void this.session.saveAuthorizationOnLocalData(email, password);
    try {
      const user = await withTimeout(() => this.users.getMe());
      this.session.setToken(user.token);
      await this.sessionFlow.openApp(user);
    } catch (error) {
      this.session.clearSession();
      throw error;
    }
  }

  private async offerActivation(email: string) {
    const message =
      'Seu usuário ainda não foi ativado, para continuar usando o sistema clique no botão ativar e um email será enviado para você contendo o link de ativação.';
    await this.actions.run({
      confirm: { title: 'Ativar usuário', message, yes: 'Ativar', no: 'Não' },
      loading: true,
      ignoreServiceMessage: true,
      send: () => this.users.sendActivationEmail(email),
      successAlert: { message: 'E-mail enviado com sucesso.' },
      failure: { message: 'Problema ao enviar e-mail de ativação, tente novamente.' },
    });
  }

  protected async resetUserPassword() {
    const typed = await this.dialogs.prompt({
      title: 'Resetar senha',
      message:
        'Informe seu e-mail e clique em resetar.\nAo soliciar o reset de senha você receberá um e-mail para confirmar o processo.',
      type: 'email',
      placeholder: 'E-mail',
      value: this.loginForm.username().value(),
      yes: 'Resetar',
      check: text => (validEmail(normalizeEmail(text)) ? undefined : 'Endereço de e-mail inválido.'),
    });
    if (typed === undefined) return;
    const email = normalizeEmail(typed);
    await this.actions.run({
      loading: 'Resetando...',
      send: () => this.users.resetUserPassword(email),
      successAlert: {
        title: 'Sucesso',
        message: `Pedido enviado com sucesso para ${email}, verifique seu e-mail.`,
        button: 'Fechar',
      },
      failure: ({ originalErrorMessage, messageTitle }) => {
        const notice = { title: messageTitle || 'Ops...', button: 'Fechar' };
        return originalErrorMessage.includes('not found')
          ? { alert: { ...notice, message: 'Email não encontrado, verifique se digitou corretamente' } }
          : { ...notice, message: 'Não foi possível resetar sua senha, tente novamente.' };
      },
    });
  }

  protected openUseTermsModal(segment: 'SERVICE' | 'PRIVACY') {
    void this.pages.openModal('UseTermsModal', { useTerms: this.useTerms(), readOnlyMode: true, segment });
  }

  protected submitSignUpStepZero() {
    return submit(this.loginForm, async () => {
      const { username, password } = this.loginForm().value();
      await this.actions.run({
        loading: 'Registrando...',
        // `createAccount` limits the time of each of its requests.
        timeoutMs: Infinity,
        send: () => this.createAccount(username, password),
        failure: ({ originalErrorMessage, messageTitle, type }) => {
          if (originalErrorMessage.includes('duplicate'))
            return { alert: { title: messageTitle || 'Ops...', message: ALREADY_REGISTERED } };
          const notCreated = {
            title: 'Ops...',
            message: 'Não foi possível criar seu usuário, tente novamente',
          };
          return type === 'TIMEOUT_FAILURE' ? { alert: notCreated } : notCreated;
        },
      });
    });
  }

  private async createAccount(typedEmail: string, password: string) {
    this.session.clearSession();
    const email = normalizeEmail(typedEmail);
    const account = { email, login: email, password, signupStep: 1 };
    const { _id } = await withTimeout(() => this.users.createUser(account));
    void this.session.saveAuthorizationOnLocalData(typedEmail, password);
    const terms = this.useTerms();
    if (terms) await withTimeout(() => this.acceptedTerms.acceptUseTerms(terms._id), { retries: 3 });
    await this.pages.push('SignUpStepOnePage', { user: new User({ ...account, _id }) });
  }
}

/** The service keeps e-mails in this form. */
const normalizeEmail = (email: string) => email.trim().toLowerCase();
