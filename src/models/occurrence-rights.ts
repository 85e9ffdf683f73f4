export type Action = 'edit' | 'delete' | 'cancel' | 'close';

/** What the rules ask about a user and an occurrence. */
interface Facts {
  readonly isPoster: boolean;
  /** The síndico or an administrator. */
  readonly isManager: boolean;
  /** The management or the gate. */
  readonly isStaff: boolean;
  readonly isResident: boolean;
  readonly isOpen: boolean;
  /** Posted from a unit, not by the gate or the management. */
  readonly isFromUnit: boolean;
  readonly isBeforeStart: boolean;
  readonly isUnderWay: boolean;
}

type Rights = Readonly<Partial<Record<Action, (facts: Facts) => boolean>>>;

const posts: Rights = {
  edit: ({ isPoster, isOpen }) => isPoster && isOpen,
  delete: ({ isPoster, isManager, isOpen }) => (isPoster || isManager) && isOpen,
  close: ({ isPoster, isManager, isOpen }) => (isPoster || isManager) && isOpen,
};

/** An action that a table leaves out is nobody's. */
export const RIGHTS: Readonly<Record<string, Rights>> = {
  PUBLIC: posts,
  PRIVATE: posts,
  ADVICE: {
    edit: ({ isPoster, isManager }) => isPoster || isManager,
    delete: ({ isPoster, isManager }) => isPoster || isManager,
  },
  VOTING: {
    edit: ({ isManager }) => isManager,
    delete: ({ isPoster, isManager }) => isPoster || isManager,
  },
};

/** Residents never close what the gate keeps, whatever else they are. */
const closes: Rights['close'] = ({ isStaff, isResident }) => isStaff && !isResident;

/** By sub-type, while the occurrence is neither closed nor canceled. */
export const GATE_RIGHTS: Readonly<Record<string, Rights>> = {
  DELIVERY: {
    edit: ({ isStaff }) => isStaff,
    cancel: ({ isStaff, isFromUnit }) => isStaff && !isFromUnit,
    close: closes,
  },
  NOISE: {
    cancel: ({ isStaff, isFromUnit }) => isStaff && !isFromUnit,
    close: closes,
  },
  OTHER: {
    edit: ({ isPoster, isStaff, isFromUnit }) => (isFromUnit ? isPoster : isStaff),
    delete: ({ isPoster, isFromUnit }) => isFromUnit && isPoster,
    cancel: ({ isPoster, isStaff, isFromUnit }) => (isFromUnit ? isPoster : isStaff),
    close: closes,
  },
  ACCESS: {
    edit: ({ isPoster, isBeforeStart }) => isPoster && isBeforeStart,
    delete: ({ isPoster, isFromUnit, isBeforeStart }) => isFromUnit && isPoster && isBeforeStart,
    cancel: ({ isPoster, isFromUnit, isUnderWay }) => isFromUnit && isPoster && isUnderWay,
  },
};
