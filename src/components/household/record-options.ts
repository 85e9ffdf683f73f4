import { DestroyRef, inject } from '@angular/core';
import { createOutline, trashOutline } from 'ionicons/icons';
import { Actions } from '../../navigation/actions';
import { MenuAction, Dialogs, ConfirmOptions } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Writes } from '../../services/http/writes';
import { capitalizeFirstLetter } from '../../util/words';
import { warning } from '../units/unit-changes';

/** Where a removal speaks otherwise than the others do. */
interface Words extends ConfirmOptions {
  /** Tells a failure in place of the alert. */
  readonly toast?: string;
}

interface Offer {
  /** Stands above the others. */
  readonly first?: MenuAction;
  readonly edit?: () => unknown;
  readonly remove: () => unknown;
}

/** What can be done with a record of a household, called by its `noun`. Create it as a field of the list. */
export class RecordOptions {
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);
  private readonly writes = inject(Writes);
  private readonly list = inject(DestroyRef);

  offer(noun: string, { first, edit, remove }: Offer) {
    return this.dialogs.showActions([
      ...(first ? [first] : []),
      ...(edit ? [{ text: `Editar ${noun}`, icon: createOutline, callback: edit }] : []),
      { text: `Remover ${noun}`, icon: trashOutline, callback: remove, destructive: true },
    ]);
  }

  /** What a form hands back. One that was given up may have saved all the same: then the records are to `reload`. */
  async saved<T>(form: Promise<T | undefined>, reload: () => unknown): Promise<T | undefined> {
    const before = this.writes.ended;
    const saved = await form;
    if (!saved && this.writes.haveChangedSince(before) && !this.list.destroyed) reload();
    return saved;
  }

  /** Asks, then takes the record out of its unit. Gives the reply once it is gone, else nothing. */
  remove<T>(noun: string, send: () => Promise<T>, { toast, ...question }: Words = {}) {
    const asked = `Você realmente deseja excluir este ${noun} da(o) ${this.here.label('residence')}?`;
    return this.actions.run({
      confirm: { ...warning(`Remover ${noun}`, asked), ...question },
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

  /** The same from the lists of the whole condominium. Their good news calls the record by its `kind`. */
  async removeFromCondo(noun: string, send: () => Promise<unknown>, kind = noun): Promise<boolean> {
    const removed = await this.actions.remove({
      confirm: { title: `Remover ${noun}`, message: `Deseja remover este ${noun}?` },
      loading: true,
      send,
      successToast: { message: `${capitalizeFirstLetter(kind)} removido com sucesso`, duration: 2500 },
      failure: { message: `Não foi possível remover este ${noun}` },
    });
    return !!removed;
  }
}
