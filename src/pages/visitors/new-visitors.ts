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

/** Adds visitors who are not in the list. Each method resolves with nothing when it fails or the user cancels. */
export class NewVisitors {
  private readonly here = inject(Here);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly contacts = new Contacts();
  private readonly settings = new GeneralSettings();

  /** Opens the form for a new visitor. */
  async create(): Promise<CondoContact | undefined> {
    const isReady = this.here.user().keepsGate() || (await this.refreshSettings());
    return isReady ? this.pages.openModal('UserContactCreatorPage') : undefined;
  }

  /** Imports a visitor from the phone's address book, or takes the registered one who has the same phone. */
  async pickFromAgenda(selected: readonly CondoContact[]): Promise<CondoContact | undefined> {
    const entry = await pickFromAddressBook();
    if (!entry) return undefined;
    if (typeof entry === 'string') {
      void this.dialogs.alert({ title: 'Ops...', message: BOOK_FAILURES[entry], button: 'OK' });
      return undefined;
    }
    const visitor = visitorOf(entry);
    if (selected.some(({ fullName }) => fullName === visitor.fullName)) {
      void this.dialogs.alert({ message: 'Este contato já foi importado.', button: 'OK' });
      return undefined;
    }

    const found = await this.searchByPhone(visitor.phones);
    if (!found) return undefined;
    const registered = found.result.at(0);
    if (registered && !this.lacksDocument(registered)) return registered;
    return this.pages.openModal('UserContactCreatorPage', { userContact: registered ?? visitor });
  }

  /** Which fields the form asks a resident for may have changed since the log-in. */
  private refreshSettings() {
    return this.actions.run({
      loading: 'Carregando...',
      timeoutMs: 5000,
      onlyReads: true,
      send: () => this.settings.refresh(),
      failure: {
        toast: 'Não foi possível carregar os dados necessários para criar um novo contato. Tente novamente.',
        duration: 3000,
      },
    });
  }

  private async searchByPhone(phones: string[]) {
    // An empty list writes no condition into the query, which would then find everybody.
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

  /** Whether the condominium requires a document that the visitor doesn't have yet. */
  private lacksDocument({ ids }: CondoContact) {
    const isRequired = liberationSettings(this.here.condo()).residentMustRegisterVisitorDocument;
    return isRequired && !ids.some(({ number }) => number);
  }
}
