import { useState } from 'react';
import type {
  DeliveryFeePolicy,
  DeliveryPolicyGovernance,
  DeliveryPolicyRecord,
  PolicyNumberField,
} from './deliveryPolicy';
import type { ZonePriceDraftRow } from './deliveryPolicyDraft';
import { isPolicyLocked, NOTHING_EDITED, type PolicyEdit, type PolicyForm, policyForm } from './policyEdit';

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
  saved: DeliveryFeePolicy;
  record: DeliveryPolicyRecord;
  governance: DeliveryPolicyGovernance | undefined;
  isSaving: boolean;
  /** After every change, also one that takes the others back. */
  onChange: () => void;
};

export function usePolicyEdit({ saved, record, governance, isSaving, onChange }: Editing) {
  const [edit, setEdit] = useState<PolicyEdit>(NOTHING_EDITED);
  const isAllLocked = isPolicyLocked(record, governance);
  const isLocked = (field: string) => isAllLocked || Boolean(governance?.parameterLocks.includes(field));

  function change(next: (now: PolicyEdit) => PolicyEdit) {
    setEdit(next);
    onChange();
  }

  const fields: PolicyFields = {
    form: policyForm(saved, edit),
    governance,
    isLocked,
    isBlocked: (field) => isSaving || isLocked(field),
    setFields: (changed) => change((now) => ({ ...now, fields: { ...now.fields, ...changed } })),
    setInput: (field, text) => change((now) => ({ ...now, inputs: { ...now.inputs, [field]: text } })),
    setZoneRows: (zoneRows) => change((now) => ({ ...now, zoneRows })),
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
