import type { Action } from '../../navigation/actions';
import { capitalizeFirstLetter } from '../../text/words';

/** Removes a record from the condominium's lists. The question calls it by its `noun`, the good news by its `kind`. */
export function removal(noun: string, send: () => Promise<unknown>, kind = noun): Action<unknown> {
  return {
    ask: { title: `Remover ${noun}`, message: `Deseja remover este ${noun}?`, destructive: true },
    cover: true,
    plain: 'always',
    send,
    tell: { message: `${capitalizeFirstLetter(kind)} removido com sucesso`, duration: 2500 },
    failure: { message: `Não foi possível remover este ${noun}` },
  };
}
