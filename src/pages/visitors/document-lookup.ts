import { DestroyRef, inject, signal } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
import { CondoContact } from '../../models/contact';
import { without } from '../../models/read';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { CondoContactService } from '../../services/condo-contact.service';
import { CONTACT_PICTURES, PERSONAL_DATA } from '../../services/contact-queries';

type DocumentType = 'CPF' | 'RG';

interface Settings {
  /** The visitor in the form, who may have the document already. */
  readonly visitor: () => CondoContact;
  /** Called when other visitors have the document, with the one that the user chose, if any. */
  readonly ownerChosen: (type: DocumentType, owner: CondoContact | undefined) => void;
}

/** Milliseconds without a key before a number is looked up. */
const TYPING_PAUSE = 500;

/**
 * Keeps residents from registering a visitor twice: looks up each CPF and RG that they type, and offers them the visitors
 * who have that document already. Create it as a field of the form's page.
 */
export class DocumentLookup {
  private readonly here = inject(Here);
  private readonly service = inject(CondoContactService);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);

  /** Shown by a spinner in its field. A loading overlay would keep the user from typing on. */
  readonly searching = signal<DocumentType | undefined>(undefined);
  readonly searchingMessage = 'Buscando visitantes com esse documento...';

  /** The valid numbers that were typed and for which the service has not answered yet. */
  private readonly unchecked = new Map<DocumentType, string>();
  private readonly searches = new LatestLoad({ timeoutMs: 30_000 });
  private typingPause?: ReturnType<typeof setTimeout>;
  private runningCheck?: Promise<boolean>;
  private loadingOverlay?: ReturnType<Dialogs['showLoading']>;

  constructor(private readonly settings: Settings) {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.typingPause));
  }

  /** To be called after each key. A number that is not valid yet is passed as an empty text. */
  numberTyped(type: DocumentType, number: string) {
    const isUnchanged = number === (this.unchecked.get(type) ?? '');
    if (isUnchanged || !this.here.user().isUser()) return;
    if (number) this.unchecked.set(type, number);
    else this.unchecked.delete(type);
    this.searches.stop();
    clearTimeout(this.typingPause);
    this.typingPause = setTimeout(() => void this.check(), TYPING_PAUSE);
  }

  /**
   * Whether the form may be saved as it is. Looks up at once what still waits for a pause in the typing. False when other
   * visitors have one of the documents.
   */
  async mayBeSaved(): Promise<boolean> {
    clearTimeout(this.typingPause);
    // Without a search the running check waits for the user's choice, which the overlay would cover.
    const isChoiceOpen = this.runningCheck && !this.searching();
    if (this.unchecked.size && !isChoiceOpen) {
      this.loadingOverlay = this.dialogs.showLoading(this.searchingMessage);
    }
    const mayBeSaved = await this.check();
    await this.hideLoading();
    return mayBeSaved;
  }

  /** One check runs at a time, so that the user is never asked about both documents at once. */
  private check(): Promise<boolean> {
    this.runningCheck ??= this.checkAll().finally(() => (this.runningCheck = undefined));
    return this.runningCheck;
  }

  private async checkAll(): Promise<boolean> {
    let areFree = true;
    // A number that is typed while the user chooses is added to the end, and so still comes up here.
    for (const [type, number] of this.unchecked) {
      const found = await this.search(type, number);
      // The user has typed on: another check follows after the pause.
      if (!found) return false;
      this.unchecked.delete(type);
      const owners = without(found, this.settings.visitor());
      if (!owners.length) continue;
      areFree = false;
      const owner = await this.chooseOwner(type, number, owners);
      this.settings.ownerChosen(type, owner);
      if (owner) break;
    }
    return areFree;
  }

  /** The visitors who have the document; nothing when the user typed on before the service answered. */
  private async search(type: DocumentType, number: string) {
    const query = { $select: PERSONAL_DATA, $populate: CONTACT_PICTURES, $sort: 'firstName lastName' };
    this.searching.set(type);
    try {
      const reply = await this.searches.run(() =>
        this.service.searchByDocument(this.here.condoId, type, number, query),
      );
      if (reply && !reply.value.items.length) {
        this.showToast('Não há nenhum visitante cadastrado com esse documento.');
      }
      return reply?.value.items;
    } catch {
      // The user may go on and save.
      this.showToast('Ocorreu um erro ao tentar buscar visitantes com esse documento.');
      return [];
    } finally {
      this.searching.set(undefined);
    }
  }

  private async chooseOwner(docType: DocumentType, docNumber: string, contacts: readonly CondoContact[]) {
    await this.hideLoading();
    return this.pages.openModal('SelectDuplicatedContactPage', { contacts, docType, docNumber });
  }

  private async hideLoading() {
    const hide = await this.loadingOverlay;
    await hide?.();
  }

  private showToast(message: string) {
    void this.dialogs.toast(message, { duration: 3000 });
  }
}
