/*
 * Builds a request body from the typed data and the picture, adds the person to the condominium,
 * and then assigns them to the chosen unit if there is one and this is no invitation. The two
 * requests run in that order because the assignment needs the user that the first one returns.
 * That user is remembered together with the body, so a retry after a failed assignment doesn't add
 * the person twice. The page closes on success and otherwise stays open with its data.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { PickedUnit } from '../../components/units/picked-unit';
import { ApiError } from '../../models/api-error';
import { File } from '../../models/file';
import { MaritalStatusLabel } from '../../models/marital-status';
import { Unit } from '../../models/residence';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { type Step, withTimeout } from '../../services/http/timeout';
import { isValidCNPJ, isValidCPF } from '../../util/documents';
import { MASKS } from '../../util/masks';
import { isPhoneOrEmpty } from '../../util/phones';
import { hasFirstAndLastName, validEmail } from '../../util/validators';
import { EMPTY_USER, newUserBody, NewUserBody } from './new-user';
import { ResidenceRole, unitRoleOptions, UnitRoles } from './unit-roles';

/**
 * Registers somebody in the condominium and, unless it is an invitation, in a unit. Closes with the request body, of which
 * the openers search for the name.
 */
@Component({
  selector: 'create-user-modal',
  templateUrl: './create-user.page.html',
  imports: [formPage, PickedUnit],
})
export class CreateUserModal {
  /** Invites the person instead of adding them. A manager's new users are always added. */
  readonly invite = input<boolean>();

  readonly page = thisPage<NewUserBody>();
  private readonly here = inject(Here);
  private readonly condos = inject(CondoService);
  private readonly unitRoles = new UnitRoles();
  private readonly actions = inject(Actions);

  /**
   * Name and e-mail have to pass their checks, while an empty CPF, CNPJ or phone is accepted and
   * is checked once something is typed.
   */
  protected readonly userForm = form(signal(EMPTY_USER), path => {
    must(path.name, hasFirstAndLastName, '* Nome e sobrenome são obrigatórios.');
    must(path.email, validEmail, '* E-mail inválido.');
    must(path.cpf, cpf => !cpf || isValidCPF(cpf), '* CPF inválido.');
    must(path.cnpj, cnpj => !cnpj || isValidCNPJ(cnpj), '* CNPJ inválido.');
    for (const phone of [path.phone, path.phone2, path.phone3]) {
      must(phone, isPhoneOrEmpty, '* Telefone inválido.');
    }
  });
  protected readonly picture = signal<File | null>(null);
  /**
   * Kept apart from the user's form, because the unit and role aren't part of the request body.
   * Choosing another unit after a failed assignment therefore doesn't cause the person to be added
   * again.
   */
  protected readonly unitForm = form(
    signal<{ residence: Unit | null; residenceRole: ResidenceRole }>({
      residence: null,
      residenceRole: 'OWNER_AND_RESIDENT',
    }),
  );
  protected readonly roleOptions = computed(() => unitRoleOptions(this.here.condo(), 'form'));
  protected readonly MARITAL_STATUS = optionsOf(MaritalStatusLabel);
  protected readonly ownPhone = MASKS.ownPhone;
  /**
   * For a manager this is false, even if the invite input is set. For others, either that input or
   * the condominium's NEED_REQUEST setting makes it an invitation.
   */
  private readonly isInvitation = computed(() => {
    const isAdmin = this.here.user().isManager();
    return !isAdmin && (!!this.invite() || this.here.condo().params.newUsers === 'NEED_REQUEST');
  });
  /**
   * The user who was created when only the assignment to the unit failed. Saving the same data again then repeats the
   * assignment alone.
   */
  private created?: { readonly requestBody: string; readonly user: unknown };

  protected async save() {
    // Built once, so the data that is sent and the data that the page closes with are the same.
    const body = newUserBody(this.userForm().value(), this.picture());
    const saved = await this.actions.run({
      loading: this.isInvitation() ? 'Convidando' : 'Adicionando',
      timeoutMs: 30_000,
      send: step => this.add(step, body),
      failure: error => ({ alert: { title: 'Ops...', message: this.failureMessage(error) } }),
    });
    if (saved) await this.page.close(body);
  }

  private async add(step: Step, body: NewUserBody) {
    // Each save builds a new body object, so the bodies are compared as text. Comparing the
    // objects themselves would find a difference every time.
    const requestBody = JSON.stringify(body);
    // If the assignment to unit A failed and the user picks unit B, the text is unchanged, so this
    // block is skipped and the stored user is assigned to B. A corrected name changes the text and
    // sends a new user.
    if (this.created?.requestBody !== requestBody) {
      const user = await withTimeout(() => this.condos.addUserToCondo(this.here.condoId, body));
      // Stored before the assignment is tried, so that its failure leaves the user available for
      // the next save.
      this.created = { requestBody, user };
    }
    const { user } = this.created;
    const { residence, residenceRole } = this.unitForm().value();
    // Without a unit, or for an invitation, the work ends here and counts as a success.
    if (!residence || this.isInvitation()) return;
    await step(() => this.unitRoles.assign(residence, user, residenceRole, { approve: false }));
  }

  private failureMessage({ originalErrorMessage, message }: ApiError) {
    const condo = this.here.label('condo');
    // Checked first, because this known answer has a clearer text of its own. Other errors show
    // their message, or the general advice if that is empty.
    if (originalErrorMessage.includes('User already is condo user')) {
      return `Este usuário já está cadastrado em seu(sua) ${condo}.`;
    }
    return (
      message ||
      `Não foi possível cadastrar este usuário. Verifique se o usuário já não existe em seu(sua) ${condo}, verifique sua conexão com a internet e tente novamente. Procure o suporte caso o problema continue.`
    );
  }
}
