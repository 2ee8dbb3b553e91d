import { z } from 'zod';
import { optionalString } from '@/core/coercion';
import { figure, flag, optionalText, textId, texts } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { optionalMinorUnits, withMoney } from '@/core/money';

// The account that a driver, a store or an operator has with the platform. The server computes all sums. An answer
// without balances or transactions is an error, because it would look like an empty account, and so is one with a
// damaged balance: screens would take that of another currency, or earnings without the debts, for it. Any other
// damaged record in a list is left out.

const balance = z
  .object({
    currencyCode: z.string(),
    availableMinor: optionalMinorUnits,
    pendingMinor: optionalMinorUnits,
    heldMinor: optionalMinorUnits,
    inTransferMinor: optionalMinorUnits,
    paidMinor: optionalMinorUnits,
    refundedMinor: optionalMinorUnits,
    outstandingMinor: optionalMinorUnits,
    grossRevenueMinor: optionalMinorUnits,
    totalReceivablesMinor: optionalMinorUnits,
    totalPayablesMinor: optionalMinorUnits,
    merchantPayablesMinor: optionalMinorUnits,
    driverPayablesMinor: optionalMinorUnits,
    platformFeesMinor: optionalMinorUnits,
    refundsAndAdjustmentsMinor: optionalMinorUnits,
    netFinancialPositionMinor: optionalMinorUnits,
    amountDueMinor: optionalMinorUnits,
  })
  .transform(withMoney);

const journalEntry = z.object({
  account: z.object({ name: optionalText }).catch({ name: undefined }),
  componentType: optionalText,
  description: optionalText,
  direction: z.enum(['DEBIT', 'CREDIT']).catch('CREDIT'),
  amountMinor: optionalMinorUnits,
});

const journal = z.object({
  businessEvent: optionalText,
  status: optionalText,
  createdAt: optionalText,
  entries: listOf(journalEntry),
});

const transaction = z
  .object({
    id: z.string(),
    transactionType: z.string().catch(''),
    sourceType: optionalText,
    sourceId: optionalText,
    orderId: optionalText,
    createdAt: optionalText,
    /** Negative if the transaction has reduced the balance. */
    amountMinor: optionalMinorUnits,
    currencyCode: z.string(),
    status: z.string().catch(''),
    reconciliation: z.object({ status: optionalText }).optional().catch(undefined),
    journals: listOf(journal),
  })
  .transform(({ journals, ...rest }) => ({
    ...withMoney(rest),
    journals: journals.map(({ entries, ...about }) => ({
      ...about,
      entries: entries.map((entry) => withMoney({ ...entry, currencyCode: rest.currencyCode })),
    })),
  }));

const destination = z.object({
  maskedDestination: optionalText,
  institutionName: optionalText,
  provider: optionalText,
  accountType: optionalText,
});

const payout = z
  .object({
    id: z.string(),
    amountMinor: optionalMinorUnits,
    currencyCode: z.string(),
    /** Any text, so that a status unknown to the app does not remove the payout. "CANCELED" has one L here. */
    status: z.string(),
    beneficiaryType: optionalText,
    requestedAt: optionalText,
    createdAt: optionalText,
    scheduledAt: optionalText,
    cancelAvailable: flag,
    destination: destination.optional().catch(undefined),
  })
  .transform(withMoney);
export type FinancialPayout = z.infer<typeof payout>;

/** An account at a payout provider. If `exists` is false, it stands for one that could be opened. */
const providerAccount = destination
  .extend({
    id: textId.catch(''),
    exists: flag,
    eligible: flag,
    mode: optionalText,
    ownerType: optionalText,
    ownerDisplayName: optionalText,
    tenantDisplayName: optionalText,
    countryCode: optionalText,
    verificationStatus: optionalText,
    onboardingStatus: optionalText,
    accountStatus: optionalText,
    payoutReady: flag,
    payoutsEnabled: flag,
    payoutRequestEnabled: flag,
    primaryCurrencies: z.unknown().optional(),
    supportedCurrencies: texts,
    settlementCurrency: optionalText,
    defaultDestination: flag,
    requirementsDue: texts,
    lastProviderSyncAt: optionalText,
    capabilities: z.object({ supportsDestinationDisable: flag }).catch({ supportsDestinationDisable: false }),
    updateAvailable: flag,
  })
  .transform((account) => ({ ...account, primaryCurrencies: primaryCurrenciesOf(account) }));

type Destination = {
  primaryCurrencies?: unknown;
  defaultDestination: boolean;
  settlementCurrency?: string | undefined;
};

/**
 * Currencies that are paid out to this account first. Older records have only a flag and a settlement currency instead.
 */
function primaryCurrenciesOf({ primaryCurrencies, defaultDestination, settlementCurrency }: Destination): string[] {
  if (Array.isArray(primaryCurrencies)) return primaryCurrencies.flatMap((code) => optionalString(code) ?? []);
  return defaultDestination && settlementCurrency ? [settlementCurrency] : [];
}

const activityPoint = z
  .object({
    /** A calendar day, such as "2026-05-31". */
    date: z.string(),
    currencyCode: z.string(),
    amountMinor: optionalMinorUnits,
    transactionCount: figure,
  })
  .transform(withMoney);

/** The operator's profit from one delivered order. */
const settlementOrder = z
  .object({
    orderId: z.string(),
    finalizedAt: optionalText,
    currencyCode: z.string(),
    totalMinor: optionalMinorUnits,
    breakdown: z
      .object({
        merchantBaseMinor: optionalMinorUnits,
        tenantProductMarkupMinor: optionalMinorUnits,
        platformRevenueMinor: optionalMinorUnits,
        tenantProductNetMinor: optionalMinorUnits,
        deliveryFeeMinor: optionalMinorUnits,
      })
      .optional()
      .catch(undefined),
  })
  .transform(({ breakdown, ...order }) => ({
    ...withMoney(order),
    breakdown: breakdown && withMoney({ ...breakdown, currencyCode: order.currencyCode }),
  }));

const snapshot = z.object({
  balances: z.array(balance),
  transactions: listAnswer(transaction),
  payouts: listOf(payout),
  providerAccount: providerAccount.optional().catch(undefined),
  providerAccounts: listOf(providerAccount),
  activityTrend: listOf(activityPoint),
  pageInfo: z
    .object({ page: figure, totalPages: figure, hasNext: flag, hasPrevious: flag })
    .optional()
    .catch(undefined),
  generatedAt: optionalText,
  settlementOrders: listOf(settlementOrder),
});

export type FinancialV2Snapshot = z.infer<typeof snapshot>;
export type FinancialBalance = FinancialV2Snapshot['balances'][number];
export type FinancialTransaction = FinancialV2Snapshot['transactions'][number];

/**
 * The entries of all journals of a transaction. Their index serves as id, since each journal numbers its entries from
 * 1.
 */
export function journalEntriesOf({ journals }: Pick<FinancialTransaction, 'journals'>) {
  return journals.flatMap(({ entries }) => entries).map((entry, index) => ({ ...entry, id: String(index) }));
}

export const financialOverviewSchema = z.object({ financialV2: snapshot });

/** Selects transactions. Without filters, the latest ones in all currencies. */
export type FinancialOverviewFilters = {
  currency?: string;
  status?: string;
  /** Start of the period as ISO 8601 text. */
  from?: string;
  to?: string;
  search?: string;
  page?: number;
  take?: number;
};

/** One report for each month that has ended. */
export const financialReportsSchema = z.object({
  reports: listAnswer(z.object({ id: z.string(), periodKey: z.string(), transactionCount: figure })),
});

export const financialPayoutMethodsSchema = z.object({
  destinations: listAnswer(
    z.object({
      id: z.string(),
      destinationType: z.enum(['BANK_ACCOUNT', 'PAYOUT_CARD', 'DIGITAL_WALLET', 'PAYPAL_ACCOUNT']),
      status: z.string(),
      connectable: flag,
      connectionCount: figure,
      addAnotherAllowed: flag,
      requestable: flag,
      supportedCurrencies: texts,
    }),
  ),
  currencies: texts,
});
export type FinancialPayoutMethods = z.output<typeof financialPayoutMethodsSchema>;
