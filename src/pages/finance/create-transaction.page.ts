import {
  afterNextRender,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { chevronDown, chevronUp } from 'ionicons/icons';
import { optionsOf } from '../../components/forms/option';
import { Loaded } from '../../components/lists/loaded';
import { formPage } from '../../components/page-imports';
import { sameId } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import { addToDay, dayOf } from '../../util/days';
import { AccountChoice } from './account-choice';
import { FinanceTransaction } from './transaction';
import { draftOf, transactionForm, transactionOf } from './transaction-draft';
import { FinanceTransactionService } from './transaction.service';

/** By their ISO 8601 durations. */
const REPEAT_OPTIONS = {
  '': 'Não',
  P1W: 'Semanal',
  P15D: 'Quinzenal',
  P1M: 'Mensal',
  P2M: 'Bimestral',
  P3M: 'Trimestral',
  P6M: 'Semestral',
  P1Y: 'Anual',
};

/** Records an income or an expense, or a series of them, or corrects one. */
@Component({
  selector: 'page-new-finance-transaction',
  templateUrl: './create-transaction.page.html',
  imports: [formPage],
})
export class CreateFinanceTransactionPage {
  readonly financeTransaction = input<FinanceTransaction>();
  /** Whether it was saved. */
  readonly page = thisPage<boolean>();

  private readonly here = inject(Here);
  private readonly transactions = inject(FinanceTransactionService);
  private readonly pages = inject(PageNavigator);
  private readonly actions = inject(Actions);

  protected readonly draft = transactionForm(linkedSignal(() => draftOf(this.financeTransaction())));
  protected readonly direction = computed(() => this.draft.direction().value());
  protected readonly showAllFields = signal(false);

  protected readonly storedFiles = new Loaded({
    load: () => this.transactions.getTransactionFiles(this.here.condoId, this.financeTransaction()!._id),
    failed: async error => {
      await this.page.close();
      const message = 'Não foi possível obter os dados para editar esta transação, tente novamente.';
      await this.actions.explain(error, { title: 'Ops...', message });
    },
  });
  protected readonly files = linkedSignal(() => this.storedFiles.value() ?? []);

  private readonly choice = new AccountChoice({ retries: 3 });
  protected readonly accounts = this.choice.accounts;
  /** A transaction may stay in an account that has been deleted since. */
  protected readonly accountOptions = computed(() => {
    const own = this.financeTransaction()?.checkingAccount;
    const listed = this.accounts.value() ?? [];
    const offered = !own || listed.some(account => sameId(account, own)) ? listed : [...listed, own];
    return offered.map(({ _id, name }) => ({ value: _id, text: name }));
  });

  protected readonly directions = [
    { value: 'IN', text: 'Recebimento', color: 'success' },
    { value: 'OUT', text: 'Despesa', color: 'danger' },
  ] as const;
  protected readonly states = [
    { value: true, text: 'Paga', color: 'success' },
    { value: false, text: 'Não paga', color: 'danger' },
  ] as const;
  protected readonly paymentTypes = optionsOf(FinanceTransaction.PAYMENT_TYPES_LABEL);
  protected readonly repeatOptions = optionsOf(REPEAT_OPTIONS);
  protected readonly minDate = addToDay(dayOf(), -10, 'year');
  protected readonly maxDate = addToDay(dayOf(), 10, 'year');
  protected readonly icons = { chevronDown, chevronUp };

  constructor() {
    afterNextRender(() => this.getAccounts());
    // Each direction has categories of its own.
    let before: string | undefined;
    effect(() => {
      const direction = this.direction();
      if (before) untracked(() => this.draft.category().value.set(''));
      before = direction;
    });
  }

  protected readonly pickCategory = () =>
    this.pages.openModal('CustomParamsPickerPage', {
      type: `FINANCE_TRANSACTION_CATEGORY_${this.direction()}`,
      title: 'Selecione uma categoria',
    });

  protected readonly pickContact = () => this.pages.openModal('CondoContactsPickerPage');

  protected async getAccounts() {
    await this.accounts.load();
    const accounts = this.accounts.value();
    if (accounts?.length === 1)
      this.draft.checkingAccount().value.update(chosen => chosen || accounts[0]._id);
    if (accounts?.length !== 0) return;
    await this.page.close();
    await this.choice.tellNone(', para depois criar transações');
  }

  protected async save() {
    const saved = await this.actions.run({
      loading: true,
      send: () => this.send(),
      failure: { title: 'Ops...', message: 'Não foi possível criar esta transação' },
    });
    if (saved) await this.page.close(true);
  }

  private send() {
    const condo = this.here.condoId;
    const stored = this.financeTransaction();
    const draft = this.draft().value();
    const body = transactionOf(draft, this.files()).createBackObject(stored);
    if (stored) return this.transactions.updateFinanceTransaction(condo, stored._id, body);
    const { repeat, numberOfQuotas } = draft;
    return repeat
      ? this.transactions.createRecurrentFinanceTransaction(condo, body, repeat, `${numberOfQuotas}`)
      : this.transactions.createFinanceTransaction(condo, body);
  }
}
