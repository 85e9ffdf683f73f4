import { changedMembers } from '../../models/changes';
import type { GeneralParams } from '../../models/condo-settings';
import { Contact } from '../../models/contact';
import { DEFAULT_MAX_DAYS, liberationSettings, VISITOR_FIELDS_LABEL } from '../../models/liberation-settings';
import { labelOf } from '../../models/read';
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

/** The rules as they are stored now, with what the user has changed in the form since it was `opened`. */
export function withEdits(stored: Stored, draft: SettingsDraft, opened: SettingsDraft): Stored {
  const now = settingsDraft(stored);
  return applyDraft(stored, {
    ...now,
    ...changedMembers(draft, opened),
    fields: withEditedRows(now.fields, draft.fields, opened.fields),
    types: withEditedRows(now.types, draft.types, opened.types),
  });
}

function withEditedRows<Row extends { key: string }>(now: Row[], rows: Row[], opened: Row[]): Row[] {
  const edited = Object.values(changedMembers(rows, opened)) as Row[];
  return now.map(row => edited.find(({ key }) => key === row.key) ?? row);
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
