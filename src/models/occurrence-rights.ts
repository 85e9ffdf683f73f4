export type Action = 'edit' | 'delete' | 'cancel' | 'close';

/** What the rules depend on. */
interface Facts {
  readonly isPoster: boolean;
  /** The user is the síndico or an administrator. */
  readonly isManager: boolean;
  /** The user is a manager or a gatekeeper. */
  readonly keepsGate: boolean;
  readonly isResident: boolean;
  readonly isOpen: boolean;
  /** The occurrence was posted from a unit, not by the gate or a manager. */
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

/** Who may do what, by the occurrence's type. An action that isn't listed is allowed to nobody. */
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

/** Residents never close the gate's occurrences, even if they have other roles. */
const closes: Rights['close'] = ({ keepsGate, isResident }) => keepsGate && !isResident;

/** By the gate occurrence's sub-type, while it is neither closed nor canceled. */
export const GATE_RIGHTS: Readonly<Record<string, Rights>> = {
  DELIVERY: {
    edit: ({ keepsGate }) => keepsGate,
    cancel: ({ keepsGate, isFromUnit }) => keepsGate && !isFromUnit,
    close: closes,
  },
  NOISE: {
    cancel: ({ keepsGate, isFromUnit }) => keepsGate && !isFromUnit,
    close: closes,
  },
  OTHER: {
    edit: ({ isPoster, keepsGate, isFromUnit }) => (isFromUnit ? isPoster : keepsGate),
    delete: ({ isPoster, isFromUnit }) => isFromUnit && isPoster,
    cancel: ({ isPoster, keepsGate, isFromUnit }) => (isFromUnit ? isPoster : keepsGate),
    close: closes,
  },
  ACCESS: {
    edit: ({ isPoster, isBeforeStart }) => isPoster && isBeforeStart,
    delete: ({ isPoster, isFromUnit, isBeforeStart }) => isFromUnit && isPoster && isBeforeStart,
    cancel: ({ isPoster, isFromUnit, isUnderWay }) => isFromUnit && isPoster && isUnderWay,
  },
};
