/*
 * Reads a personal document from a reply, gives its type a label to show, and turns it back into a
 * body for the service with its pictures reduced by idOf.
 */
import { File } from './file';
import { type Body, idOf, labelOf, nestedList, reply, text, word } from './read';

/** A personal document of a user or a contact. */
export class IdDocument {
  static readonly TYPES_LABEL = {
    RG: 'RG',
    CPF: 'CPF',
    DRIVER_LICENCE: 'CNH',
    PASSPORT: 'Passaporte',
    CNPJ: 'CNPJ',
    RA: 'RA',
  };

  readonly type: IdDocumentType | '';
  readonly number: string;
  readonly pictures: File[];

  constructor(value?: unknown) {
    const sent = reply(value);
    this.type = word(sent.type);
    this.number = text(sent.number);
    this.pictures = nestedList(File, sent.pictures);
  }

  get typeLabel(): string {
    return labelOf(IdDocument.TYPES_LABEL, this.type);
  }

  createBackObject(): Body {
    return { type: this.type, number: this.number, pictures: this.pictures.map(idOf) };
  }
}

/**
 * Taken from the label table, so an entry added there extends this type as well.
 */
export type IdDocumentType = keyof typeof IdDocument.TYPES_LABEL;
