import { labelOf, number, reply, text, word } from '../../models/read';

/** A place where the condominium keeps money. Its balance is the service's business. */
export class CheckingAccount {
  static readonly TYPES_LABEL = {
    CHECKING: 'Conta Corrente',
    SAVING: 'Poupança',
    WALLET: 'Carteira',
    CHECKOUT: 'Caixa',
    INVESTMENT: 'Investimento',
    CREDIT_CARD: 'Cartão de crédito',
    OTHER: 'Outros',
  };

  readonly _id: string;
  readonly name: string;
  readonly initialBalance: number;
  readonly type: keyof typeof CheckingAccount.TYPES_LABEL;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.initialBalance = number(sent.initialBalance, 0);
    this.type = word(sent.type, 'OTHER');
  }

  get typeLabel(): string {
    return labelOf(CheckingAccount.TYPES_LABEL, this.type);
  }

  createBackObject() {
    return { name: this.name, initialBalance: this.initialBalance, type: this.type };
  }
}

/** No account in particular stands for all of them. */
export function accountNames(accounts: readonly CheckingAccount[]): string {
  return accounts.map(({ name }) => name).join(', ') || 'Todas as contas';
}
