/*
 * Builds the action sheet for one maintenance record and carries out its deletion. The kind given
 * to the constructor picks the wording, while each call to `show` brings the functions that edit,
 * delete and update the caller's list. The delete entry leads to `remove`, which leaves asking and
 * sending to `actions.remove` and then tells the caller if it succeeded.
 */
import { inject } from '@angular/core';
import { createOutline, trashOutline } from 'ionicons/icons';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';

/** The parts of the messages about a removal, for each kind of record. */
const TEXTS = {
  plan: { noun: 'plano', article: 'o', demonstrative: 'este', success: 'Plano removido com sucesso.' },
  action: { noun: 'ação', article: 'a', demonstrative: 'esta', success: 'Ação removida com sucesso.' },
  task: {
    noun: 'execução',
    article: 'esta',
    demonstrative: 'esta',
    success: 'Execução removida com sucesso.',
  },
};

interface MenuOptions {
  readonly name?: string;
  /**
   * Without it the edit entry is hidden, even from a manager.
   */
  readonly edit?: () => Promise<void>;
  readonly remove: () => Promise<unknown>;
  readonly onRemoved: () => void;
}

/**
 * The options menu of a plan, an action or an execution. Only managers can edit. Everybody is offered to remove, and the
 * service decides who may.
 */
export class RowMenu {
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  constructor(private readonly kind: keyof typeof TEXTS) {}

  show(options: MenuOptions) {
    const { edit } = options;
    return this.dialogs.showActions([
      {
        text: 'Editar',
        icon: createOutline,
        shouldShow: !!edit && this.here.user().isManager(),
        callback: () => edit?.(),
      },
      { text: 'Deletar', icon: trashOutline, destructive: true, callback: () => this.remove(options) },
    ]);
  }

  private async remove({ name, remove, onRemoved }: MenuOptions) {
    const { noun, article, demonstrative, success } = TEXTS[this.kind];
    // For an action named Pintura the question becomes "Você realmente deseja apagar a ação de
    // manutenção Pintura?". Without a name, the question mark follows "manutenção" directly, with
    // no space left over.
    const record = `${noun} de manutenção`;
    const isRemoved = await this.actions.remove({
      confirm: {
        title: `Apagar ${record}`,
        message: `Você realmente deseja apagar ${article} ${record}${name ? ` ${name}` : ''}?`,
        no: 'Cancelar',
        yes: 'Apagar',
      },
      loading: true,
      timeoutMs: 30_000,
      send: remove,
      successToast: { message: success, duration: 2500 },
      failure: {
        title: 'Ops...',
        message: `Não foi possível apagar ${demonstrative} ${record}, verifique sua conexão e suas permissões e tente novamente.`,
      },
    });
    // The caller drops its row only now, so a record whose removal was not completed stays in the
    // list.
    if (isRemoved) onRemoved();
  }
}
