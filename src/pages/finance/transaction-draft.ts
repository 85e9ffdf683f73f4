import type { WritableSignal } from '@angular/core';
import { form, hidden } from '@angular/forms/signals';
import { must, mustHold } from '../../components/forms/must';
import type { File } from '../../models/file';
import { idOf } from '../../models/read';
import { dayOf, midnightOf } from '../../util/days';
import { FinanceTransaction } from './transaction';

/** What the form's fields begin with. Without a stored transaction: an expense that was paid today. */
export function draftOf(stored?: FinanceTransaction) {
  const from = stored ?? new FinanceTransaction({ paid: true, date: dayOf() });
  const { direction, paid, category, subCategory, condoContact } = from;
  const { description, documentNumber, paymentType, obs } = from;
  return {
    ...{ direction, paid, category, subCategory, condoContact },
    ...{ description, documentNumber, paymentType, obs },
    value: stored?.value ?? null,
    checkingAccount: idOf(from.checkingAccount),
    date: dayOf(from.date),
    competenceDate: dayOf(from.competenceDate),
    repeat: '',
    numberOfQuotas: null as number | null,
  };
}

type Draft = ReturnType<typeof draftOf>;

export function transactionForm(draft: WritableSignal<Draft>) {
  return form(draft, path => {
    must(path.value, value => value !== null, '* Valor é obrigatório');
    mustHold(path.category, '* Categoria é obrigatória');
    mustHold(path.checkingAccount, '* Conta é obrigatória');
    mustHold(path.date, '* Data de pagamento é obrigatória');
    mustHold(path.description, '* Descrição é obrigatória');
    hidden(path.numberOfQuotas, { when: ({ valueOf }) => !valueOf(path.repeat) });
    must(
      path.numberOfQuotas,
      quotas => (quotas ?? 0) >= 1,
      '* Número de parcelas é obrigatório e deve ser igual ou maior que um',
    );
  });
}

export function transactionOf(draft: Draft, files: readonly File[]) {
  return new FinanceTransaction({
    ...draft,
    date: midnightOf(draft.date),
    competenceDate: midnightOf(draft.competenceDate),
    files,
  });
}
