/*
 * Turns the shares of an order into signed amounts per account for one party, drops the zeros and
 * numbers the rest. An entry shows the sign only as its direction, beside a positive amount in
 * text.
 */
import type { Language } from '../../src/core/market.ts';
import { type Order, shares } from '../orders/orders.ts';
import { words } from '../server/words.ts';

const accounts = {
  SALES: words('المبيعات', 'Sales'),
  FREE_DELIVERY: words('توصيل مجاني على المتجر', 'Free delivery paid by the store'),
  OPERATOR_SHARE: words('حصة المستأجر', 'Operator share'),
  MARKUP: words('الهامش', 'Markup'),
  DELIVERY: words('التوصيل', 'Delivery'),
};

/** Journal entries of an order for one party. They add up to the party's share of the order. */
export function journalEntriesOf(order: Order, party: 'MERCHANT' | 'DRIVER' | 'TENANT', language: Language) {
  const { sales, tenantFromStore, deliveryForStore, driver, tenant } = shares(order);
  const { markupMinor = 0, deliveryDiscountMinor = 0 } = order;
  // FREE_DELIVERY takes off what SALES adds, so the discount is visible while the sum stays: sales
  // of 900 and a discount of 100 give 1000 and -100. For TENANT, DELIVERY is the remainder, which
  // makes the three amounts add up to `tenant`.
  const amounts: Record<typeof party, Partial<Record<keyof typeof accounts, number>>> = {
    MERCHANT: {
      SALES: sales + deliveryDiscountMinor,
      FREE_DELIVERY: -deliveryDiscountMinor,
      OPERATOR_SHARE: -tenantFromStore,
      DELIVERY: deliveryForStore,
    },
    DRIVER: { DELIVERY: driver },
    TENANT: {
      OPERATOR_SHARE: tenantFromStore,
      MARKUP: markupMinor,
      DELIVERY: tenant - tenantFromStore - markupMinor,
    },
  };
  // Zeros go before the numbering, so that `sequence` has no gaps.
  return Object.entries(amounts[party])
    .filter(([, minor]) => minor !== 0)
    .map(([component, minor], index) => ({
      sequence: index + 1,
      account: { code: component, name: accounts[component as keyof typeof accounts][language] },
      direction: minor < 0 ? ('DEBIT' as const) : ('CREDIT' as const),
      amountMinor: String(Math.abs(minor)),
    }));
}
