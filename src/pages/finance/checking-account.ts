import { labelOf, number, reply, text, word } from '../../models/read';

/** An account in which the condominium keeps money. The service works out its balance. */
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

/** The names of the selected accounts. With none selected, all accounts are meant. */
export function accountNames(accounts: readonly CheckingAccount[]): string {
  return accounts.map(({ name }) => name).join(', ') || 'Todas as contas';
}
