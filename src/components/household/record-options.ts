import { DestroyRef, inject } from '@angular/core';
import { createOutline, trashOutline } from 'ionicons/icons';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { ConfirmOptions, Dialogs, MenuAction } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import type { Step } from '../../services/http/timeout';
import { Writes } from '../../services/http/writes';
import { capitalizeFirstLetter } from '../../util/words';
import { removalConfirmation } from '../units/unit-changes';

/** Texts of a removal that replace the usual ones. */
interface RemovalTexts extends ConfirmOptions {
  /** Tells a failure in a toast with this message instead of an alert. */
  readonly toast?: string;
}

interface Options {
  /** One more option, above the others. */
  readonly first?: MenuAction;
  readonly edit?: () => unknown;
  readonly remove: () => unknown;
}

/**
 * What the user can do with a record of a household: a pet, a vehicle, a document. The texts call it by the `noun` that
 * is given. Create it as a field of the list.
 */
export class RecordOptions {
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly writes = inject(Writes);
  private readonly destroyRef = inject(DestroyRef);

  /** Opens the action sheet of a record. */
  offer(noun: string, { first, edit, remove }: Options) {
    return this.dialogs.showActions([
      ...(first ? [first] : []),
      ...(edit ? [{ text: `Editar ${noun}`, icon: createOutline, callback: edit }] : []),
      { text: `Remover ${noun}`, icon: trashOutline, callback: remove, destructive: true },
    ]);
  }

  /**
   * Waits until the form closes, and returns what it has saved. When the user closes it after a save that got no answer
   * in time, the service may have stored the record all the same: then `reload` is called, as it is for a new record whose
   * identifier the service hasn't told.
   */
  async saved<T>(form: Promise<T | undefined>, reload: () => unknown): Promise<T | undefined> {
    const before = this.writes.endedCount;
    const saved = await form;
    if (saved && (Array.isArray(saved) || idOf(saved))) return saved;
    if (this.writes.haveChangedSince(before) && !this.destroyRef.destroyed) reload();
    return undefined;
  }

  /** Asks for a confirmation, then removes the record from its unit. Returns nothing unless it has been removed. */
  remove<T>(noun: string, send: (step: Step) => Promise<T>, { toast, ...texts }: RemovalTexts = {}) {
    const message = `Você realmente deseja excluir este ${noun} da(o) ${this.here.label('residence')}?`;
    return this.actions.run({
      confirm: { ...removalConfirmation(`Remover ${noun}`, message), ...texts },
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send,
      failure: ({ replyMessage }) => {
        if (toast) return { toast };
        const message = replyMessage || 'Verifique sua conexão e tente novamente';
        return { alert: { title: `Não foi possível excluir o ${noun}`, message, button: 'OK' } };
      },
    });
  }

  /**
   * The same on the pages that list the records of the whole condominium. The toast after a success uses `successNoun`.
   * Returns whether the record has been removed.
   */
  async removeFromCondo(noun: string, send: () => Promise<unknown>, successNoun = noun): Promise<boolean> {
    const removed = await this.actions.remove({
      confirm: { title: `Remover ${noun}`, message: `Deseja remover este ${noun}?` },
      loading: true,
      send,
      successToast: { message: `${capitalizeFirstLetter(successNoun)} removido com sucesso`, duration: 2500 },
      failure: { message: `Não foi possível remover este ${noun}` },
    });
    return !!removed;
  }
}
