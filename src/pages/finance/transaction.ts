/*
 * Turns an untyped reply into a typed, read-only income or expense, and turns it back into a
 * request body. The constructor passes each member through a reader, so the rest of the class
 * works with typed values, with null for a missing account, contact or author. The getters derive
 * the Portuguese texts to display, and `createBackObject` reduces linked objects to their
 * identifiers.
 */
import { filledMembers } from '../../models/changes';
import { CondoContact } from '../../models/contact';
import { File } from '../../models/file';
import {
  type Body,
  flag,
  idOf,
  labelOf,
  nested,
  nestedList,
  number,
  pick,
  reply,
  text,
  word,
} from '../../models/read';
import { User } from '../../models/user';
import { joinWithDash } from '../../util/words';
import { CheckingAccount } from './checking-account';

/**
 * Derived from the label table, so a new direction needs a label there before it can be used.
 */
export type Direction = keyof typeof FinanceTransaction.DIRECTIONS_LABEL;

/** One income or expense. Its account, contact or author may have been deleted since. */
export class FinanceTransaction {
  static readonly DIRECTIONS_LABEL = { IN: 'Recebimento', OUT: 'Despesa' };
  static readonly PAYMENT_TYPES_LABEL = {
    CASH: 'Dinheiro',
    CHECK: 'Cheque',
    BANK_SLIP: 'Boleto',
    CREDIT_CARD: 'Cartão de crédito',
    TRANSFER: 'Transferência',
    DEBIT_CARD: 'Cartão de débito',
    AUTO_TRANSFER: 'Débito automático',
    OTHER: 'Outros',
  };

  readonly _id: string;
  readonly direction: Direction;
  readonly checkingAccount: CheckingAccount | null;
  readonly date: string;
  readonly competenceDate: string;
  readonly condoContact: CondoContact | null;
  /** In reais, and never negative: `direction` tells an income from an expense. */
  readonly value: number;
  readonly category: string;
  readonly subCategory: string;
  readonly paid: boolean;
  readonly description: string;
  readonly documentNumber: string;
  readonly paymentType: keyof typeof FinanceTransaction.PAYMENT_TYPES_LABEL | '';
  readonly obs: string;
  /** In a list of transactions, only the files' identifiers are known. */
  readonly files: File[];
  readonly createdBy: User | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.direction = word(sent.direction, 'OUT');
    this.checkingAccount = nested(CheckingAccount, sent.checkingAccount);
    this.date = text(sent.date);
    this.competenceDate = text(sent.competenceDate);
    this.condoContact = nested(CondoContact, sent.condoContact);
    this.value = number(sent.value, 0);
    this.category = text(sent.category);
    this.subCategory = text(sent.subCategory);
    this.paid = flag(sent.paid);
    this.description = text(sent.description);
    this.documentNumber = text(sent.documentNumber);
    this.paymentType = word(sent.paymentType);
    this.obs = text(sent.obs);
    this.files = nestedList(File, sent.files);
    this.createdBy = nested(User, sent.createdBy);
  }

  get directionLabel(): string {
    // Goes through `isInTransaction` instead of indexing with `direction`, so whatever is not 'IN'
    // is labelled 'Despesa' and the label is never undefined.
    return FinanceTransaction.DIRECTIONS_LABEL[this.isInTransaction() ? 'IN' : 'OUT'];
  }

  get paymetTypeLabel(): string {
    return labelOf(FinanceTransaction.PAYMENT_TYPES_LABEL, this.paymentType);
  }

  get contactName(): string {
    // With no contact the optional chain stops before `trim`, and the result is an empty string.
    return this.condoContact?.fullName.trim() ?? '';
  }

  get title(): string {
    return joinWithDash(this.contactName, this.category);
  }

  isInTransaction(): boolean {
    return this.direction === 'IN';
  }

  /** Leaves out what is empty, except for an edit, which may have to clear what is stored. */
  createBackObject({ isEdit = false } = {}): Body {
    // A new transaction with an empty `obs` is sent without `obs`, while an edit sends it as an
    // empty string. An empty `competenceDate` or a missing contact becomes null, so in an edit
    // those two are cleared with null and the texts with an empty string.
    const optionalMembers = {
      obs: this.obs,
      subCategory: this.subCategory,
      documentNumber: this.documentNumber,
      paymentType: this.paymentType,
      competenceDate: this.competenceDate || null,
      condoContact: idOf(this.condoContact) || null,
      files: this.files.map(idOf),
    };
    // These members are sent for new and edited transactions alike, even when empty. `_id` is not
    // among them, because the update call takes it as a separate argument, and neither is
    // `createdBy`.
    return {
      description: this.description,
      checkingAccount: idOf(this.checkingAccount) || null,
      ...pick(this, ['direction', 'paid', 'date', 'value', 'category']),
      ...(isEdit ? optionalMembers : filledMembers(optionalMembers)),
    };
  }
}
