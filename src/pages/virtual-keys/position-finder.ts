import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../navigation/dialogs';
import { currentPosition, lacksPositionPermission } from '../../platform/position';
import { Position } from '../../util/distance';

const EXPLANATION = {
  title: 'Chave com geolocalização',
  message: 'Você precisa permitir acesso a sua localização para utilizar esta chave.',
};
const PERMISSION_DENIED = {
  title: 'Localização não autorizada',
  message: 'Você precisa permitir acesso a localização para utilizar este serviço.',
};
const UNAVAILABLE = 'Não foi possivel obter sua localização atual, verifique sua conexão e tente novamente.';

/** Gets the phone's position for a key. Explains first why it is needed, and tells a failure. */
@Injectable({ providedIn: 'root' })
export class PositionFinder {
  private readonly dialogs = inject(Dialogs);

  /** `onStart` is called once the explanation has been closed. */
  async find(onStart: () => void): Promise<Position | undefined> {
    const mustExplain = await lacksPositionPermission().catch(() => {
      // Then only asking for the position shows whether it is allowed.
      // eslint-disable-next-line no-console
      console.warn({ error: 'Erro ao obter permissões do dispositivo' });
      return false;
    });
    if (mustExplain && !(await this.dialogs.acknowledge(EXPLANATION))) return undefined;

    onStart();
    const position = await currentPosition();
    if (typeof position === 'object') return position;
    void (position === 'refused'
      ? this.dialogs.alert(PERMISSION_DENIED)
      : this.dialogs.toast(UNAVAILABLE, { duration: 2500, color: 'danger' }));
    return undefined;
  }
}
