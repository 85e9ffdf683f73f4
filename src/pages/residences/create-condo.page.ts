/*
 * Collects a condominium's data, saves it and then goes one of two ways. A user who isn't fully
 * registered gets the sign-up ended, is fetched again and enters the app; otherwise the user is
 * refreshed and the page closes. In onSubmit, save() must come first, as it yields the identifier
 * that ending the sign-up needs. createdId outlives a failed try, so the form can be sent again.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { CONDO_TYPE_OPTIONS, STATE_OPTIONS } from '../../components/forms/condo-options';
import { must, mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { CondoType } from '../../models/condo';
import type { File } from '../../models/file';
import { idOf } from '../../models/read';
import type { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { SessionFlow } from '../../navigation/session-flow';
import { thisPage } from '../../navigation/this-page';
import { CondoService } from '../../services/condo.service';
import { withTimeout } from '../../services/http/timeout';
import { UserService } from '../../services/user.service';
import { onlyDigits } from '../../util/digits';
import { capitalize } from '../../util/words';

/** Registers a new condominium. For a user who is signing up, this is the last step of the sign-up. */
@Component({
  selector: 'add-new-condo-page',
  templateUrl: './create-condo.page.html',
  imports: [formPage],
})
export class AddNewCondoPage {
  readonly condoName = input('');
  readonly user = input<User>();

  readonly page = thisPage();
  private readonly condos = inject(CondoService);
  private readonly users = inject(UserService);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly actions = inject(Actions);

  protected readonly newCondoForm = form(
    linkedSignal(() => ({
      nome: capitalize(this.condoName()).trim(),
      phone: '',
      cnpj: '',
      zipCode: '',
      endereco: '',
      numero: '',
      cidade: '',
      estado: '',
      tipo: '' as CondoType | '',
    })),
    path => {
      mustBeFilled(path.nome, '* Nome é obrigatório', 3, '* Nome muito curto');
      // These lengths include punctuation: ten phone digits as "(00) 0000-0000" make 14, a CNPJ
      // has 14 digits and 4 marks, a CEP 8 digits and a hyphen.
      must(path.phone, phone => phone.length >= 14, '* Telefone inválido');
      must(path.cnpj, cnpj => !cnpj || cnpj.length === 18, '* CNPJ inválido');
      must(path.zipCode, code => code.length === 9, '* CEP inválido');
      mustBeFilled(path.endereco, '* Endereço é obrigatório');
      mustBeFilled(path.numero, '* Número é obrigatório');
      mustBeFilled(path.cidade, '* Cidade é obrigatória');
      mustBeFilled(path.estado, '* Estado é obrigatório');
      mustBeFilled(path.tipo, '* Selecione o tipo do condomínio');
    },
  );
  protected readonly condoPicture = signal<File | null>(null);
  protected readonly states = STATE_OPTIONS;
  protected readonly tipos = CONDO_TYPE_OPTIONS;
  /** The condominium's identifier once it exists: a second try updates it instead of creating another one. */
  private createdId?: string;

  protected async onSubmit() {
    const user = this.user();
    // Set only for a user who is still signing up; no user and a registered one both give
    // undefined and take the short way.
    const newUser = user?.isFullyRegistered() ? undefined : user;
    const saved = await this.actions.run({
      loading: 'Carregando...',
      timeoutMs: 30_000,
      send: async step => {
        const condo = await this.save();
        if (!newUser) return step(() => withTimeout(() => this.users.refreshUser()));
        // Comes before getMe, so that the user read there has the new default condominium if the
        // update went through.
        await step(() => this.endSignUp(newUser._id, condo));
        return step(() => withTimeout(() => this.users.getMe()));
      },
      failure: {
        title: 'Falha de comunicação',
        message:
          'Não foi possível criar o condomínio. Verifique se não existe um condomínio com este nome ou tente novamente',
      },
    });
    // Both ways need a result: without one the page stays open.
    if (!saved?.result) return;
    if (!newUser) return this.page.close();
    const hasApartments = this.newCondoForm.tipo().value() === 'APARTMENT';
    await this.sessionFlow.openApp(saved.result, {
      root: hasApartments ? 'ResidenceWizardStepZeroPage' : 'DashboardPage',
    });
  }

  /** Returns the condominium's identifier. */
  private async save(): Promise<string> {
    // Built anew on each try, so corrections made after a failure reach the update.
    const body = this.requestBody();
    const { createdId } = this;
    if (createdId) {
      await withTimeout(() => this.condos.updateCondo(createdId, body));
      return createdId;
    }
    const created = await withTimeout(() => this.condos.createCondo(body));
    // Kept before the later steps run, since they may fail when the condominium already exists.
    this.createdId = idOf(created);
    return this.createdId;
  }

  /** The user can go on even if these two requests fail. */
  private endSignUp(user: string, condo: string) {
    const updates = [
      () => this.users.updateUser(user, { signupStep: 0 }),
      () => this.users.changeUserDefaultCondo(user, condo),
    ];
    // Each has ten seconds, its retries included.
    const limit = { retries: 3, signal: AbortSignal.timeout(10_000) };
    // allSettled never rejects, so a failed update doesn't stop the sign-up. The requests run side
    // by side and share one signal, so the same ten seconds cover both.
    return Promise.allSettled(updates.map(update => withTimeout(update, limit)));
  }

  /**
   * An empty CNPJ or a missing picture adds no key, since spreading "" or null yields nothing. The
   * phone and the CNPJ are reduced to digits, while the CEP is sent as the form holds it.
   */
  private requestBody() {
    const { nome, endereco, numero, cidade, zipCode, phone, estado, tipo, cnpj } =
      this.newCondoForm().value();
    const picture = this.condoPicture();
    return {
      name: nome,
      address: endereco,
      number: numero,
      city: cidade,
      zipCode,
      state: estado,
      type: tipo,
      phones: [onlyDigits(phone)],
      ...(cnpj && { cnpj: onlyDigits(cnpj) }),
      ...(picture && { pictures: [picture.createBackObject()] }),
    };
  }
}
