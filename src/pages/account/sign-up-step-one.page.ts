/*
 * Collects the personal data that the sign-up requires, lays them over a freshly fetched user and
 * sends them. `formOf` turns a user into form values, and `withFormValues` turns the values back
 * while keeping what the form can't show. The saved user then decides the way on: either `openApp`
 * takes over, or the dashboard becomes the root page.
 */
import { Component, ElementRef, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { IdDocument } from '../../models/id-document';
import { idOf, pick, withChanges } from '../../models/read';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionFlow } from '../../navigation/session-flow';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';
import { dayjs } from '../../util/dates';
import { addToDay, dateToSave, dayOf } from '../../util/days';
import { onlyDigits } from '../../util/digits';
import { isValidCPF } from '../../util/documents';
import { MASKS } from '../../util/masks';
import { formatPhone } from '../../util/phones';
import { hasFirstAndLastName } from '../../util/validators';
import { splitName } from '../../util/words';
import { birthDayOf } from './profile';

const MINIMUM_AGE = 18;

/** Sign-up, step one: the personal data. */
@Component({
  selector: 'signup-step-one-page',
  templateUrl: './sign-up-step-one.page.html',
  imports: [formPage],
})
export class SignUpStepOnePage {
  readonly user = input(new User());

  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly users = inject(UserService);
  private readonly session = inject(SessionService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly pages = inject(PageNavigator);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  /**
   * A linked signal can be written by the fields, yet is computed anew when the `user` input
   * changes. What was typed until then is replaced by the new user's data.
   */
  protected readonly signUpForm = form(
    linkedSignal(() => formOf(this.user())),
    path => {
      mustBeFilled(path.image, '* Imagem é obrigatória');
      must(path.name, hasFirstAndLastName, '* Nome e sobrenome são obrigatórios');
      mustBeFilled(path.cpf, '* CPF obrigatório');
      must(path.cpf, isValidCPF, '* CPF inválido');
      mustBeFilled(path.birthDate, '* Data de nascimento é obrigatória');
      // The difference is cut to whole years. On the day before the 18th birthday it is 17 and
      // fails, and on the birthday itself it is 18 and passes.
      must(
        path.birthDate,
        day => dayjs().diff(day, 'year') >= MINIMUM_AGE,
        '* Idade mínima para uso do sistema é 18 anos',
      );
      mustBeFilled(path.phone, '* Número de telefone é obrigatório', 14, '* Preencha o número completo');
    },
  );
  /**
   * Whoever was born on this day turns 18 today, so it is the last day that the age rule above
   * accepts.
   */
  protected readonly maxDate = addToDay(dayOf(), -MINIMUM_AGE, 'year');

  protected explainPicture() {
    if (this.signUpForm.image().value()) return;
    void this.dialogs.alert({
      title: 'Imagem obrigatória',
      message:
        'Adicione uma imagem de preferência de rosto e recente para facilitar sua identificação pela administração de seu condomínio',
    });
  }

  protected async save() {
    const saved = await this.actions.run({
      loading: 'Registrando...',
      send: async step => {
        // The values are laid over the service's current copy and not over the `user` input, which
        // may be older. The whole user is returned because the next step needs more than the
        // fields that were sent.
        const user = this.withFormValues(await this.users.getMe());
        await step(() => this.users.updateUser(user._id, bodyOf(user)));
        return user;
      },
      failure: 'Não foi possível salvar seus dados, tente novamente.',
    });
    // If the page has left the document while the request ran, the data are saved, but the user
    // isn't moved away from where they are now.
    if (saved && this.element.isConnected) await this.continueSignUp(saved.result);
  }

  private async continueSignUp(user: User) {
    // `openApp` opens the next step of the sign-up. A user whom the administration has invited is a member already, and needs
    // `openApp` for the notifications.
    if (!user.isFullyRegistered() || user.hasApprovedCondo()) return this.sessionFlow.openApp(user);
    // Reached only by a fully registered user without an approved condominium. The session is
    // updated before the dashboard opens, so that the page finds the new data there.
    this.session.setUser(user);
    await this.pages.setRoot('DashboardPage');
  }

  /**
   * The user's other documents and phones, which the form doesn't show, stay. A name that is still the stored one isn't split
   * again.
   */
  private withFormValues(user: User): User {
    const { name, cpf, birthDate, phone, image } = this.signUpForm().value();
    // An existing CPF document keeps its other properties, and only its number is replaced. The
    // field holds masked text, so the mask is taken off first.
    const document = withChanges<IdDocument>(user.cpf ?? new IdDocument({ type: 'CPF' }), {
      number: onlyDigits(cpf),
    });
    // The name is compared with the joined name of the fetched user. The joined text no longer
    // tells where the first name ended, so splitting it again could move that boundary. Of the
    // phones only the first is replaced.
    return withChanges<User>(user.withDocument(document), {
      ...(name === formOf(user).name ? {} : splitName(name)),
      birthDate: dateToSave(birthDate, user.birthDate, { shown: birthDayOf }),
      phones: [onlyDigits(phone), ...user.phones.slice(1)],
      signupStep: 2,
      picture: image,
    });
  }
}

/**
 * With no name at all the field must be empty and not a lone space. If just one part is there, the
 * space beside it stays, which does no harm to the comparison in `withFormValues`, as both sides
 * are built here.
 */
function formOf({ firstName, lastName, phone, cpf, birthDate, picture }: User) {
  return {
    name: firstName || lastName ? `${firstName} ${lastName}` : '',
    phone: formatPhone(phone),
    cpf: MASKS.cpf(cpf?.number ?? ''),
    birthDate: birthDayOf(birthDate),
    image: picture,
  };
}

/**
 * Sends only what this step sets, so the user's other data are not part of the request.
 */
function bodyOf(user: User) {
  return {
    ...pick(user, ['firstName', 'lastName', 'birthDate', 'phones', 'signupStep']),
    ids: user.ids.map(document => document.createBackObject()),
    picture: idOf(user.picture),
  };
}
