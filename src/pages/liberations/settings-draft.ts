import type { GeneralParams } from '../../models/condo-settings';
import { Contact } from '../../models/contact';
import { DEFAULT_MAX_DAYS, liberationSettings, VISITOR_FIELDS_LABEL } from '../../models/liberation-settings';
import { type Body, labelOf } from '../../models/read';
import { compareTexts } from '../../util/words';

type Stored = GeneralParams['accessLiberation'];

const SELF_REGISTRATION = ['visitorSelfRegistration', 'visitorSelfRegistrationFromQrCode'] as const;

export type SettingsDraft = ReturnType<typeof settingsDraft>;

/** What the form of the rules for visitors holds. The type VISITOR is left out: it can't be switched off. */
export function settingsDraft(accessLiberation: Stored) {
  const settings = liberationSettings({ generalParams: { accessLiberation } });
  const { maxDays, useShouldCall, visitorSelfRegistration, visitorSelfRegistrationFromQrCode } = settings;
  return {
    maxDays: maxDays === DEFAULT_MAX_DAYS ? null : maxDays,
    useShouldCall,
    visitorSelfRegistration,
    visitorSelfRegistrationFromQrCode,
    fields: Object.entries(settings.availableFields).map(([key, rule]) => ({
      key,
      label: labelOf(VISITOR_FIELDS_LABEL, key),
      ...rule,
      /** Made unavailable in this form. Its switch for "required" is then disabled. */
      switchedOff: false,
    })),
    types: Object.entries(settings.availableVisitorTypes)
      .filter(([key]) => key !== 'VISITOR')
      .map(([key, active]) => ({ key, label: labelOf(Contact.TYPES_LABEL, key), active }))
      .sort((a, b) => compareTexts(a.label, b.label)),
  };
}

/** Each rule of the form as a member of its own, so that those that the user has changed can be told from the others. */
export function rulesOf({ fields, types, ...others }: SettingsDraft): Body {
  return { ...others, ...Object.fromEntries([...fields, ...types].map(row => [row.key, row])) };
}

/** The rules as they are stored now, with those that the user has changed in the form. */
export function withEdits(stored: Stored, changes: Body): Stored {
  const now = settingsDraft(stored);
  const withChanged = <Row extends { key: string }>(rows: Row[]) =>
    rows.map(row => (changes[row.key] as Row | undefined) ?? row);
  return applyDraft(stored, {
    ...now,
    ...changes,
    fields: withChanged(now.fields),
    types: withChanged(now.types),
  });
}

/**
 * The stored rules with the changes of the form. Rules that the form doesn't show are kept. A flag that was never stored is
 * added only when it is switched on.
 */
function applyDraft(stored: Stored, draft: SettingsDraft): Stored {
  const flags = SELF_REGISTRATION.filter(key => draft[key] || stored?.[key] !== undefined);
  const fields = draft.fields.map(({ key, available, required, switchedOff }) => [
    key,
    switchedOff ? { available } : { available, required },
  ]);
  return {
    ...stored,
    maxDays: draft.maxDays || DEFAULT_MAX_DAYS,
    useShouldCall: draft.useShouldCall,
    ...Object.fromEntries(flags.map(key => [key, draft[key]])),
    availableFields: { ...stored?.availableFields, ...Object.fromEntries(fields) },
    availableVisitorTypes: {
      ...(stored?.availableVisitorTypes ?? { VISITOR: true }),
      ...Object.fromEntries(draft.types.map(({ key, active }) => [key, active])),
    },
  };
}
