/*
 * Models maintenance tickets and the changes of their status, and converts them from and to the
 * service's format. The constructors take untyped values and turn each field into the type that
 * the views expect, with a stored status replaced by its shared `TicketStatus` object.
 * `createBackObject` goes the other way: it reduces files, pictures and the residence to their ids
 * and leaves out what a form doesn't set.
 */
import type { Tone } from '../../components/ui/status-chip';
import { File } from '../../models/file';
import {
  type Body,
  date,
  idOf,
  labelOf,
  nested,
  nestedList,
  number,
  pick,
  reply,
  text,
} from '../../models/read';
import { type Residence, toResidence } from '../../models/residence';
import { User } from '../../models/user';

export interface TicketStatus {
  readonly value: string;
  readonly text: string;
  readonly tone: Tone;
  /** Whether staff can select it. The other statuses are set only by the service. */
  readonly isSelectable: boolean;
}

/** The status of a new ticket. */
export const PENDING: TicketStatus = {
  value: 'PENDING',
  text: 'Pendente',
  tone: 'neutral',
  isSelectable: false,
};

/**
 * The status page filters this list and keeps its order, so moving an entry here also moves it
 * there. `PENDING` is the same object that `statusOf` falls back on, not a copy.
 */
export const MAINTENANCE_TICKET_STATUS: readonly TicketStatus[] = [
  { value: 'WAITING', text: 'Aguardando', tone: 'warning', isSelectable: true },
  PENDING,
  { value: 'DOING', text: 'Em andamento', tone: 'info', isSelectable: true },
  { value: 'DONE', text: 'Concluído', tone: 'success', isSelectable: true },
  { value: 'CANCELED', text: 'Cancelado', tone: 'danger', isSelectable: true },
  { value: 'REJECTED', text: 'Rejeitado', tone: 'danger', isSelectable: false },
];

/**
 * Never gives null: 'DONE' finds its own entry, while a missing or unknown value counts as
 * pending. A status that is new in the service therefore shows as "Pendente" until it is added to
 * the list.
 */
const statusOf = (stored: unknown) =>
  MAINTENANCE_TICKET_STATUS.find(({ value }) => value === stored) ?? PENDING;

/**
 * The keys are the values stored in a ticket's `type`, and the texts are what the user reads. The
 * ticket list also makes its type filter from this object, so a new entry shows up there too.
 */
export const MAINTENANCE_TICKET_TYPES_LABEL = {
  ANTENNA: 'Antena coletiva',
  // The service's own spelling.
  COMMOM_AREA: 'Área comum',
  CAMERAS: 'Câmeras',
  ELECTRIC: 'Elétrico',
  ELEVATOR: 'Elevador',
  PARKING: 'Estacionamento',
  EXTINGUISHER: 'Extintores',
  GENERATOR: 'Gerador',
  INTERCOM: 'Interfone',
  HYDRAULIC: 'Hidráulico',
  MECHANIC: 'Mecânico',
  PEDESTRIAN_GATE: 'Portão de pedestres',
  VEHICLE_GATE: 'Portão de veículos',
  MULTISPORT_COURT: 'Quadra poliesportiva',
  WATER_TANK: 'Reservatório de água',
  ROOF: 'Telhado',
  GLASSES: 'Vidros',
  OTHERS: 'Outros',
};

/** A request to repair something. */
export class MaintenanceTicket {
  readonly _id: string;
  readonly title: string;
  readonly description: string;
  /**
   * The service's own key, such as 'ROOF'. `typeLabel` gives its text, and `createBackObject`
   * sends the key unchanged.
   */
  readonly type: string;
  readonly status: TicketStatus;
  readonly residence: Residence | null;
  readonly files: File[];
  readonly protocolSequence: string;
  readonly createdBy: User | null;
  readonly createdAt: Date | null;
  readonly closedBy: User | null;
  readonly closedAt: Date | null;
  /** Seconds from its creation until it was closed. */
  readonly duration: number | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.title = text(sent.title);
    this.description = text(sent.description);
    this.type = text(sent.type);
    this.status = statusOf(sent.status);
    // A ticket may belong to no residence, and then `toResidence` is not called.
    this.residence = sent.residence ? toResidence(sent.residence) : null;
    this.files = nestedList(File, sent.files);
    this.protocolSequence = text(sent.protocolSequence);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = date(sent.createdAt);
    this.closedBy = nested(User, sent.closedBy);
    this.closedAt = date(sent.closedAt);
    // Null keeps an unknown duration apart from one of 0 seconds, which the history page relies
    // on.
    this.duration = number(sent.duration, null);
  }

  get typeLabel(): string {
    return labelOf(MAINTENANCE_TICKET_TYPES_LABEL, this.type);
  }

  /**
   * Leaves out the id, status, protocol, author and dates, so saving a ticket can't change them
   * through this object. A missing residence is sent as an explicit null.
   */
  createBackObject(): Body {
    return {
      ...pick(this, ['title', 'type', 'description']),
      files: this.files.map(idOf),
      residence: idOf(this.residence) || null,
    };
  }
}

/** One change in a ticket's history. */
export class MaintenanceTicketStatusChange {
  readonly _id: string;
  /** The new status. */
  readonly status: TicketStatus;
  readonly comments: string;
  readonly pictures: File[];
  readonly createdBy: User | null;
  readonly createdAt: Date | null;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    // The service names the new status `type`, although a ticket has it in `status`.
    // `createBackObject` below writes it under the same name.
    this.status = statusOf(sent.type);
    this.comments = text(sent.comments);
    this.pictures = nestedList(File, sent.pictures);
    this.createdBy = nested(User, sent.createdBy);
    this.createdAt = date(sent.createdAt);
  }

  /**
   * Sends only the status's value, not its text or tone, and leaves out the id, author and date.
   */
  createBackObject(): Body {
    return { type: this.status.value, comments: this.comments, pictures: this.pictures.map(idOf) };
  }
}
