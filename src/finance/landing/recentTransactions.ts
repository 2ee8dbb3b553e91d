/*
 * Turns an account snapshot into at most three rows ready to show, with texts in the reader's
 * language and a press handler for each.
 */
import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import type { FinancialV2Snapshot } from '../accounts/financialOverview';
import { financeRecordStatus } from '../financeLabels';
import { displayFinancialReference } from '../financialReference';
import { transactionTitle } from '../transactionTitle';
import type { LandingRow } from './LandingParts';

/** Rows for the three latest transactions in a currency. A press opens the transaction. */
export function recentTransactions(
  account: FinancialV2Snapshot | undefined,
  currency: string,
  role: 'merchant' | 'tenant',
  language: Language,
): LandingRow[] {
  // Without an account the list is empty, so the caller gets no rows rather than an error.
  const own = account?.transactions.filter(({ currencyCode }) => currencyCode === currency) ?? [];
  // The first three are taken as they come. Nothing is sorted here, so the snapshot has to list
  // the newest first.
  return own.slice(0, 3).map(({ id, orderId, transactionType, createdAt, amount, status }) => ({
    id,
    icon: iconOf(role, amount !== undefined && amount.minor < 0n),
    title: orderId ? displayFinancialReference(orderId) : transactionTitle(transactionType, language),
    about: formatDate(createdAt, 'dayAndTime', language) || '-',
    amount: formatMoney(amount, language),
    status: financeRecordStatus(status, language),
    onPress: () => openScreen({ pathname: `/(${role})/financial-transactions/[id]`, params: { id } }),
  }));
}

/**
 * For a merchant, a negative amount such as -500n gets the undo arrow, while a zero, positive or
 * missing amount gets the bag. A tenant gets the receipt whatever the sign.
 */
function iconOf(role: 'merchant' | 'tenant', isReduction: boolean): LandingRow['icon'] {
  if (role === 'tenant') return 'receipt-outline';
  return isReduction ? 'arrow-undo-outline' : 'bag-handle-outline';
}
