/*
 * Feeds a paged contact list from a fetch function supplied by its creator, in pages of 20
 * filtered by the search text.
 */
import { computed, signal, WritableSignal } from '@angular/core';
import { PagedList } from '../../components/lists/paged-list';
import { CondoContact } from '../../models/contact';
import { CONTACT_DETAILS, contactSearch } from '../../services/contact-queries';
import type { Query } from '../../services/http/query';
import type { Listed } from '../../services/http/replies';

/** A list of contacts with all their details, sorted by name, that can be searched by a text. */
export class ContactList extends PagedList<CondoContact, string> {
  readonly text: WritableSignal<string>;
  readonly emptyMessage = computed(() =>
    this.text()
      ? `Nenhum visitante encontrado para a busca por ${this.text()}`
      : 'Não há registro de visitantes.',
  );

  constructor(fetch: (query: Query) => Promise<Listed<CondoContact>>) {
    // Held in a local because `this` can't be used before `super()`; the filter and the public
    // `text` are thus one signal.
    const text = signal('');
    super({
      size: 20,
      filter: text,
      // `page` is spread last, so its members win over equal ones from the search.
      load: (page, typed) => fetch({ $populate: CONTACT_DETAILS, ...contactSearch(typed), ...page }),
    });
    this.text = text;
  }
}
