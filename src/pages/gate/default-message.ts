import { Condo } from '../../models/condo';
import { text } from '../../models/read';
import { storage } from '../../platform/storage';

const keyOf = ({ _id }: Condo) => `lotmira:${_id}:deliveryDefaultMessage`;

/** What the description of a new delivery starts as. Each phone keeps its own text for each condominium. */
export const defaultMessage = {
  builtIn: (condo: Condo) =>
    `Chegou encomenda para sua(seu) ${condo.label('residence')}, compareça a portaria para retirá-la.`,

  /** Empty while the built-in text holds. */
  stored: async (condo: Condo) => text(await storage.get(keyOf(condo))),

  store: (condo: Condo, message: string) =>
    message ? storage.set(keyOf(condo), message) : storage.remove(keyOf(condo)),
};
