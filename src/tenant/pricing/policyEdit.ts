import { normalizedNumericInput } from '@/ui/input/digits';
import {
  type DeliveryFeePolicy,
  type DeliveryPolicyGovernance,
  type DeliveryPolicyRecord,
  type PolicyNumberField,
  policyNumberFields,
  pricingModes,
} from './deliveryPolicy';
import {
  buildDeliveryPolicyDraft,
  deliveryPolicyDiff,
  type PolicyInputs,
  policyInputValues,
  policyNumberFault,
  type ZonePriceDraftRow,
  zonePriceDraftRows,
} from './deliveryPolicyDraft';

/**
 * The user's changes to a policy. All other fields follow the saved policy, so that a new read loses no changes and a
 * colleague's new values appear beside them.
 */
export type PolicyEdit = {
  /** A policy to start from instead of the saved one. */
  start?: DeliveryFeePolicy;
  fields: Partial<DeliveryFeePolicy>;
  inputs: Partial<PolicyInputs>;
  zones?: ZoneEdit;
  /** As typed. Empty if the version takes effect at once. */
  effectiveDate: string;
};

/** The changed zone prices, and the saved ones from when the user changed them. */
type ZoneEdit = { rows: ZonePriceDraftRow[]; before: ZonePriceDraftRow[] };

export const NOTHING_EDITED: PolicyEdit = { fields: {}, inputs: {}, effectiveDate: '' };

/** Whether something in the form is not saved. What was typed back to its saved value is no change. */
export function isEdited(
  edit: PolicyEdit,
  saved: DeliveryFeePolicy | undefined,
  governance: DeliveryPolicyGovernance | undefined,
): boolean {
  const draft = saved && policyDraft(policyForm(saved, edit), governance).draft;
  if (draft) return deliveryPolicyDiff(saved, draft).length > 0 || edit.effectiveDate.trim() !== '';
  // Even the saved policy may not be valid any more, so the texts in the form are compared.
  const typed = (one: PolicyEdit) => JSON.stringify(saved ? [policyForm(saved, one), one.effectiveDate] : one);
  return typed(edit) !== typed(NOTHING_EDITED);
}

type PolicyForm = { policy: DeliveryFeePolicy; inputs: PolicyInputs; zoneRows: ZonePriceDraftRow[] };

export function policyForm(saved: DeliveryFeePolicy, { start = saved, fields, inputs, zones }: PolicyEdit): PolicyForm {
  const savedRows = zonePriceDraftRows(start);
  return {
    policy: { ...start, ...fields },
    inputs: { ...policyInputValues(start), ...inputs },
    zoneRows: zones ? mergeZonePrices(zones, savedRows) : savedRows,
  };
}

const routeOf = ({ originZoneId, destinationZoneId }: ZonePriceDraftRow) => `${originZoneId} ${destinationZoneId}`;
const byRoute = (rows: ZonePriceDraftRow[]) => new Map(rows.map((row) => [routeOf(row), row]));

/**
 * Merges the zone prices of the form with those that a colleague has saved since. Routes that the user has changed or
 * removed stay so; all others follow the saved policy.
 */
function mergeZonePrices({ rows, before }: ZoneEdit, now: ZonePriceDraftRow[]): ZonePriceDraftRow[] {
  if (JSON.stringify(before) === JSON.stringify(now)) return rows;
  const [own, earlier, saved] = [byRoute(rows), byRoute(before), byRoute(now)];
  const isUntouched = (row: ZonePriceDraftRow) => earlier.get(routeOf(row))?.fee === row.fee;
  return [
    ...rows.flatMap((row) => (isUntouched(row) ? (saved.get(routeOf(row)) ?? []) : row)),
    ...now.filter((row) => !earlier.has(routeOf(row)) && !own.has(routeOf(row))),
  ];
}

type Draft = { draft: DeliveryFeePolicy; fault?: undefined } | { draft?: undefined; fault: string };

/** The policy in the form, or why it cannot be saved. */
export function policyDraft(form: PolicyForm, governance: DeliveryPolicyGovernance | undefined): Draft {
  try {
    return { draft: buildDeliveryPolicyDraft(form.policy, form.inputs, form.zoneRows, governance) };
  } catch (fault) {
    return { fault: (fault as Error).message };
  }
}

/** The first invalid number field. The current mode may hide it. */
export function faultyNumber({ inputs }: PolicyForm, governance: DeliveryPolicyGovernance | undefined) {
  return policyNumberFields.find((name) => policyNumberFault(name, inputs[name], governance?.parameterRanges?.[name]));
}

/** The saved policy that a draft is compared with. */
export function savedPolicy({ latest, effective, authorizedDefaults }: DeliveryPolicyRecord) {
  return latest?.policy ?? effective?.policy ?? authorizedDefaults ?? undefined;
}

/** The latest saved version, if it takes effect only after the given time. */
export function scheduledVersion({ latest, history }: DeliveryPolicyRecord, moment: number) {
  return history.find(
    ({ version, effectiveFrom }) => version === latest?.version && Date.parse(effectiveFrom) > moment,
  );
}

/** The policy that the form starts with. An operator that has saved none may get a proposal from the server. */
export function firstPolicy(record: DeliveryPolicyRecord) {
  return savedPolicy(record) ?? record.initialProfile ?? undefined;
}

/** Whether the operator can change nothing in this policy. */
function isPolicyLocked({ latest }: DeliveryPolicyRecord, governance: DeliveryPolicyGovernance | undefined) {
  return !governance?.allowTenantOverrides || latest?.draftAuthorized === false;
}

export function offeredModes(policy: DeliveryFeePolicy, governance: DeliveryPolicyGovernance | undefined) {
  const allowed = governance?.allowedModes ?? policy.allowedModes ?? [];
  return pricingModes.filter((mode) => allowed.includes(mode));
}

/** The accepted format. Others depend on the platform: it may read 3/4 as the fourth of March. */
const MOMENT = /^([0-9]{4}-[0-9]{2}-[0-9]{2})T[0-9]{2}:[0-9]{2}(?::[0-9]{2}(?:\.[0-9]+)?)?(?:Z|[+-][0-9]{2}:[0-9]{2})$/;

/** Whether the day exists. `Date` alone would read 31 February as a day in March. */
function isDay(text: string): boolean {
  const day = new Date(`${text}T00:00:00Z`);
  return !Number.isNaN(day.getTime()) && day.toISOString().startsWith(text);
}

/**
 * Start time of a version as ISO text. Null for an empty field, undefined if the time or its time zone is missing or
 * invalid.
 */
export function readEffectiveDate(typed: string): string | null | undefined {
  const text = normalizedNumericInput(typed).toUpperCase().replace(' ', 'T');
  if (text === '') return null;
  const [, day = ''] = MOMENT.exec(text) ?? [];
  const moment = new Date(text);
  return isDay(day) && !Number.isNaN(moment.getTime()) ? moment.toISOString() : undefined;
}

/** The form with the functions that change it, for every part of the editor. */
export type PolicyFields = {
  form: PolicyForm;
  governance: DeliveryPolicyGovernance | undefined;
  isBlocked: (field: string) => boolean;
  /** Whether the platform has locked the field. `isBlocked` is also true while a save is under way. */
  isLocked: (field: string) => boolean;
  setFields: (changed: Partial<DeliveryFeePolicy>) => void;
  setInput: (field: PolicyNumberField, text: string) => void;
  setZoneRows: (rows: ZonePriceDraftRow[]) => void;
};

type Editing = {
  edit: PolicyEdit;
  onEdit: (next: (now: PolicyEdit) => PolicyEdit) => void;
  saved: DeliveryFeePolicy;
  record: DeliveryPolicyRecord;
  governance: DeliveryPolicyGovernance | undefined;
  isSaving: boolean;
  /** Called after every change, including a reset. */
  onChange: () => void;
};

/** The state of the editor, derived from the user's changes, with the functions that change it. */
export function policyEditorState({ edit, onEdit, saved, record, governance, isSaving, onChange }: Editing) {
  const isAllLocked = isPolicyLocked(record, governance);
  const isLocked = (field: string) => isAllLocked || Boolean(governance?.parameterLocks.includes(field));

  function change(next: (now: PolicyEdit) => PolicyEdit) {
    onEdit(next);
    onChange();
  }

  const fields: PolicyFields = {
    form: policyForm(saved, edit),
    governance,
    isLocked,
    isBlocked: (field) => isSaving || isLocked(field),
    setFields: (changed) => change((now) => ({ ...now, fields: { ...now.fields, ...changed } })),
    setInput: (field, text) => change((now) => ({ ...now, inputs: { ...now.inputs, [field]: text } })),
    setZoneRows: (rows) =>
      change((now) => ({ ...now, zones: { rows, before: zonePriceDraftRows(now.start ?? saved) } })),
  };
  return {
    fields,
    isAllLocked,
    effectiveDate: edit.effectiveDate,
    setEffectiveDate: (effectiveDate: string) => change((now) => ({ ...now, effectiveDate })),
    /** Discards all changes and starts from the given policy, or from the saved one. */
    startFrom: (start?: DeliveryFeePolicy) => change(() => ({ ...NOTHING_EDITED, start })),
  };
}
