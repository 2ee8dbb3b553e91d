import { normalizedNumericInput } from '@/ui/input/digits';
import {
  type DeliveryFeePolicy,
  type DeliveryPolicyGovernance,
  type DeliveryPolicyRecord,
  pricingModes,
} from './deliveryPolicy';
import {
  buildDeliveryPolicyDraft,
  type PolicyInputs,
  policyInputValues,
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
  zoneRows?: ZonePriceDraftRow[];
  /** As typed; blank for now. */
  effectiveDate: string;
};

export const NOTHING_EDITED: PolicyEdit = { fields: {}, inputs: {}, effectiveDate: '' };

export type PolicyForm = { policy: DeliveryFeePolicy; inputs: PolicyInputs; zoneRows: ZonePriceDraftRow[] };

export function policyForm(
  saved: DeliveryFeePolicy,
  { start = saved, fields, inputs, zoneRows }: PolicyEdit,
): PolicyForm {
  return {
    policy: { ...start, ...fields },
    inputs: { ...policyInputValues(start), ...inputs },
    zoneRows: zoneRows ?? zonePriceDraftRows(start),
  };
}

/** Nothing while the form cannot be saved. */
export function policyDraft(form: PolicyForm, governance: DeliveryPolicyGovernance | undefined) {
  try {
    return buildDeliveryPolicyDraft(form.policy, form.inputs, form.zoneRows, governance);
  } catch {
    return undefined;
  }
}

/** What the next version is compared with. */
export function savedPolicy({ latest, effective, authorizedDefaults }: DeliveryPolicyRecord) {
  return latest?.policy ?? effective?.policy ?? authorizedDefaults ?? undefined;
}

/** What the form begins with. An operator that has saved nothing yet may get a proposal. */
export function firstPolicy(record: DeliveryPolicyRecord) {
  return savedPolicy(record) ?? record.initialProfile ?? undefined;
}

/** The operator can change nothing here. */
export function isPolicyLocked({ latest }: DeliveryPolicyRecord, governance: DeliveryPolicyGovernance | undefined) {
  return !governance?.allowTenantOverrides || latest?.draftAuthorized === false;
}

export function offeredModes(policy: DeliveryFeePolicy, governance: DeliveryPolicyGovernance | undefined) {
  const allowed = governance?.allowedModes ?? policy.allowedModes ?? [];
  return pricingModes.filter((mode) => allowed.includes(mode));
}

/** From when a version applies: null for now, nothing for a text without a time zone or without a time. */
export function readEffectiveDate(typed: string): string | null | undefined {
  const text = normalizedNumericInput(typed);
  if (text === '') return null;
  const moment = new Date(text);
  const hasZone = /(?:z|[+-][0-9]{2}:[0-9]{2})$/i.test(text);
  return hasZone && !Number.isNaN(moment.getTime()) ? moment.toISOString() : undefined;
}
