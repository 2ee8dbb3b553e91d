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
  type PolicyInputs,
  policyInputValues,
  policyNumberFault,
  type ZonePriceDraftRow,
  zonePriceDraftRows,
} from './deliveryPolicyDraft';

/**
 * What the person has changed in a policy. All else follows the saved one, so that a read that runs again takes nothing
 * away, and a colleague's new version shows beside what was typed.
 */
export type PolicyEdit = {
  /** Edited in place of the saved policy. */
  start?: DeliveryFeePolicy;
  fields: Partial<DeliveryFeePolicy>;
  inputs: Partial<PolicyInputs>;
  zones?: ZoneEdit;
  /** As typed; blank for now. */
  effectiveDate: string;
};

/** The prices from zone to zone, beside those that were saved when the person changed them. */
type ZoneEdit = { rows: ZonePriceDraftRow[]; before: ZonePriceDraftRow[] };

export const NOTHING_EDITED: PolicyEdit = { fields: {}, inputs: {}, effectiveDate: '' };

export function isEdited(edit: PolicyEdit): boolean {
  return JSON.stringify(edit) !== JSON.stringify(NOTHING_EDITED);
}

type PolicyForm = { policy: DeliveryFeePolicy; inputs: PolicyInputs; zoneRows: ZonePriceDraftRow[] };

export function policyForm(saved: DeliveryFeePolicy, { start = saved, fields, inputs, zones }: PolicyEdit): PolicyForm {
  const savedRows = zonePriceDraftRows(start);
  return {
    policy: { ...start, ...fields },
    inputs: { ...policyInputValues(start), ...inputs },
    zoneRows: zones ? withSavedSince(zones, savedRows) : savedRows,
  };
}

const wayOf = ({ originZoneId, destinationZoneId }: ZonePriceDraftRow) => `${originZoneId} ${destinationZoneId}`;
const byWay = (rows: ZonePriceDraftRow[]) => new Map(rows.map((row) => [wayOf(row), row]));

/** What a colleague has saved since comes along, but for the ways that the person has priced anew or taken out. */
function withSavedSince({ rows, before }: ZoneEdit, now: ZonePriceDraftRow[]): ZonePriceDraftRow[] {
  if (JSON.stringify(before) === JSON.stringify(now)) return rows;
  const [own, earlier, saved] = [byWay(rows), byWay(before), byWay(now)];
  const isUntouched = (row: ZonePriceDraftRow) => earlier.get(wayOf(row))?.fee === row.fee;
  return [
    ...rows.flatMap((row) => (isUntouched(row) ? (saved.get(wayOf(row)) ?? []) : row)),
    ...now.filter((row) => !earlier.has(wayOf(row)) && !own.has(wayOf(row))),
  ];
}

type Draft = { draft: DeliveryFeePolicy; fault?: undefined } | { draft?: undefined; fault: string };

/** The policy that the form stands for, or why it cannot be saved. */
export function policyDraft(form: PolicyForm, governance: DeliveryPolicyGovernance | undefined): Draft {
  try {
    return { draft: buildDeliveryPolicyDraft(form.policy, form.inputs, form.zoneRows, governance) };
  } catch (fault) {
    return { fault: (fault as Error).message };
  }
}

/** The first number that keeps the form from being saved. It may belong to another mode and not be on view. */
export function faultyNumber({ inputs }: PolicyForm, governance: DeliveryPolicyGovernance | undefined) {
  return policyNumberFields.find((name) => policyNumberFault(name, inputs[name], governance?.parameterRanges?.[name]));
}

/** What the next version is compared with. */
export function savedPolicy({ latest, effective, authorizedDefaults }: DeliveryPolicyRecord) {
  return latest?.policy ?? effective?.policy ?? authorizedDefaults ?? undefined;
}

/** A version that has been saved, but does not apply yet at that moment. */
export function scheduledVersion({ latest, history }: DeliveryPolicyRecord, moment: number) {
  return history.find(
    ({ version, effectiveFrom }) => version === latest?.version && Date.parse(effectiveFrom) > moment,
  );
}

/** What the form begins with. An operator that has saved nothing yet may get a proposal. */
export function firstPolicy(record: DeliveryPolicyRecord) {
  return savedPolicy(record) ?? record.initialProfile ?? undefined;
}

/** The operator can change nothing here. */
function isPolicyLocked({ latest }: DeliveryPolicyRecord, governance: DeliveryPolicyGovernance | undefined) {
  return !governance?.allowTenantOverrides || latest?.draftAuthorized === false;
}

export function offeredModes(policy: DeliveryFeePolicy, governance: DeliveryPolicyGovernance | undefined) {
  const allowed = governance?.allowedModes ?? policy.allowedModes ?? [];
  return pricingModes.filter((mode) => allowed.includes(mode));
}

/** Anything else the platform may read in its own way, such as 3/4 as the fourth of March. */
const MOMENT = /^([0-9]{4}-[0-9]{2}-[0-9]{2})T[0-9]{2}:[0-9]{2}(?::[0-9]{2}(?:\.[0-9]+)?)?(?:Z|[+-][0-9]{2}:[0-9]{2})$/;

/** The platform takes the 31st of a shorter month for a day of the next one. */
function isDay(text: string): boolean {
  const day = new Date(`${text}T00:00:00Z`);
  return !Number.isNaN(day.getTime()) && day.toISOString().startsWith(text);
}

/** From when a version applies: null for now, nothing for a text without a time zone or without a time. */
export function readEffectiveDate(typed: string): string | null | undefined {
  const text = normalizedNumericInput(typed).toUpperCase().replace(' ', 'T');
  if (text === '') return null;
  const [, day = ''] = MOMENT.exec(text) ?? [];
  const moment = new Date(text);
  return isDay(day) && !Number.isNaN(moment.getTime()) ? moment.toISOString() : undefined;
}

/** What every part of the editor needs: the form as it stands, what may be changed in it, and how. */
export type PolicyFields = {
  form: PolicyForm;
  governance: DeliveryPolicyGovernance | undefined;
  isBlocked: (field: string) => boolean;
  /** By the platform, not only for as long as something is being saved. */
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
  /** After every change, also one that takes the others back. */
  onChange: () => void;
};

/** The form as it stands, with the ways to change it. */
export function policyEditing({ edit, onEdit, saved, record, governance, isSaving, onChange }: Editing) {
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
    /** Without a policy, back to the saved one. */
    startFrom: (start?: DeliveryFeePolicy) => change(() => ({ ...NOTHING_EDITED, start })),
  };
}
