/*
 * Fills a form from the session's user, refreshes it from the service when the page is entered,
 * and saves by laying the edits over a freshly fetched user. `stored` is the baseline that the
 * validators, the refill and the picture check compare with, while the dirty flags of the fields
 * tell which values were typed. A successful save updates the session before the page closes with
 * a result, which tells the opener that something changed. The removal of the account ends in a
 * log-out instead.
 */
import { Component, inject, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { close } from 'ionicons/icons';
import { must, mustBeFilled } from '../../components/forms/must';
import { LatestLoad } from '../../components/lists/latest-load';
import { formPage } from '../../components/page-imports';
import { MaritalStatus, MaritalStatusLabel } from '../../models/marital-status';
import { withChanges } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionFlow, USER_NOT_FETCHED } from '../../navigation/session-flow';
import { thisPage } from '../../navigation/this-page';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';
import { isValidCNPJ, isValidCPF } from '../../util/documents';
import { isPhoneOrEmpty } from '../../util/phones';
import { Profile, profileBody, profileOf, withProfile } from './profile';

/**
 * Both bounds count as valid: 3 and 20 characters pass, 2 and 21 fail.
 */
const isName = (name: string) => name.length >= 3 && name.length <= 20;
const PHONES = ['phone', 'phone2', 'phone3'] as const;

/** Edits the user's own data and picture, and leads to the change of the password and the removal of the account. */
@Component({
  selector: 'user-page',
  templateUrl: './profile.page.html',
  imports: [formPage],
})
export class UserPage {
  readonly page = thisPage<{ user: true }>();
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  /** The user as the fields were filled with it. A name, CPF or CNPJ that is still the stored one is not validated. */
  protected readonly stored = signal(this.session.user() ?? new User());
  /**
   * The model behind the form. It starts from the session's user, so the fields have content
   * before the reply to `getUser` arrives.
   */
  private readonly profile = signal(profileOf(this.stored()));
  protected readonly userPicture = signal(this.stored().picture);
  protected readonly shouldShowInfoCard = signal(false);
  private readonly loads = new LatestLoad();
  /**
   * Once a try has included a phone field this stays true while the page lives, even if that try
   * failed, because the service may have stored the phones although no reply came back.
   */
  private hasSentPhones = false;

  protected readonly userForm = form(this.profile, path => {
    // The sign-up accepts longer and shorter names.
    must(path.firstName, name => name === this.stored().firstName || isName(name), '* Nome inválido');
    must(path.lastName, name => name === this.stored().lastName || isName(name), '* Sobrenome inválido');
    // An empty CPF passes, as does the stored number even if it breaks the check, so old data
    // doesn't block the saving of other fields.
    must(path.cpf, cpf => !cpf || cpf === this.stored().cpf?.number || isValidCPF(cpf), '* CPF inválido');
    must(
      path.cnpj,
      cnpj => !cnpj || cnpj === this.stored().cnpj?.number || isValidCNPJ(cnpj),
      '* CNPJ inválido',
    );
    // A user without a phone would be taken back to the sign-up at the next start.
    must(
      path.phone,
      (_, { valueOf }) => PHONES.some(phone => valueOf(path[phone])),
      '* Número de telefone é obrigatório',
    );
    // The format is checked in each of the three fields, whereas the error for having no phone at
    // all appears only at the first one.
    for (const phone of PHONES) must(path[phone], isPhoneOrEmpty, '* Telefone inválido');
    mustBeFilled(path.birthDate, '* Data inválida');
  });
  /**
   * The default sort compares each pair as text that begins with the key, so the options follow
   * the order of the stored values and not that of their labels.
   */
  protected readonly maritalStatuses = Object.entries(MaritalStatusLabel)
    .sort()
    .map(([value, text]) => ({ value: value as MaritalStatus, text }));
  protected readonly icons = { close };
  protected readonly trimStart = (text: string) => text.trimStart();

  ionViewWillEnter() {
    void this.getUser();
  }

  protected async save() {
    // Read before any request starts, so that what is typed or refilled while the save runs
    // doesn't alter what is being sent.
    const editedFields = this.editedFields();
    // The phones are one list, in which the others move up when one is emptied. An earlier try may have stored that.
    const phonesBefore = this.hasSentPhones ? { phones: this.stored().phones } : {};
    // Has to follow the line that sets `phonesBefore`: the first try must start from the service's
    // phones, and only a repeated one from the stored list. Example: the list is A, B, C and the
    // user empties the first, so B, C is sent. If that was stored but the try failed, emptying the
    // first again would leave only C. Starting from A, B, C gives B, C once more.
    this.hasSentPhones ||= PHONES.some(name => name in editedFields);
    const isPictureEdited = this.isPictureEdited();
    const picture = this.userPicture();
    // Only what the user has edited is replaced: another device may have changed the rest since it was loaded here.
    const withEdits = (latest: User) => {
      // The earlier phones go in before `profileOf` reads the user, so that the edited phone
      // fields land in the positions the user saw.
      const user = withChanges<User>(latest, phonesBefore);
      return withProfile(
        user,
        { ...profileOf(user), ...editedFields },
        isPictureEdited ? picture : user.picture,
      );
    };
    const saved = await this.actions.run({
      loading: 'Atualizando usuário...',
      send: async step => {
        // Without an edit no request goes out.
        if (!isPictureEdited && !Object.keys(editedFields).length) return;
        // The id and the body both come from this fresh copy, so the fetch has to finish before
        // the update.
        const stored = await this.users.getMe();
        await step(() => this.users.updateUser(stored._id, profileBody(withEdits(stored))));
      },
      failure: {
        title: 'Ops...',
        message: 'Ocorreu uma falha ao tentar atualizar seu usuário, tente novamente.',
      },
    });
    if (!saved) return;
    // The session's user gets the same edits laid over it, which spares another fetch. If the
    // session has no user by now, none is put there.
    const user = this.session.user();
    if (user) this.session.setUser(withEdits(user));
    // The settings page shows its confirmation only for a truthy result. `getUser` closes the page
    // without one.
    await this.page.close({ user: true });
  }

  protected explain() {
    void this.dialogs.toast('Preencha todos os campos corretamente', { duration: 2500 });
  }

  protected async sendActivationEmail() {
    const sent = await this.actions.run({
      loading: 'Enviando...',
      ignoreServiceMessage: true,
      send: () => this.users.sendActivationEmail(this.stored().email),
      successAlert: { message: 'E-mail enviado com sucesso!' },
      failure: { title: 'Ops...', message: 'Problema ao enviar e-mail, tente novamente.' },
    });
    if (sent) this.shouldShowInfoCard.set(false);
  }

  protected closeInfoCard() {
    this.shouldShowInfoCard.set(false);
  }

  protected changePassword() {
    void this.pages.openModal('ChangePasswordPage');
  }

  protected async deleteOwnAccount() {
    const phrase = 'excluir meus dados';
    const typed = await this.dialogs.prompt({
      title: 'Confirmação para a exclusão da conta',
      message: `Digite "${phrase}" no campo abaixo e clique em "Sim" para confirmar a exclusão`,
      placeholder: 'Confirme antes de excluir',
      phrase,
      destructive: true,
      yes: 'Sim',
      no: 'Não',
    });
    // Only `undefined` stops the removal here. A typed phrase still leads to a second confirmation
    // before the request is sent.
    if (typed === undefined) return;
    const deleted = await this.actions.run({
      confirm: {
        title: 'Voce tem certeza que deseja excluir a sua conta?',
        message: 'Seus dados serão excluídos e não poderão ser recuperados',
        yes: 'Eu tenho certeza',
        destructive: true,
      },
      loading: true,
      // The service needs longer for this than for other requests.
      timeoutMs: 30_000,
      send: () => this.users.deleteMe(),
      failure: { title: 'Ops...', message: 'Não foi possível excluir sua conta, tente novamente.' },
    });
    if (deleted) await this.sessionFlow.logOut();
  }

  private async getUser() {
    try {
      // A load that yields no value leaves the fields, the baseline and the card as they are. A
      // failed one closes the page after an alert.
      const fetched = (await this.loads.run(() => this.users.refreshUser()))?.value;
      if (!fetched) return;
      this.fill(fetched);
      this.shouldShowInfoCard.set(!fetched.activated);
    } catch {
      void this.dialogs.alert(USER_NOT_FETCHED);
      await this.page.close();
    }
  }

  /** Keeps what the user has typed or uploaded while the data was loading. */
  private fill(user: User) {
    // Has to come before `stored` is replaced. Against the new baseline, an untouched picture
    // would be a different object and would count as edited.
    if (!this.isPictureEdited()) this.userPicture.set(user.picture);
    this.stored.set(user);
    this.userForm().value.set({ ...profileOf(user), ...this.editedFields() });
  }

  /**
   * Goes by the dirty flag and not by comparing values: a field that was typed back to its old
   * text still counts as edited and is sent.
   */
  private editedFields(): Partial<Profile> {
    const form = this.userForm;
    const names = Object.keys(form().value()) as (keyof Profile)[];
    const editedNames = names.filter(name => form[name]().dirty());
    return Object.fromEntries(editedNames.map(name => [name, form[name]().value()]));
  }

  /**
   * Compares the objects and not their content. This works because `userPicture` is given the very
   * object that `stored` holds until another picture is chosen.
   */
  private isPictureEdited() {
    return this.userPicture() !== this.stored().picture;
  }
}
