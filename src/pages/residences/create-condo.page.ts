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

/** Registers a new condominium. For somebody who is signing up, that ends the sign-up. */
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
      ...{ phone: '', cnpj: '', zipCode: '', endereco: '', numero: '', cidade: '', estado: '' },
      tipo: '' as CondoType | '',
    })),
    path => {
      mustBeFilled(path.nome, '* Nome é obrigatório', 3, '* Nome muito curto');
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
  /** Once it exists, a second try only repeats what follows. */
  private created?: string;

  protected async onSubmit() {
    const user = this.user();
    const signingUp = user?.isFullyRegistered() ? undefined : user;
    const done = await this.actions.run({
      loading: 'Carregando...',
      timeoutMs: 30_000,
      send: async () => {
        const condo = await this.save();
        if (!signingUp) return withTimeout(() => this.users.refreshUser());
        await this.endSignUp(signingUp._id, condo);
        return withTimeout(() => this.users.getMe());
      },
      failure: {
        title: 'Falha de comunicação',
        message:
          'Não foi possível criar o condomínio. Verifique se não existe um condomínio com este nome ou tente novamente',
      },
    });
    if (!done?.result) return;
    if (!signingUp) return this.page.close();
    const hasApartments = this.newCondoForm.tipo().value() === 'APARTMENT';
    await this.sessionFlow.openApp(done.result, {
      root: hasApartments ? 'ResidenceWizardStepZeroPage' : 'DashboardPage',
    });
  }

  /** What was changed between two tries is not lost. */
  private async save() {
    const body = this.body();
    const known = this.created;
    if (known) await withTimeout(() => this.condos.updateCondo(known, body));
    return (this.created ??= idOf(await withTimeout(() => this.condos.createCondo(body))));
  }

  /** The person gets in whether or not these two arrive. */
  private endSignUp(user: string, condo: string) {
    const updates = [
      () => this.users.updateUser(user, { signupStep: 0 }),
      () => this.users.changeUserDefaultCondo(user, condo),
    ];
    return Promise.allSettled(updates.map(update => withTimeout(() => withTimeout(update, { retries: 3 }))));
  }

  private body() {
    const { nome, endereco, numero, cidade, zipCode, phone, estado, tipo, cnpj } =
      this.newCondoForm().value();
    const picture = this.condoPicture();
    return {
      ...{ name: nome, address: endereco, number: numero, city: cidade, zipCode, state: estado, type: tipo },
      phones: [onlyDigits(phone)],
      ...(cnpj && { cnpj: onlyDigits(cnpj) }),
      ...(picture && { pictures: [picture.createBackObject()] }),
    };
  }
}
