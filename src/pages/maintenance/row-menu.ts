import { inject } from '@angular/core';
import { createOutline, trashOutline } from 'ionicons/icons';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';

/** How each kind of record is spoken of while it is removed. */
const WORDS = {
  plan: { noun: 'plano', named: 'o', here: 'este', gone: 'Plano removido com sucesso.' },
  action: { noun: 'ação', named: 'a', here: 'esta', gone: 'Ação removida com sucesso.' },
  task: { noun: 'execução', named: 'esta', here: 'esta', gone: 'Execução removida com sucesso.' },
};

interface Offer {
  readonly name?: string;
  readonly edit?: () => Promise<void>;
  readonly remove: () => Promise<unknown>;
  readonly removed: () => void;
}

/** The options of a plan, an action or an execution. Managers edit; who may remove, the service decides. */
export class RowMenu {
  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);
  private readonly actions = inject(Actions);

  constructor(private readonly kind: keyof typeof WORDS) {}

  offer(offer: Offer) {
    const { edit } = offer;
    return this.dialogs.showActions([
      {
        text: 'Editar',
        icon: createOutline,
        shouldShow: !!edit && this.here.user().isManager(),
        callback: () => edit?.(),
      },
      { text: 'Deletar', icon: trashOutline, destructive: true, callback: () => this.remove(offer) },
    ]);
  }

  private async remove({ name, remove, removed }: Offer) {
    const { noun, named, here, gone } = WORDS[this.kind];
    const thing = `${noun} de manutenção`;
    const done = await this.actions.remove({
      confirm: {
        title: `Apagar ${thing}`,
        message: `Você realmente deseja apagar ${named} ${thing}${name ? ` ${name}` : ''}?`,
        no: 'Cancelar',
        yes: 'Apagar',
      },
      loading: true,
      timeoutMs: 30_000,
      send: remove,
      successToast: { message: gone, duration: 2500 },
      failure: {
        title: 'Ops...',
        message: `Não foi possível apagar ${here} ${thing}, verifique sua conexão e suas permissões e tente novamente.`,
      },
    });
    if (done) removed();
  }
}
