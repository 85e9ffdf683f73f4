/*
 * Edits one transaction or creates one, alone or as a series. `draftOf` fills the form from the
 * input, and `transactionOf` turns the form and the chosen files back into a transaction, whose
 * `createBackObject` gives the body to send. Accounts load after the first render and may close
 * the page if there are none. Stored attachments load separately, and an edit compares its body
 * with them so that files added by others in the meantime are taken into account.
 */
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
import { Changes } from '../../models/changes';
import { idOf, sameId, withChanges } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { thisPage } from '../../navigation/this-page';
import type { Step } from '../../services/http/timeout';
import { addToDay, dayOf } from '../../util/days';
import { AccountChoice } from './account-choice';
import { type Direction, FinanceTransaction } from './transaction';
import { draftOf, transactionForm, transactionOf } from './transaction-draft';
import { FinanceTransactionService } from './transaction.service';

/** How often a transaction repeats, as an ISO 8601 duration. */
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

/** Creates an income or an expense, or a repeating series of them. With `financeTransaction` it edits that one. */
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
  private readonly changes = new Changes();

  protected readonly draft = transactionForm(linkedSignal(() => draftOf(this.financeTransaction())));
  /**
   * Gives a plain text, so edits of other fields do not count as a change here and do not rerun
   * the effect in the constructor.
   */
  protected readonly direction = computed(() => this.draft.direction().value());
  protected readonly showAllFields = signal(false);

  /** The attachments of the transaction that is edited: lists bring only their identifiers. */
  protected readonly storedFiles = new Loaded({
    // Must be loaded for an edit only: without a transaction, reading `_id` would throw.
    load: () => this.transactions.getTransactionFiles(this.here.condoId, this.financeTransaction()!._id),
    failed: async error => {
      await this.page.close();
      const message = 'Não foi possível obter os dados para editar esta transação, tente novamente.';
      await this.actions.explain(error, { title: 'Ops...', message });
    },
  });
  /**
   * Starts as the stored attachments, or empty until they have arrived. The user's additions and
   * removals change this copy and leave `storedFiles` as the basis of comparison.
   */
  protected readonly files = linkedSignal(() => this.storedFiles.value() ?? []);

  private readonly accountChoice = new AccountChoice({ retries: 3 });
  protected readonly accounts = this.accountChoice.accounts;
  protected readonly accountOptions = computed(() => {
    // A copy, because the push below would otherwise change the loaded list itself.
    const accounts = [...(this.accounts.value() ?? [])];
    // The transaction's own account may have been deleted since. The transaction can stay in it.
    const storedAccount = this.financeTransaction()?.checkingAccount;
    // Without this option, the select could not show the account that the draft already holds. An
    // account that is still in the list is not added twice.
    if (storedAccount && !accounts.some(account => sameId(account, storedAccount)))
      accounts.push(storedAccount);
    return accounts.map(({ _id, name }) => ({ value: _id, text: name }));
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
    // By the first render the inputs are bound, so the draft already has the account of an edited
    // transaction.
    afterNextRender(() => this.getAccounts());
    // Incomes and expenses have different categories, so a change of direction clears the category.
    let previous: Direction | undefined;
    // The first run just remembers the direction, which keeps the category of an edited
    // transaction. Opened as `OUT`, it keeps its category; a switch to `IN` then finds `previous`
    // set and clears it. `untracked` keeps the category field from becoming a dependency: the
    // effect is to run for the direction alone.
    effect(() => {
      const direction = this.direction();
      if (previous) untracked(() => this.draft.category().value.set(''));
      previous = direction;
    });
  }

  /**
   * The direction is read when the picker opens: with `IN`, the type is
   * `FINANCE_TRANSACTION_CATEGORY_IN`.
   */
  protected readonly pickCategory = () =>
    this.pages.openModal('CustomParamsPickerPage', {
      type: `FINANCE_TRANSACTION_CATEGORY_${this.direction()}`,
      title: 'Selecione uma categoria',
    });

  protected readonly pickContact = () => this.pages.openModal('CondoContactsPickerPage');

  protected async getAccounts() {
    await this.accounts.load();
    const accounts = this.accounts.value();
    // After a failure, the form offers to try again.
    if (!accounts) return;
    // A transaction needs an account, so the page closes before the alert explains why.
    if (accounts.length === 0) {
      await this.page.close();
      await this.accountChoice.alertNoAccounts(', para depois criar transações');
    } else if (accounts.length === 1) {
      // A single account is chosen for the user. An account already in the draft is kept, be it
      // from the edited transaction or picked while the list was loading.
      this.draft.checkingAccount().value.update(selected => selected || accounts[0]._id);
    }
  }

  protected async save() {
    const saved = await this.actions.run({
      loading: true,
      // `step` goes to `update` alone, which may make several requests in a row; `create` makes
      // one.
      send: step => {
        const edited = this.financeTransaction();
        return edited ? this.update(step, edited) : this.create();
      },
      failure: { title: 'Ops...', message: 'Não foi possível criar esta transação' },
    });
    if (saved) await this.page.close(true);
  }

  /**
   * Sends what differs from the transaction as it was opened. If the files are among the changes,
   * it takes a second look at the stored ones before sending.
   */
  private update(step: Step, edited: FinanceTransaction) {
    const { condoId } = this.here;
    // The list's copy may lack files that somebody has attached since.
    const opened = withChanges(edited, { files: this.storedFiles.value() ?? edited.files });
    // `isEdit` keeps emptied fields in the body. Without it they would be left out, and clearing a
    // note, for example, would not show up as a change.
    const body = transactionOf(this.draft().value(), this.files(), edited).createBackObject({ isEdit: true });
    return this.changes.save(body, opened, async changes => {
      // With the files untouched, one request is enough and the stored attachments are not
      // mentioned in it.
      if (!('files' in changes))
        return this.transactions.updateFinanceTransaction(condoId, edited._id, changes);
      // Read at the time of saving, not taken from `storedFiles`, which may be old by now. The
      // identifiers alone are needed, as in the body.
      const files = (await this.transactions.getTransactionFiles(condoId, edited._id)).map(idOf);
      const merged = this.changes.withAdded(changes, { files });
      // This request follows another one within the same save, so it runs as a step of its own.
      return step(() => this.transactions.updateFinanceTransaction(condoId, edited._id, merged));
    });
  }

  /**
   * Empty fields are left out of the body here, since nothing is stored that they could clear.
   */
  private create() {
    const { condoId } = this.here;
    const draft = this.draft().value();
    const body = transactionOf(draft, this.files()).createBackObject();
    // "Não" has the empty text as its value, so it counts as no repetition. `P1M` with 12 quotas
    // goes on to the recurrent request with `P1M` and '12'.
    if (!draft.repeat) return this.transactions.createFinanceTransaction(condoId, body);
    const numberOfTimes = String(draft.numberOfQuotas);
    return this.transactions.createRecurrentFinanceTransaction(condoId, body, draft.repeat, numberOfTimes);
  }
}
