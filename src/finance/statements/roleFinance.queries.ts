import type { JsonRecord } from '@/core/coercion';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { driverPay } from './driverFinance';
import { merchantSettlements } from './merchantSettlements';
import type { SettlementQuery, SettlementStatementPayload } from './settlementAnswer';
import { tenantSummary } from './tenantFinance';

/** What the operator has earned, and what it owes its stores and drivers. */
export function useTenantFinance() {
  return useSessionQuery({ role: 'tenant', key: qk.finance.tenant(), read: tenantSummary });
}

/** What the store has earned in a period, and what of it the operator has paid. */
export function useMerchantFinance({ range, from, to }: SettlementQuery = {}) {
  const query = { range, from, to };
  return useSessionQuery({
    role: 'merchant',
    key: [...qk.finance.merchant(), query],
    read: (merchant) => merchantSettlements.merchantSummary(merchant, query),
  });
}

/** What the driver has earned, and which statements there are for it. */
export function useDriverFinance() {
  return useSessionQuery({ role: 'driver', key: qk.finance.driver(), read: driverPay.summary });
}

/** The earnings alone. */
export function useDriverEarnings() {
  return useSessionQuery({ role: 'driver', key: [...qk.finance.driver(), 'earnings'], read: driverPay.earnings });
}

/** Marks a statement as paid by the operator. The server gets all given details of the payment. */
export function useMarkMerchantStatementPaid() {
  return useStatementCommand((details: JsonRecord & { statementId: string }) => ({
    statementId: details.statementId,
    becomes: 'MARKED_PAID_BY_TENANT_PENDING_STORE_CONFIRM',
    send: (merchant) => merchantSettlements.markMerchantStatementPaid(merchant, details.statementId, details),
  }));
}

/** Confirms that the store has received the money of a statement. */
export function useConfirmMerchantStatement() {
  return useStatementCommand((statementId: string) => ({
    statementId,
    becomes: 'CONFIRMED_RECEIVED_BY_STORE',
    send: (merchant) => merchantSettlements.confirmMerchantStatement(merchant, statementId),
  }));
}

type StatementCommand = {
  statementId: string;
  becomes: SettlementStatementPayload['status'];
  send: (merchant: MobileSession) => Promise<void>;
};

function useStatementCommand<Input>(commandFor: (input: Input) => StatementCommand) {
  return useCommand<Input, string | undefined>({
    role: 'merchant',
    plan: (merchant, input) => {
      const { statementId, becomes, send } = commandFor(input);
      return {
        record: `statement ${statementId}`,
        intent: becomes,
        before: undefined,
        send: async () => {
          await send(merchant);
          return becomes;
        },
        read: () => merchantSettlements.merchantStatementStatus(merchant, statementId),
        isDone: (status) => status === becomes,
      };
    },
    changes: () => [qk.finance.merchant(), qk.finance.account(), qk.finance.settlements()],
    endsWithRead: qk.finance.merchant(),
  });
}
