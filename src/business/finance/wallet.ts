/*
 * Reads the account overview of whoever is signed in and maps its balances and transactions. Both
 * public methods go through readOverview, which asks the same endpoint and differs only in how
 * many entries it requests. Missing or unreadable parts become zeros, default texts or empty
 * lists.
 */
import { call } from '@/core/call';
import { asArray, asRecord, asString, centsToAmount, normalizeCurrency, optionalString } from '@/core/coercion';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';

type WalletTransaction = ReturnType<typeof mapWalletTransaction>;

/**
 * Works for undefined too, which balance() relies on for its fallback. An amount that is missing
 * reads as 0, so the result does not tell an absent amount from a real zero.
 */
export function mapWalletBalance(payload: unknown) {
  const balance = asRecord(payload);
  return {
    currency: normalizeCurrency(balance.currencyCode),
    available: centsToAmount(balance.availableMinor),
    pending: centsToAmount(balance.pendingMinor),
    held: centsToAmount(balance.heldMinor),
    inTransfer: centsToAmount(balance.inTransferMinor),
    paid: centsToAmount(balance.paidMinor),
    refunded: centsToAmount(balance.refundedMinor),
    outstanding: centsToAmount(balance.outstandingMinor),
  };
}

/**
 * Only the type has a text to fall back on. The optional fields stay undefined when the server
 * leaves them out, and a missing id or date becomes an empty text.
 */
export function mapWalletTransaction(payload: unknown) {
  const transaction = asRecord(payload);
  return {
    id: asString(transaction.id),
    type: asString(transaction.transactionType, 'FINANCIAL_ACTIVITY'),
    amount: centsToAmount(transaction.amountMinor),
    currency: normalizeCurrency(transaction.currencyCode),
    referenceId: optionalString(transaction.sourceId),
    status: optionalString(transaction.status),
    postingStatus: optionalString(transaction.postingStatus),
    reconciliationStatus: optionalString(asRecord(transaction.reconciliation).status),
    createdAt: asString(transaction.createdAt),
  };
}

/** The account that a store, a driver or a tenant has with the platform. */
export const wallet = {
  async balance(session: MobileSession) {
    const balances = asArray((await readOverview(session, 1)).balances).map(mapWalletBalance);
    // The first balance stands for the whole account at the top level, so the server's order
    // matters when there are several currencies; the full list is returned beside it.
    const { available, pending, currency } = balances[0] ?? mapWalletBalance(undefined);
    return { available, pending, currency, balances };
  },

  async transactions(session: MobileSession): Promise<WalletTransaction[]> {
    return asArray((await readOverview(session, 100)).transactions).map(mapWalletTransaction);
  },
};

/**
 * Returns an empty record when the answer or its financialV2 part is missing, which both callers
 * then read as empty lists.
 */
async function readOverview(session: MobileSession, take: number) {
  const answer = await http({
    path: '/api/finance/v2/overview',
    query: { take },
    ...call(session),
  });
  return asRecord(asRecord(answer).financialV2);
}
