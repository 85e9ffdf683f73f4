/*
 * Turns replies about maintenance into read-only objects and back into bodies for the service. A
 * plan groups actions, an action refers to its plan by id, and a task records one execution of an
 * action. The constructor of an action also derives its interval label, next date and expiry,
 * either from a recurrence rule or from a plain number of milliseconds, and the rule wins where
 * both exist.
 */
import { dayjs, durationInWords } from '../util/dates';
import { File } from './file';
import { type Body, date, flag, idOf, list, nested, nestedList, number, pick, reply, text } from './read';
import { readRule, type Rule, ruleLabel, writeRule } from './recurrence';
import { User } from './user';

/** A named group of recurring maintenance actions. */
export class MaintenancePlan {
  readonly _id: string;
  readonly name: string;
  readonly description: string;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.description = text(sent.description);
  }

  createBackObject(): Body {
    return pick(this, ['name', 'description']);
  }
}

/** A recurring action of a plan. */
export class MaintenanceAction {
  readonly _id: string;
  readonly name: string;
  readonly description: string;
  readonly obs: string;
  /** The expected cost; 0 where there is none. */
  readonly value: number;
  /**
   * Holds only the id of the plan, even if the reply embeds more of it.
   */
  readonly maintenancePlan: string;
  readonly checklistItems: readonly string[];
  /**
   * Null means that the action has no rule, and the constructor then falls back on frequency for
   * the label and the dates.
   */
  readonly rrule: Rule | null;
  /** Milliseconds between executions, for old actions that have no recurrence rule. */
  readonly frequency: number;
  readonly frequencyLabel: string;
  /** When it was last executed, and for which planned date. */
  readonly checkedAt: Date | null;
  /**
   * Kept as text and not as a Date, because createBackObject sends it back.
   */
  readonly referenceCheckedAt: string;
  readonly nextExecution: Date | null;
  /**
   * Worked out once, against the clock at construction. An instance that is kept for long doesn't
   * turn expired by itself; it has to be built again.
   */
  readonly expired: boolean;

  constructor(value?: unknown) {
    const sent = reply(value);
    this._id = text(sent._id);
    this.name = text(sent.name);
    this.description = text(sent.description);
    this.obs = text(sent.obs);
    this.value = number(sent.value, 0);
    this.maintenancePlan = idOf(sent.maintenancePlan);
    this.checklistItems = list(sent.checklistItems, text);
    this.rrule = readRule(sent.rrule);
    this.frequency = number(sent.frequency, 0);
    // Needs rrule and frequency to be set first. Without a rule, 1,209,600,000 milliseconds give
    // "14 dias".
    this.frequencyLabel = this.rrule ? ruleLabel(this.rrule) : durationInWords(this.frequency);
    this.checkedAt = date(sent.checkedAt);
    this.referenceCheckedAt = text(sent.referenceCheckedAt);
    if (!this.rrule && this.checkedAt) {
      // The period starts at the last execution, and the action is due until the end of its last day.
      this.nextExecution = date(new Date(+this.checkedAt + this.frequency));
      // The 'day' unit compares calendar days, not moments. An action checked on 1 March at 10:00
      // with a frequency of 7 days is next due on 8 March at 10:00, and expires when 9 March
      // begins.
      this.expired = dayjs().isAfter(this.nextExecution, 'day');
    } else {
      // Nothing is computed here: the date is the one that the service sent, or null.
      this.nextExecution = date(sent.nextExecution);
      // With a rule the exact moment counts, not the day. An action with neither a rule nor a last
      // execution doesn't expire, whatever date was sent. A null date is invalid to dayjs, which
      // makes the comparison false.
      this.expired = !!this.rrule && dayjs().isAfter(this.nextExecution);
    }
  }

  /**
   * Spreading 0, null or an empty string adds nothing, so a missing cost, rule or reference date
   * leaves its key out of the body. The derived label, dates and expiry aren't sent.
   */
  createBackObject(): Body {
    return {
      ...pick(this, ['name', 'description', 'obs', 'frequency', 'maintenancePlan', 'checklistItems']),
      ...(this.value && { value: this.value }),
      ...(this.rrule && { rrule: writeRule(this.rrule) }),
      ...(this.referenceCheckedAt && { referenceCheckedAt: this.referenceCheckedAt }),
    };
  }
}

export interface ChecklistItem {
  readonly item: string;
  /** Whether it was in order. */
  readonly status: boolean;
  readonly obs: string;
}

export interface Checklist {
  readonly items: readonly ChecklistItem[];
  /**
   * Any other value that is sent, or none at all, is read as NOT_CONFORMITY, so conformity has to
   * be stated explicitly.
   */
  readonly status: 'CONFORMITY' | 'NOT_CONFORMITY';
}

/** An execution of an action. It can't be changed after saving. */
export class MaintenanceTask {
  readonly _id: string;
  readonly condo: string;
  readonly maintenanceAction: string;
  readonly comment: string;
  readonly value: number;
  readonly files: readonly File[];
  readonly createdBy: User | null;
  readonly executedAt: Date | null;
  /** The planned date that it was done for. */
  readonly referenceExecutedAt: Date | null;
  readonly checklist: Checklist;

  constructor(value?: unknown) {
    const sent = reply(value);
    // Read through reply as well, so that a task without a checklist gets an empty list of items
    // instead of failing.
    const checklist = reply(sent.checklist);
    this._id = text(sent._id);
    this.condo = idOf(sent.condo);
    this.maintenanceAction = idOf(sent.maintenanceAction);
    this.comment = text(sent.comment);
    this.value = number(sent.value, 0);
    this.files = nestedList(File, sent.files);
    this.createdBy = nested(User, sent.createdBy);
    this.executedAt = date(sent.executedAt);
    this.referenceExecutedAt = date(sent.referenceExecutedAt);
    this.checklist = {
      items: list(checklist.items, readItem),
      status: checklist.status === 'CONFORMITY' ? 'CONFORMITY' : 'NOT_CONFORMITY',
    };
  }

  /**
   * The files go through idOf, while the checklist is sent whole. The author and the condominium
   * are left out.
   */
  createBackObject(): Body {
    return {
      ...pick(this, [
        'comment',
        'executedAt',
        'value',
        'maintenanceAction',
        'checklist',
        'referenceExecutedAt',
      ]),
      files: this.files.map(idOf),
    };
  }
}

/**
 * Fills the gaps of one checklist entry: missing texts become empty and a missing status becomes
 * false, so an item with only a name counts as not in order.
 */
function readItem(value: unknown): ChecklistItem {
  const { item, status, obs } = reply(value);
  return { item: text(item), status: flag(status), obs: text(obs) };
}
