import type { Order } from '@/business/orders/order';
import { hasReached, isLost } from '@/business/orders/orderStatus';
import type { Language } from '@/core/market';
import { type Money, takenAway } from '@/core/money';
import type { MerchantSettlementOrder } from '@/finance/statements/merchantSettlements';
import { formatDate } from '@/ui/locale/formatDate';
import { inOwnDirection } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { detailExtrasCopy } from './merchantOrderDetail.copy';
import { merchantOrdersCopy } from './merchantOrders.copy';

/**
 * Order number for the detail screen. A long one keeps its start and its end, so that it can be compared with a
 * receipt.
 */
export function shortOrderReference(id: string): string {
  return inOwnDirection(`#${id.length > 16 ? `${id.slice(0, 4)}...${id.slice(-8)}` : id}`);
}

export function formatDateTime(time: string | undefined, language: Language): string {
  return formatDate(time, 'dateAndTime', language) || time || '-';
}

/**
 * Name of the order's driver, or `missing` while one is still to be assigned. Failed orders get no driver, so they show
 * a dash.
 */
export function driverName({ driverName: name, assignedDriverId, status }: Order, missing: string): string {
  return name || assignedDriverId || (isLost(status) ? '-' : missing);
}

/**
 * What the store earns from the order: the settled amount if there is one, else the announced one, else the price of
 * the goods.
 */
export function merchantNet(
  order: Order,
  settled: Pick<MerchantSettlementOrder, 'merchantNet'> | null | undefined,
): Money | undefined {
  return settled?.merchantNet ?? order.payoutToStore ?? order.subtotal;
}

type Row = { label: string; value: string };

export function moneyRows(order: Order, language: Language): Row[] {
  const copy = merchantOrdersCopy(language);
  const extras = detailExtrasCopy(language);
  const { customerPriceBreakdown: prices, subtotal, deliveryFee, total } = order;
  const goods = prices
    ? [
        { label: extras.itemsBeforeDiscount, value: formatMoney(prices.itemsSubtotal, language) },
        { label: extras.discount, value: formatMoney(takenAway(prices.discount), language).replace('-', '\u2212') },
        { label: extras.tax, value: formatMoney(prices.tax, language) },
      ]
    : [{ label: copy.subtotal, value: formatMoney(subtotal, language) }];
  return [
    ...goods,
    { label: copy.deliveryFee, value: formatMoney(deliveryFee, language) },
    { label: copy.customerTotal, value: formatMoney(total, language) },
  ];
}

/** Times of the steps that the order has passed. */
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
