import { DestroyRef, inject, signal } from '@angular/core';
import { CondoContact } from '../../models/contact';
import { without } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoContactService } from '../../services/condo-contact.service';
import { CONTACT_PICTURES, PERSONAL_DATA } from '../../services/contact-queries';

type DocType = 'CPF' | 'RG';

interface Settings {
  /** The visitor in the form, who is no duplicate. */
  readonly own: () => CondoContact;
  /** Others hold the document: the one that the person took, if any. */
  readonly answered: (type: DocType, taken: CondoContact | undefined) => void;
}

interface Wanted {
  readonly type: DocType;
  readonly number: string;
  /** From the start of its lookup on. */
  isFree?: Promise<boolean>;
  isAnswered?: boolean;
}

const PAUSE = 500;
const SEARCHING = 'Buscando visitantes com esse documento...';

/** Keeps residents from registering a visitor twice: looks a typed document up, and offers whoever holds it. */
export class DocumentLookup {
  private readonly here = inject(Here);
  private readonly service = inject(CondoContactService);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  /** The document that was typed last, until it is clear whose it is. */
  private wanted?: Wanted;
  private pause?: ReturnType<typeof setTimeout>;
  private cover?: ReturnType<Dialogs['showLoading']>;

  /** What is being looked up. The screen stays free meanwhile: a cover would swallow the keys that follow. */
  readonly searching = signal<DocType | undefined>(undefined);
  readonly words = SEARCHING;

  constructor(private readonly settings: Settings) {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /** After each key. A number that is not valid yet is empty here. */
  watch(type: DocType, number: string) {
    if (number || type === this.wanted?.type) this.stop();
    if (!number || !this.here.user().isUser()) return;
    this.wanted = { type, number };
    this.pause = setTimeout(() => void this.settle(), PAUSE);
  }

  /** Whether the form may be saved. What still waits for its pause is looked up now. */
  async isFree(): Promise<boolean> {
    this.cover = this.wanted && !this.wanted.isAnswered ? this.dialogs.showLoading(SEARCHING) : undefined;
    const isFree = await this.settle();
    await this.uncover();
    return isFree;
  }

  private async settle() {
    const { wanted } = this;
    if (!wanted) return true;
    clearTimeout(this.pause);
    const isFree = await (wanted.isFree ??= this.lookUp(wanted));
    if (wanted === this.wanted) this.stop();
    return isFree;
  }

  private async lookUp(wanted: Wanted) {
    const query = { $select: PERSONAL_DATA, $populate: CONTACT_PICTURES, $sort: 'firstName lastName' };
    this.searching.set(wanted.type);
    const found = await this.actions.run({
      alongside: true,
      timeoutMs: 30_000,
      send: () => this.service.searchByDocument(this.here.condoId, wanted.type, wanted.number, query),
      failure: () => undefined,
    });
    if (wanted !== this.wanted) return false;
    wanted.isAnswered = true;
    this.searching.set(undefined);
    await this.uncover();

    if (!found) this.tell('Ocorreu um erro ao tentar buscar visitantes com esse documento.');
    else if (!found.result.items.length) this.tell('Não há nenhum visitante cadastrado com esse documento.');
    const contacts = without(found?.result.items ?? [], this.settings.own());
    if (!contacts.length) return true;
    const params = { contacts, docType: wanted.type, docNumber: wanted.number };
    this.settings.answered(wanted.type, await this.pages.openModal('SelectDuplicatedContactPage', params));
    return false;
  }

  private async uncover() {
    const uncover = await this.cover;
    await uncover?.();
  }

  private stop() {
    clearTimeout(this.pause);
    this.wanted = undefined;
    this.searching.set(undefined);
  }

  private tell(message: string) {
    void this.dialogs.toast(message, { duration: 3000 });
  }
}
