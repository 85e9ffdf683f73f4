import { inject, signal } from '@angular/core';
import { Actions } from '../../navigation/actions';
import { ConfirmOptions, Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Position } from '../../util/distance';
import { PositionFinder } from './position-finder';
import { formatDistance, VirtualKey } from './virtual-key';
import { VirtualKeyService } from './virtual-key.service';

const SEND_FAILED = 'Não foi possível enviar o comando';
const REMOVE_FAILED = 'Não foi possivel remover a chave, verifique sua conexão e tente novamente.';

/** The actions that the list of keys and the page of a key share. Create it as a field of the page. */
export class KeyActions {
  private readonly here = inject(Here);
  private readonly keys = inject(VirtualKeyService);
  private readonly positions = inject(PositionFinder);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  /** The result of the latest attempt to open. */
  readonly status = signal<'LOADING' | 'SUCCESS' | 'ERROR' | undefined>(undefined);
  /** Empty unless sending the command has failed. */
  readonly errorMessage = signal('');

  /** Opens the gate if the phone is near enough. It continues when the page is closed. */
  async trigger(key: VirtualKey, failureTitle = SEND_FAILED): Promise<boolean> {
    const position = key.geoLocation
      ? await this.positions.find(() => this.status.set('LOADING'))
      : undefined;
    const isAllowed = !key.geoLocation || (!!position && this.checkDistance(key, position));
    if (!isAllowed) return this.finish(false);

    this.status.set('LOADING');
    const message =
      `${SEND_FAILED} para ${key.name}, verifique sua conexão e tente novamente! ` +
      `Se o problema persistir, entre em contato com os responsáveis pelo ${this.condoWord()}`;
    const sent = await this.actions.run({
      concurrent: true,
      ignoreServiceMessage: true,
      send: () => this.keys.triggerKey(this.here.condoId, key._id, position),
      failure: { title: failureTitle, message },
    });
    return sent ? this.finish(true) : this.finish(false, message);
  }

  async delete(key: VirtualKey, confirm?: ConfirmOptions): Promise<boolean> {
    return !!(await this.actions.run({
      confirm,
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send: () => this.keys.delete(this.here.condoId, key._id),
      failure: { toast: REMOVE_FAILED },
    }));
  }

  /** If the phone isn't near enough, an alert says so. */
  private checkDistance(key: VirtualKey, position: Position): boolean {
    const measured = key.measureDistance(position);
    if (measured?.isWithinLimit) return true;
    const message = measured
      ? `Distancia máxima: ${key.maxDistance} metros\nDistância atual: ${formatDistance(measured.distance)}`
      : `Não foi possível medir a distância até esta chave. Entre em contato com os responsáveis pelo ${this.condoWord()}`;
    void this.dialogs.alert({ title: 'Distância de acionamento', message });
    return false;
  }

  private finish(opened: boolean, errorMessage = '') {
    this.status.set(opened ? 'SUCCESS' : 'ERROR');
    this.errorMessage.set(errorMessage);
    return opened;
  }

  private condoWord() {
    return this.here.label('condo', { otherwise: 'Condomínio' });
  }
}
