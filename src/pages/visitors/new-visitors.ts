import { inject } from '@angular/core';
import { CondoContact } from '../../models/contact';
import { liberationSettings } from '../../models/liberation-settings';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { GeneralSettings } from '../../navigation/general-settings';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { pickFromAddressBook } from '../../platform/address-book';
import { pictureAt } from '../../services/queries';
import { Contacts } from './contacts';
import { BOOK_FAILURES, visitorOf } from './phone-contact';

/** The two ways to a visitor who is not in the list. Each gives nothing when it fails or is left. */
export class NewVisitors {
  private readonly here = inject(Here);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly contacts = new Contacts();
  private readonly settings = new GeneralSettings();

  /** What the form asks of a resident may have changed since the log-in. */
  async create(): Promise<CondoContact | undefined> {
    const failure =
      'Não foi possível carregar os dados necessários para criar um novo contato. Tente novamente.';
    const isReady =
      this.here.user().keepsGate() ||
      (await this.actions.run({
        loading: 'Carregando...',
        timeoutMs: 5000,
        onlyReads: true,
        send: () => this.settings.refresh(),
        failure: { toast: failure, duration: 3000 },
      }));
    return isReady ? this.pages.openModal('UserContactCreatorPage') : undefined;
  }

  /** Somebody from the address book: the visitor who has one of their phones, else a new one. */
  async pickFromAgenda(selected: readonly CondoContact[]): Promise<CondoContact | undefined> {
    const entry = await pickFromAddressBook();
    if (!entry) return undefined;
    if (typeof entry === 'string')
      return void this.dialogs.alert({ title: 'Ops...', message: BOOK_FAILURES[entry], button: 'OK' });
    const person = visitorOf(entry);
    if (selected.some(({ fullName }) => fullName === person.fullName)) {
      return void this.dialogs.alert({ message: 'Este contato já foi importado.', button: 'OK' });
    }

    const found = await this.withPhoneOf(person);
    if (!found) return undefined;
    const known = found.result.at(0);
    const needsDocument = liberationSettings(this.here.condo()).residentMustRegisterVisitorDocument;
    if (known && (!needsDocument || known.ids.some(({ number }) => number))) return known;
    return this.pages.openModal('UserContactCreatorPage', { userContact: known ?? person });
  }

  private async withPhoneOf({ phones }: CondoContact) {
    // An empty list is no condition at all: it would find everybody.
    if (!phones.length) return { result: [] };
    const query = { phones: { $in: phones }, deleted: false, $populate: [pictureAt()] };
    return this.actions.run({
      loading: 'Adicionando...',
      ignoreServiceMessage: true,
      timeoutMs: 30_000,
      send: async () => (await this.contacts.search(query)).items,
      failure: {
        message: 'Não foi possível importar este contato. Verifique sua conexão e tente novamente.',
        button: 'OK',
      },
    });
  }
}
