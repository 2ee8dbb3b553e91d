import { useI18n } from '@/ui/language/I18nProvider';
import { inOwnDirection } from '@/ui/locale/locale';
import { displayFinancialPeriod } from '../financeLabels';
import { displayFinancialReference } from '../financialReference';
import { useDriverFinance, useTenantFinance } from '../statements/roleFinance.queries';
import type { ManualStatementPage } from './manualSettlements';

type Statement = Partial<ManualStatementPage['statements'][number]> & { id: string };

/**
 * Gives a statement the name that it has on the user's other finance screens, and says whose money it is. The list of
 * statements has only ids, which are shown until the rest has been read. `partyOf` tells stores or drivers of one name
 * apart, and gives back an id that it does not know.
 */
export function useStatementNames(partyOf = (id: string) => id) {
  const { language } = useI18n();
  const { data: driver } = useDriverFinance();
  const { data: operator } = useTenantFinance();

  return ({ id, merchantId }: Statement) => {
    const store = operator?.merchantSettlements.find(({ storeId }) => storeId === merchantId);
    const payout = operator?.driverPayoutSummaries.find((one) => one.id === id);
    const own = driver?.statements.find((one) => one.id === id);
    const known = payout ?? own;
    const partyId = merchantId ?? payout?.driverId ?? '';
    const party = partyOf(partyId);
    const name = party !== partyId ? party : (store?.storeName ?? payout?.driverName ?? own?.tenantName);
    return {
      reference: known
        ? displayFinancialReference(known.reference || id, 'DRV-STMT')
        : displayFinancialReference(id, 'ST'),
      about: [name && inOwnDirection(name), displayFinancialPeriod(known?.periodStart, known?.periodEnd, language, '')]
        .filter(Boolean)
        .join(' · '),
    };
  };
}
