import type { MerchantSettlementOrder } from '@/business/finance/merchantSettlements';
import type { Order } from '@/business/orders/order';
import { hasReached } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMajorMoney } from '@/ui/money/money';
import { detailExtrasCopy } from './merchantOrderDetail.copy';
import { merchantOrdersCopy } from './merchantOrders.copy';

/** Long ones are named by both ends, so that they can be compared with a receipt. */
export function shortOrderReference(id: string): string {
  return inOwnDirection(`#${id.length > 16 ? `${id.slice(0, 4)}...${id.slice(-8)}` : id}`);
}

export function formatDateTime(time: string | undefined, language: Language): string {
  return formatDate(time, 'dateAndTime', language) || time || '-';
}

export function driverName({ driverName: name, assignedDriverId }: Order, fallback: string): string {
  return name || assignedDriverId || fallback;
}

/** What the store gets for the order, as well as it is known: settled, announced, or the price of its goods. */
export function merchantNet(
  order: Order,
  settled: Pick<MerchantSettlementOrder, 'merchantNet'> | null | undefined,
): number {
  const announced = order.payoutToStoreCents === undefined ? undefined : order.payoutToStoreCents / 100;
  return settled?.merchantNet ?? announced ?? order.subtotal;
}

type Row = { label: string; value: string };

export function moneyRows(order: Order, language: Language): Row[] {
  const copy = merchantOrdersCopy(language);
  const extras = detailExtrasCopy(language);
  const { customerPriceBreakdown: prices, subtotal, deliveryFee, total, currency } = order;
  const money = (amount: number) => formatMajorMoney(amount, currency, language);
  const goods = prices
    ? [
        { label: extras.itemsBeforeDiscount, value: money(prices.itemsSubtotalMinor / 100) },
        { label: extras.discount, value: money(0 - prices.discountMinor / 100).replace('-', '\u2212') },
        { label: extras.tax, value: money(prices.taxMinor / 100) },
      ]
    : [{ label: copy.subtotal, value: money(subtotal) }];
  return [
    ...goods,
    { label: copy.deliveryFee, value: money(deliveryFee) },
    { label: copy.customerTotal, value: money(total) },
  ];
}

/** What has happened to the order so far. */
export function timelineRows(order: Order, language: Language): Row[] {
  const copy = merchantOrdersCopy(language);
  const extras = detailExtrasCopy(language);
  const isAccepted = order.storeDecisionState === 'ACCEPTED' || hasReached(order.status, 'ACCEPTED');
  return [
    { label: copy.timelineCreated, time: order.createdAt },
    { label: copy.timelineAccepted, time: isAccepted ? order.merchantAcceptedAt || order.storeDecisionAt : undefined },
    { label: extras.assignedAt, time: order.assignedAt },
    { label: extras.acceptedAt, time: order.driverAcceptedAt },
    { label: extras.pickedUpAt, time: order.pickedUpAt },
    { label: extras.deliveredAt, time: order.deliveredByDriverAt || order.deliveredAt },
    { label: extras.updatedAt, time: order.updatedAt },
  ].flatMap(({ label, time }) => (time ? [{ label, value: formatDateTime(time, language) }] : []));
}
