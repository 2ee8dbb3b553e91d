import type { DirectRequest } from '@/business/directRequests/directRequest';
import { readMinorAmount } from '@/ui/input/digits';
import { readRuleValue } from '../feeRule';
import type { DirectRequestAction } from '../tenantRequests.queries';

export const feeRules = ['DEFAULT', 'FIXED', 'PERCENT', 'MANUAL'] as const;

/** What the operator has typed and chosen for a request, and the version of the request that it was based on. */
export type RequestDraft = {
  baseQuote: string;
  rule: (typeof feeRules)[number];
  ruleValue: string;
  manualFee: string;
  quoteNotes: string;
  status?: string;
  accountingNotes: string;
  collected: string;
  version?: string;
};

export const emptyDraft: RequestDraft = {
  baseQuote: '',
  rule: 'DEFAULT',
  ruleValue: '',
  manualFee: '',
  quoteNotes: '',
  accountingNotes: '',
  collected: '',
};

const { baseQuote, rule, ruleValue, manualFee, quoteNotes, collected, accountingNotes } = emptyDraft;
/**
 * Fields that are emptied after each action. Notes on a status stay, as they are also sent with the cash that is
 * recorded next.
 */
export const blankAfter: Record<DirectRequestAction['action'], Partial<RequestDraft>> = {
  under_review: {},
  quote: { baseQuote, rule, ruleValue, manualFee, quoteNotes },
  status: {},
  collect_cod: { collected, accountingNotes },
};

/**
 * The typed amount in minor units. Undefined for an empty field, so that nobody offers something for free by mistake.
 */
function readCents(typed: string): number | undefined {
  const minor = readMinorAmount(typed, 2);
  return minor === undefined ? undefined : Number(minor);
}

const based = ({ updatedAt }: DirectRequest, { version }: RequestDraft) => ({
  expectedUpdatedAt: version ?? updatedAt,
});

export function startReview(request: DirectRequest, draft: RequestDraft): DirectRequestAction {
  return { action: 'under_review', ...based(request, draft), isDone: ({ status }) => status === 'UNDER_REVIEW' };
}

/** The quote to send, or undefined when the price or the fee cannot be read. */
export function quote(request: DirectRequest, draft: RequestDraft): DirectRequestAction | undefined {
  const { rule, ruleValue, manualFee, quoteNotes } = draft;
  const baseQuoteAmountCents = readCents(draft.baseQuote);
  const fee = feeOf();
  if (baseQuoteAmountCents === undefined || !fee) return undefined;
  return {
    action: 'quote',
    ...based(request, draft),
    payload: { baseQuoteAmountCents, quoteNotes, ...fee },
    isDone: (now, before) =>
      now.updatedAt !== before.updatedAt &&
      now.customerApprovalState === 'PENDING' &&
      now.baseQuote?.minor === BigInt(baseQuoteAmountCents),
  };

  function feeOf() {
    if (rule === 'DEFAULT') return {};
    if (rule === 'MANUAL') {
      const manualDeliveryFeeCents = readCents(manualFee);
      return manualDeliveryFeeCents === undefined ? undefined : { overrideRuleType: rule, manualDeliveryFeeCents };
    }
    const overrideRuleValue = readRuleValue({ type: rule, value: ruleValue });
    return overrideRuleValue === undefined ? undefined : { overrideRuleType: rule, overrideRuleValue };
  }
}

export function applyStatus(request: DirectRequest, draft: RequestDraft, status: string): DirectRequestAction {
  return {
    action: 'status',
    ...based(request, draft),
    payload: { status, accountingNotes: draft.accountingNotes },
    isDone: (now) => now.status === status,
  };
}

/** The cash to record, or undefined when the amount cannot be read. */
export function collectCash(request: DirectRequest, draft: RequestDraft): DirectRequestAction | undefined {
  const amountCents = readCents(draft.collected);
  if (amountCents === undefined) return undefined;
  return {
    action: 'collect_cod',
    ...based(request, draft),
    payload: { amountCents, accountingNotes: draft.accountingNotes },
    // The amount is compared too, as a colleague may have recorded another one.
    isDone: ({ codCollectionStatus, codCollected }) =>
      codCollectionStatus === 'COLLECTED' && codCollected?.minor === BigInt(amountCents),
  };
}
