/*
 * Holds a draft of an account in a signal form and sends it as a new account or as an edit. The
 * input `checkingAccount` decides between the two: it fills the draft, sets the heading and
 * button, and selects the request in `save`. The page closes with `true` after a successful save,
 * and otherwise stays open with the draft.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import { optionsOf } from '../../components/forms/option';
import { formPage } from '../../components/page-imports';
import { Changes } from '../../models/changes';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CheckingAccount } from './checking-account';
import { CheckingAccountService } from './checking-account.service';

/** Creates an account, or edits the given one. */
@Component({
  selector: 'page-create-checking-account',
  imports: [formPage],
  template: `
    <form-frame
      [heading]="checkingAccount() ? 'Editar conta' : 'Criar conta'"
      [action]="checkingAccount() ? 'Salvar' : 'Criar'"
      [form]="draft"
      (send)="save()"
    >
      <text-field label="Nome*" placeholder="Digite o nome da conta" [field]="draft.name" />
      <select-field label="Tipo:" [options]="types" [field]="draft.type" />
      <money-field label="Saldo inicial*" [signed]="true" [field]="draft.initialBalance" />
    </form-frame>
  `,
})
export class CreateCheckingAccountPage {
  readonly checkingAccount = input<CheckingAccount>();
  /** Whether it was saved. */
  readonly page = thisPage<boolean>();

  private readonly here = inject(Here);
  private readonly accounts = inject(CheckingAccountService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  protected readonly types = optionsOf(CheckingAccount.TYPES_LABEL);
  /**
   * The draft is linked to the input: typing changes the draft alone, and another account given to
   * the page would replace it.
   */
  protected readonly draft = form(
    linkedSignal(() => {
      // A new account starts with `null` as its balance, not 0, so that an untouched field can be
      // told from a balance of zero.
      const { name = '', type = '', initialBalance = null } = this.checkingAccount() ?? {};
      return { name, type, initialBalance };
    }),
    path => {
      mustBeFilled(path.name, '* Nome é obrigatório');
      mustBeFilled(path.type, '* Tipo é obrigatório');
      // Compares with `null` because 0 is a valid balance: a check for truthiness would refuse it.
      must(path.initialBalance, amount => amount !== null, '* Saldo inicial é obrigatório');
    },
  );

  protected async save() {
    // Read once before the request, so that the choice of request and the failure message speak of
    // the same account.
    const stored = this.checkingAccount();
    // The constructor turns the form's value into the types of the model, and `createBackObject`
    // keeps the three members that are sent. The identifier is not among them; it goes in the
    // path.
    const body = new CheckingAccount(this.draft().value()).createBackObject();
    const saved = await this.actions.run({
      loading: true,
      // An edit is compared with `stored` by `changes`, while a new account has nothing to compare
      // with and is sent directly.
      send: () =>
        stored
          ? this.changes.save(body, stored, () =>
              this.accounts.updateCheckingAccount(this.here.condoId, stored._id, body),
            )
          : this.accounts.createCheckingAccount(this.here.condoId, body),
      failure: {
        title: 'Ops...',
        message: `Não foi possível ${stored ? 'alterar' : 'criar'}  esta conta, tente novamente`,
      },
    });
    if (saved) await this.page.close(true);
  }
}
