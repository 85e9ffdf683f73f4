import { Condo } from '../../models/condo';
import { text } from '../../models/read';
import { storage } from '../../platform/storage';

const keyOf = ({ _id }: Condo) => `lotmira:${_id}:deliveryDefaultMessage`;

/** The description that a new delivery starts with. Each phone stores its own text for each condominium. */
export const defaultMessage = {
  builtIn: (condo: Condo) =>
    `Chegou encomenda para sua(seu) ${condo.label('residence')}, compareça a portaria para retirá-la.`,

  /** Empty when nobody has changed the built-in text on this phone. */
  stored: async (condo: Condo) => text(await storage.get(keyOf(condo))),

  store: (condo: Condo, message: string) =>
    message ? storage.set(keyOf(condo), message) : storage.remove(keyOf(condo)),
};
