import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { bookOutline, peopleOutline, personAddOutline } from 'ionicons/icons';
import { ListFrame } from '../../components/frames/list-frame';
import { PagedList, type PageQuery } from '../../components/lists/paged-list';
import { SearchField } from '../../components/lists/search-field';
import { listPage } from '../../components/page-imports';
import { CondoContact } from '../../models/contact';
import { liberationSettings } from '../../models/liberation-settings';
import { sameId, without, withoutRepeats } from '../../models/read';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { contactSearch, PERSONAL_DATA } from '../../services/contact-queries';
import { OccurrenceService } from '../../services/occurrence.service';
import { pictureAt } from '../../services/queries';
import { ContactDetails } from './contact-details';
import { Contacts } from './contacts';
import { NewVisitors } from './new-visitors';

const MAX_RECENT_VISITORS = 30;

/**
 * Lets the user choose visitors, and closes with them in the order in which they were chosen. Until something is searched
 * it lists the visitors of the user's latest liberations.
 */
@Component({
  selector: 'contacts-picker-page',
  templateUrl: './visitors-picker.page.html',
  imports: [listPage, ContactDetails],
})
export class ContactsPickerPage {
  /** Visitors that the opener has already. Those among the results of a search are selected. */
  readonly contactsToHide = input<readonly CondoContact[]>([]);
  /** Without the buttons that create or import a visitor. */
  readonly hideFooter = input(false);

  readonly page = thisPage<CondoContact[]>();
  private readonly here = inject(Here);
  private readonly occurrences = inject(OccurrenceService);
  private readonly dialogs = inject(Dialogs);
  private readonly contacts = new Contacts();
  private readonly newVisitors = new NewVisitors();
  private readonly frame = viewChild.required(ListFrame);
  private readonly searchField = viewChild.required(SearchField);

  protected readonly icons = { bookOutline, peopleOutline, personAddOutline };
  protected readonly needsDocument = computed(
    () => liberationSettings(this.here.condo()).residentMustRegisterVisitorDocument,
  );
  /** Null until the first search. A search for an empty text finds all visitors. */
  protected readonly searchText = signal<string | null>(null);
  protected readonly list = new PagedList<CondoContact, string | null>({
    size: 20,
    filter: this.searchText,
    load: (page, text) => (text === null ? this.getLastAuthorizedVisitors() : this.getContacts(page, text)),
  });
  private readonly selectedContacts = signal<readonly CondoContact[]>([]);
  private readonly hasAdded = signal(false);
  protected readonly showsRecent = computed(
    () => this.searchText() === null && !this.hasAdded() && !!this.list.items().length,
  );

  protected search(text: string) {
    this.searchText.set(text);
    void this.list.load();
  }

  protected isSelected(contact: CondoContact) {
    return this.selectedContacts().some(selected => sameId(selected, contact));
  }

  protected selectContact(contact: CondoContact) {
    const others = without(this.selectedContacts(), contact);
    this.selectedContacts.set(this.isSelected(contact) ? others : [...others, contact]);
  }

  protected dismissWithData() {
    const selected = this.selectedContacts();
    if (!selected.length) return this.dialogs.toast('Selecione ao menos uma pessoa', { duration: 2500 });
    if (this.needsDocument() && selected.some(({ ids }) => !ids.length)) {
      return this.dialogs.toast('Você selecionou um visitante sem documento cadastrado', { duration: 2500 });
    }
    return this.page.close([...selected]);
  }

  protected async createContact() {
    const message =
      'Antes de criar um novo visitante, tenha certeza de que o mesmo já não está cadastrado no sistema. ' +
      'Utilize o campo de busca para tentar encontrá-lo.';
    const answer = await this.dialogs.decide({ title: 'Atenção', message }, [
      { text: 'Pesquisar', value: 'search' },
      { text: 'Cadastrar', value: 'create' },
    ]);
    if (answer === 'create') this.add(await this.newVisitors.create());
    if (answer !== 'search') return;
    void this.frame().scrollToTop();
    this.searchField().focus();
  }

  protected async pickFromAgenda() {
    this.add(await this.newVisitors.pickFromAgenda(this.selectedContacts()));
  }

  /** Puts the visitor on top of the list and selects it. It may have been listed and selected already. */
  private add(contact: CondoContact | undefined) {
    if (!contact) return;
    // Without an identifier, only a search brings the new visitor.
    if (!contact._id) return this.search(contact.fullName);
    this.list.remove(contact);
    this.list.add(contact);
    this.hasAdded.set(true);
    this.selectedContacts.update(all => [...without(all, contact), contact]);
    void this.frame().scrollToTop();
  }

  private async getContacts(page: PageQuery, text: string) {
    const found = await this.contacts.search({
      $populate: [pictureAt()],
      ...contactSearch(text),
      ...page,
    });
    const alreadyChosen = found.items.filter(contact =>
      this.contactsToHide().some(hidden => sameId(hidden, contact)),
    );
    this.selectedContacts.update(selected => withoutRepeats([...selected, ...alreadyChosen]));
    return found;
  }

  private async getLastAuthorizedVisitors() {
    const { items: liberations } = await this.occurrences.getOccurrences(this.here.condoId, {
      $select: 'condoContacts type',
      $populate: [
        {
          path: 'condoContacts',
          select: PERSONAL_DATA,
          populate: pictureAt(),
          match: { deleted: false },
        },
      ],
      $sort: '-createdAt',
      $limit: 20,
      type: 'GATE',
      subType: 'ACCESS',
      createdBy: this.here.user()._id,
    });
    const visitors = liberations.flatMap(liberation =>
      liberation.isGateType() ? liberation.condoContacts : [],
    );
    return { items: withoutRepeats(visitors).slice(0, MAX_RECENT_VISITORS), isWhole: true };
  }
}
