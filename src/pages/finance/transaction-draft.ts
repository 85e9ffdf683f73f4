/*
 * Carries a transaction through its form and back. draftOf turns a stored or new transaction into
 * plain field values, transactionForm adds the validation to a signal of them, and transactionOf
 * builds the transaction to save. Dates are days within the form and are converted on the way in
 * and out.
 */
import type { WritableSignal } from '@angular/core';
import { form, hidden } from '@angular/forms/signals';
import { must, mustBeFilled } from '../../components/forms/must';
import type { File } from '../../models/file';
import { idOf } from '../../models/read';
import { dateToSave, dayOf } from '../../util/days';
import { FinanceTransaction } from './transaction';

/** The form's initial values: those of the stored transaction, or an expense that was paid today. */
export function draftOf(stored?: FinanceTransaction) {
  const transaction = stored ?? new FinanceTransaction({ direction: 'OUT', paid: true, date: dayOf() });
  // The value is read from the stored transaction only, so a new one starts with null and the user
  // has to enter an amount.
  return {
    direction: transaction.direction,
    paid: transaction.paid,
    value: stored?.value ?? null,
    category: transaction.category,
    condoContact: transaction.condoContact,
    checkingAccount: idOf(transaction.checkingAccount),
    date: dayOf(transaction.date),
    competenceDate: dayOf(transaction.competenceDate),
    description: transaction.description,
    documentNumber: transaction.documentNumber,
    paymentType: transaction.paymentType,
    obs: transaction.obs,
    repeat: '',
    numberOfQuotas: null as number | null,
  };
}

type TransactionDraft = ReturnType<typeof draftOf>;

export function transactionForm(draft: WritableSignal<TransactionDraft>) {
  return form(draft, path => {
    // Rejects only null, so an amount of 0 is accepted.
    must(path.value, value => value !== null, '* Valor é obrigatório');
    mustBeFilled(path.category, '* Categoria é obrigatória');
    mustBeFilled(path.checkingAccount, '* Conta é obrigatória');
    mustBeFilled(path.date, '* Data de pagamento é obrigatória');
    mustBeFilled(path.description, '* Descrição é obrigatória');
    // A hidden field is not validated.
    hidden(path.numberOfQuotas, { when: ({ valueOf }) => !valueOf(path.repeat) });
    // Applies only once a repetition is chosen, as the field is hidden before. With one chosen,
    // null and 0 fail and 1 passes.
    must(
      path.numberOfQuotas,
      quotas => quotas !== null && quotas >= 1,
      '* Número de parcelas é obrigatório e deve ser igual ou maior que um',
    );
  });
}

export function transactionOf(draft: TransactionDraft, files: readonly File[], stored?: FinanceTransaction) {
  // The draft is spread first, so that the converted dates replace its plain days. The stored
  // dates go into the conversion too. The draft has no _id and none is added here, so a caller
  // that updates a stored transaction must take the _id from there.
  return new FinanceTransaction({
    ...draft,
    date: dateToSave(draft.date, stored?.date),
    competenceDate: dateToSave(draft.competenceDate, stored?.competenceDate),
    // No field shows it.
    subCategory: stored?.subCategory,
    files,
  });
}
