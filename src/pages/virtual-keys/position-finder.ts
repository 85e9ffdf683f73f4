import { inject, Injectable } from '@angular/core';
import { Dialogs } from '../../navigation/dialogs';
import { currentPosition, lacksPositionPermission } from '../../platform/position';
import { Position } from '../../util/distance';

const WHY = {
  title: 'Chave com geolocalização',
  message: 'Você precisa permitir acesso a sua localização para utilizar esta chave.',
};
const REFUSED = {
  title: 'Localização não autorizada',
  message: 'Você precisa permitir acesso a localização para utilizar este serviço.',
};
const UNAVAILABLE = 'Não foi possivel obter sua localização atual, verifique sua conexão e tente novamente.';

/** The phone's position for a key: explains why it is wanted, and says so when it cannot be had. */
@Injectable({ providedIn: 'root' })
export class PositionFinder {
  private readonly dialogs = inject(Dialogs);

  /** `locating` is called once the explanation is out of the way. */
  async find(locating: () => void): Promise<Position | undefined> {
    const mustExplain = await lacksPositionPermission().catch(() => {
      // Where the phone won't tell, asking for the position will.
      // eslint-disable-next-line no-console
      console.warn({ error: 'Erro ao obter permissões do dispositivo' });
      return false;
    });
    if (mustExplain && !(await this.dialogs.acknowledge(WHY))) return undefined;

    locating();
    const position = await currentPosition();
    if (typeof position === 'object') return position;
    void (position === 'refused'
      ? this.dialogs.alert(REFUSED)
      : this.dialogs.toast(UNAVAILABLE, { duration: 2500, color: 'danger' }));
    return undefined;
  }
}
