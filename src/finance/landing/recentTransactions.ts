import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import { formatMoney } from '@/ui/money/formatMoney';
import { openScreen } from '@/ui/openScreen';
import type { FinancialAccount } from '../accounts/financialOverview';
import { financeRecordStatus } from '../financeLabels';
import { displayFinancialReference } from '../financialReference';
import { ledgerEvent } from '../ledgerEvents';
import type { LandingRow } from './LandingParts';

/** The last three in the currency of the page, each the way to what it is made of. */
export function recentTransactions(
  account: FinancialAccount | undefined,
  currency: string,
  role: 'merchant' | 'tenant',
  language: Language,
): LandingRow[] {
  const own = account?.transactions.filter(({ currencyCode }) => currencyCode === currency) ?? [];
  return own.slice(0, 3).map(({ id, orderId, transactionType, createdAt, amount, status }) => ({
    id,
    icon: iconOf(role, amount !== undefined && amount.minor < 0n),
    title: orderId ? displayFinancialReference(orderId) : ledgerEvent(transactionType, language),
    about: formatDate(createdAt, 'dayAndTime', language) || '-',
    amount: formatMoney(amount, language),
    status: financeRecordStatus(status, language),
    onPress: () => openScreen({ pathname: `/(${role})/financial-transactions/[id]`, params: { id } }),
  }));
}

function iconOf(role: 'merchant' | 'tenant', isReduction: boolean): LandingRow['icon'] {
  if (role === 'tenant') return 'receipt-outline';
  return isReduction ? 'arrow-undo-outline' : 'bag-handle-outline';
}
