import { inject, signal } from '@angular/core';
import { Actions } from '../../navigation/actions';
import { Dialogs, ConfirmOptions } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { Position } from '../../util/distance';
import { PositionFinder } from './position-finder';
import { formatDistance, VirtualKey } from './virtual-key';
import { VirtualKeyService } from './virtual-key.service';

const NOT_SENT = 'Não foi possível enviar o comando';
const NOT_REMOVED = 'Não foi possivel remover a chave, verifique sua conexão e tente novamente.';

/** What the list of keys and a key's own page both do with a key. Create it as a field of the page. */
export class KeyActions {
  private readonly here = inject(Here);
  private readonly keys = inject(VirtualKeyService);
  private readonly positions = inject(PositionFinder);
  private readonly actions = inject(Actions);
  private readonly dialogs = inject(Dialogs);

  /** Of the latest attempt to open. */
  readonly status = signal<'LOADING' | 'SUCCESS' | 'ERROR' | undefined>(undefined);
  /** Set where it was the command itself that failed. */
  readonly errorMessage = signal('');

  /** Opens the gate, where the phone is near enough. Each press is an attempt of its own, and outlives its page. */
  async trigger(key: VirtualKey, failureTitle = NOT_SENT): Promise<boolean> {
    const position = key.geoLocation
      ? await this.positions.find(() => this.status.set('LOADING'))
      : undefined;
    if (key.geoLocation && !(position && this.checkDistance(key, position))) return this.end(false);

    this.status.set('LOADING');
    const message =
      `${NOT_SENT} para ${key.name}, verifique sua conexão e tente novamente! ` +
      `Se o problema persistir, entre em contato com os responsáveis pelo ${this.condoWord()}`;
    const sent = await this.actions.run({
      alongside: true,
      ignoreServiceMessage: true,
      send: () => this.keys.triggerKey(this.here.condoId, key._id, position),
      failure: { title: failureTitle, message },
    });
    return sent ? this.end(true) : this.end(false, message);
  }

  async delete(key: VirtualKey, confirm?: ConfirmOptions): Promise<boolean> {
    return !!(await this.actions.run({
      confirm,
      loading: 'Excluindo...',
      timeoutMs: 30_000,
      send: () => this.keys.delete(this.here.condoId, key._id),
      failure: { toast: NOT_REMOVED },
    }));
  }

  /** Tells whoever is refused why. */
  private checkDistance(key: VirtualKey, position: Position): boolean {
    const reach = key.reachFrom(position);
    if (reach?.isWithin) return true;
    const message = reach
      ? `Distancia máxima: ${key.maxDistance} metros\nDistância atual: ${formatDistance(reach.distance)}`
      : `Não foi possível medir a distância até esta chave. Entre em contato com os responsáveis pelo ${this.condoWord()}`;
    void this.dialogs.alert({ title: 'Distância de acionamento', message });
    return false;
  }

  private end(opened: boolean, errorMessage = '') {
    this.status.set(opened ? 'SUCCESS' : 'ERROR');
    this.errorMessage.set(errorMessage);
    return opened;
  }

  private condoWord() {
    return this.here.label('condo', { otherwise: 'Condomínio' });
  }
}
