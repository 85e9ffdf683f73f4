import { list, reply, text } from '../../models/read';

export const FOLDER_COLORS = [
  { value: '', name: 'Sem cor' },
  { value: '#0d6efd', name: 'Azul' },
  { value: '#6c757d', name: 'Cinza' },
  { value: '#28a745', name: 'Verde' },
  { value: '#ffc107', name: 'Amarelo' },
  { value: '#dc3545', name: 'Vermelho' },
  { value: '#17a2b8', name: 'Turquesa' },
];

export const ACCESS_LABELS = { USER: 'Administradores e moradores', ADMIN: 'Somente administradores' };

/** A folder of the condominium's documents. The top level holds only folders. */
export class Folder {
  readonly _id: string;
  readonly name: string;
  /** Empty if it has none. */
  readonly color: string;
  /** The roles that can see it. Managers always can. */
  readonly canAccess: readonly string[];
  readonly createdBy: unknown;
  readonly createdAt: string;
  readonly updatedAt: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.color = text(sent.color);
    this.canAccess = list(sent.canAccess, text);
    this.createdBy = sent.createdBy;
    this.createdAt = text(sent.createdAt);
    this.updatedAt = text(sent.updatedAt);
  }

  get access(): keyof typeof ACCESS_LABELS {
    return this.canAccess.includes('USER') ? 'USER' : 'ADMIN';
  }
}
