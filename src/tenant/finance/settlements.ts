import { z } from 'zod';
import { asNumber, asRecord, financeCurrency, normalizeCurrency, optionalNumber } from '@/core/coercion';
import { anyRecord, optionalText } from '@/core/fields';
import { listAnswer, listOf } from '@/core/listOf';
import { readMajor } from '@/core/money';
import { mapStoreSettlement } from '@/finance/statements/tenantFinance';
import { finds } from '@/ui/input/finds';

export const settlementRanges = ['24h', '48h', '7d', '30d', '3m', '6m', '1y'] as const;

/** The period of the figures. A custom one names its first and last day. */
export type SettlementPeriod =
  { range: (typeof settlementRanges)[number] } | { range: 'custom'; from: string; to: string };

const period = z.object({ from: optionalText, to: optionalText, channelScope: optionalText });

const unless0 = (value: unknown) => (asNumber(value) === 0 ? undefined : value);

/** What the operator owes its stores for a period. */
export const settlementOverviewSchema = z
  .object({
    currencyCode: z.unknown().optional(),
    summary: anyRecord.optional().catch(undefined),
    range: z.preprocess(asRecord, period),
    stores: listAnswer(anyRecord),
    storeOrders: anyRecord.catch({}),
  })
  .transform(({ currencyCode, summary = {}, stores, range, storeOrders }) => {
    const currency = financeCurrency(summary.currencyCode) ?? normalizeCurrency(currencyCode);
    return {
      currency,
      range,
      deliveredOrders: optionalNumber(summary.deliveredOrdersCount),
      grossSales: readMajor(summary.totalMerchantOrderBasis, currency),
      tenantShare: readMajor(summary.totalDeliveryFee, currency),
      merchantNet: readMajor(summary.totalToPayStores, currency),
      stores: stores.map((store) =>
        mapStoreSettlement({
          ...store,
          currencyCode: financeCurrency(store.currencyCode) ?? currency,
          // The fields that add up to the totals. A server may leave them at 0 and fill the others.
          deliveredOrdersCount: unless0(store.deliveredOrdersCount) ?? store.ordersCount,
          tenantDeliveryRevenue: unless0(store.totalDeliveryFeeStore) ?? store.tenantDeliveryRevenue,
          merchantNetAmount: unless0(store.netToStore) ?? store.merchantNetAmount,
        }),
      ),
      /**
       * The orders of each store, by the store's id. They are parsed only when a store is opened, because there may be
       * thousands.
       */
      storeOrders,
    };
  });
export type TenantSettlementOverview = z.output<typeof settlementOverviewSchema>;
export type StoreSettlement = TenantSettlementOverview['stores'][number];

const order = z.object({
  orderId: z.string(),
  orderRef: optionalText,
  paymentChannel: optionalText,
  paymentMethod: optionalText,
  deliveredAt: optionalText,
  itemsTotal: z.unknown().optional(),
  deliveryFee: z.unknown().optional(),
  merchantNetAmount: z.unknown().optional(),
});

export function ordersOf({ storeOrders, currency }: TenantSettlementOverview, storeId: string) {
  const own = Object.hasOwn(storeOrders, storeId) ? asRecord(storeOrders)[storeId] : [];
  return listOf(order)
    .parse(own)
    .map(({ orderId, orderRef = orderId, paymentChannel, paymentMethod, deliveredAt, ...amounts }) => ({
      orderId,
      orderRef,
      deliveredAt,
      channel: paymentChannel ?? paymentMethod ?? '-',
      grossSales: readMajor(amounts.itemsTotal, currency),
      tenantShare: readMajor(amounts.deliveryFee, currency),
      merchantNet: readMajor(amounts.merchantNetAmount, currency),
    }));
}
export type SettledOrder = ReturnType<typeof ordersOf>[number];

export function searchStores(stores: StoreSettlement[], search: string): StoreSettlement[] {
  return stores.filter(({ storeName, storeId }) => finds(search, [storeName, storeId]));
}

/** Whether the store is active. One without a status is. */
export const isActive = ({ status = 'ACTIVE' }: StoreSettlement) => status.toUpperCase() === 'ACTIVE';
