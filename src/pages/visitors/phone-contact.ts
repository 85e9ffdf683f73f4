/*
 * Turns what the phone's address book returns into something the app can use: an entry becomes an
 * unsaved visitor, and a failure code becomes a text for the user.
 */
import { cleanEmails, CondoContact } from '../../models/contact';
import type { BookEntry, BookFailure } from '../../platform/address-book';
import { onlyDigits } from '../../util/digits';

/**
 * The Record type makes the compiler demand a text for each failure code.
 */
export const BOOK_FAILURES: Record<BookFailure, string> = {
  READ: 'Houve um erro ao ler seus contatos, tente novamente',
  ARGUMENTS: 'Argumentos inválidos para esta operação.',
  TIMEOUT: 'Excedeu o tempo limite para esta operação',
  PENDING: 'Não foi possível abrir sua lista de contatos',
  STORAGE:
    'Não foi possível ler o armazenamento de seu dispositivo. Verifique se o funcinamento do armazenamento está funcionando.',
  UNSUPPORTED: 'Seu dispositivo não oferece suporte a esta ação',
  DENIED: 'Você não deu acesso a sua agenda para o Lotmira. Verifique as configurações em seu dispositivo.',
  UNKNOWN: 'Não foi possível abrir sua lista de contatos.',
};

/** A new visitor. Only the last eleven digits of each phone are kept, without the codes of the country and the carrier. */
export function visitorOf({ givenName, familyName, emails, phones }: BookEntry): CondoContact {
  // "+55 (19) 98888-7777" has thirteen digits and is kept as "19988887777". Shorter numbers stay
  // whole, and a phone without digits is dropped.
  return new CondoContact({
    firstName: givenName,
    lastName: familyName,
    emails: cleanEmails(emails),
    phones: phones.map(phone => onlyDigits(phone).slice(-11)).filter(Boolean),
    type: 'VISITOR',
  });
}
