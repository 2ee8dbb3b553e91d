/*
 * Reads the tenant's pages of manual payouts and sends the operator's actions on them. An action
 * goes out with an idempotency key, and is then recognised by comparing payout pages, for which
 * `proofOf` supplies the test. The read hook and the command build the page's key with the same
 * function, so both mean the same page.
 */
import { qk } from '@/core/queryKeys';
import type { Proof } from '@/core/runCommand';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import type { ManualTenantPayoutAction, ManualTenantPayoutPage } from './manualTenantPayouts';
import { mutateTenantManualPayout, readTenantManualPayouts } from './manualTenantPayouts.api';

/**
 * The page number comes last, after the prefix that `endsWithRead` names without a page.
 */
const pageKey = (page: number) => [...qk.finance.manualTenantPayouts(), String(page)];

export function useManualTenantPayouts(page: number) {
  return useSessionQuery({
    role: 'tenant',
    key: pageKey(page),
    read: (session) => readTenantManualPayouts(session, page),
  });
}

/**
 * Maps each answer to the event that it leaves in the payout's history. A new request is missing
 * here, as it has no payout id to look under.
 */
const eventOf = {
  CONFIRM_RECEIPT: 'RECEIPT_CONFIRMED',
  REJECT_RECEIPT: 'RECEIPT_REJECTED',
  DISPUTE_RECEIPT: 'RECEIPT_DISPUTED',
  CANCEL_REQUEST: 'REQUEST_CANCELED',
} as const;

/**
 * Tells how a page shows that the action went through. CANCEL_REQUEST on payout `p1` is done once
 * `p1` carries a REQUEST_CANCELED event. The same event on another payout does not count.
 */
function proofOf(action: ManualTenantPayoutAction): Proof<ManualTenantPayoutPage> {
  if (action.action !== 'REQUEST') {
    return {
      isDone: ({ items }) =>
        items.some(
          ({ id, events }) => id === action.payoutId && events.some((event) => event.action === eventOf[action.action]),
        ),
    };
  }
  // A request is known only by amount and currency, so the ids of all matching payouts are
  // returned. Amounts are compared as text: 5000 minor units match '5000', but not '05000'.
  const { amountMinor, currencyCode } = action;
  return {
    adds: ({ items }) =>
      items
        .filter(({ amount }) => String(amount.minor) === amountMinor && amount.currency === currencyCode)
        .map(({ id }) => id),
  };
}

type Step = {
  /** Id of the form. One form creates only one payout request, however often it is sent. */
  formId: string;
  action: ManualTenantPayoutAction;
};

/** `shown` is the page of payouts on view, with which later answers are compared. */
export function useMutateTenantManualPayout(shown: ManualTenantPayoutPage) {
  return useCommand<Step, ManualTenantPayoutPage>({
    role: 'tenant',
    // The name is the same for all actions and payouts, not one per payout.
    lock: () => 'operator-payouts',
    shownBy: pageKey(shown.page),
    plan: (session, { formId, action }) => ({
      record: action.action === 'REQUEST' ? 'operator payout request' : `operator payout ${action.payoutId}`,
      form: formId,
      intent: action,
      before: shown,
      read: () => readTenantManualPayouts(session, shown.page),
      send: async (before, keyFor) => {
        // The answer to the send is not used. `before` goes back unchanged, so a new state has to
        // come from a read.
        await mutateTenantManualPayout(session, { ...action, idempotencyKey: `manual-tenant:${keyFor(action)}` });
        return before;
      },
      ...proofOf(action),
    }),
    changes: () => [qk.finance.account()],
    endsWithRead: qk.finance.manualTenantPayouts(),
  });
}
