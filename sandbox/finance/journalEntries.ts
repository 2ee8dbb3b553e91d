import type { Language } from '../../src/core/market.ts';
import { type Order, shares } from '../orders/orders.ts';
import { words } from '../server/words.ts';

const accounts = {
  ELIGIBLE_SALES: words('المبيعات المؤهلة', 'Eligible sales'),
  OPERATOR_SHARE: words('حصة المستأجر', 'Operator share'),
  MARKUP_AND_TAX: words('الهامش والضريبة', 'Markup and tax'),
  DELIVERY: words('التوصيل', 'Delivery'),
};

/** Journal entries of an order for one party. They add up to the party's share of the order. */
export function journalEntriesOf(order: Order, party: 'MERCHANT' | 'DRIVER' | 'TENANT', language: Language) {
  const { sales, tenantFromStore, deliveryForStore, driver, tenant } = shares(order);
  const extra = (order.markupMinor ?? 0) + (order.taxMinor ?? 0);
  const amounts: Record<typeof party, Partial<Record<keyof typeof accounts, number>>> = {
    MERCHANT: { ELIGIBLE_SALES: sales, OPERATOR_SHARE: -tenantFromStore, DELIVERY: deliveryForStore },
    DRIVER: { DELIVERY: driver },
    TENANT: {
      OPERATOR_SHARE: tenantFromStore,
      MARKUP_AND_TAX: extra,
      DELIVERY: tenant - tenantFromStore - extra,
    },
  };
  return Object.entries(amounts[party])
    .filter(([, minor]) => minor !== 0)
    .map(([component, minor], index) => ({
      sequence: index + 1,
      account: { code: component, name: accounts[component as keyof typeof accounts][language] },
      direction: minor < 0 ? ('DEBIT' as const) : ('CREDIT' as const),
      amountMinor: String(Math.abs(minor)),
    }));
}
