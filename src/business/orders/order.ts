import {
  asArray,
  asNumber,
  asRecord,
  isRecord,
  type JsonRecord,
  optionalNumber,
  optionalString,
} from '@/core/coercion';
import { readMissionNavigation, readMissionOffer } from '../drivers/mission';
import { isPriceBreakdown } from './orderMoney';
import { normalizeDeliverySettlement, normalizePaymentMethod } from './orderPayment';
import { readOrderLine, readOrderRecord } from './orderRecord';

/** The order as merchants and drivers see it. */
export type Order = ReturnType<typeof mapOrder>;
export type OrderItem = ReturnType<typeof mapOrderItem>;

/**
 * An order after a command that the server has carried out. Nothing when it could not be read any more: the command has
 * succeeded all the same.
 */
export type OrderAfter = Order | undefined;

export function mapOrder(payload: unknown) {
  const order = asRecord(payload);
  const customer = asRecord(order.customer);
  const items = asArray(order.items).map(mapOrderItem);
  const payout = optionalNumber(order.payoutToStoreCents);
  const record = readOrderRecord(order, items);

  return {
    ...record,
    items,
    navigation: readMissionNavigation(order.navigation, record),
    offer: readMissionOffer(order.offer),
    customerName: optionalString(order.customerName ?? customer.name),
    customerPhone: optionalString(order.customerPhone ?? customer.phone),
    assignedDriverId: optionalString(order.assignedDriverId ?? order.driverId ?? order.driver_id),
    merchantAddress: optionalString(order.merchantAddress ?? order.storeAddress),
    merchantPhone: optionalString(order.merchantPhone ?? order.storePhone),
    payoutToStoreCents: payout === undefined ? undefined : Math.round(payout),
    customerPriceBreakdown: isPriceBreakdown(order.customerPriceBreakdown) ? order.customerPriceBreakdown : undefined,
    zoneId: optionalString(order.zoneId),
    paymentMethod: normalizePaymentMethod(order.paymentMethod ?? order.payment_method),
    paymentReference: optionalString(order.paymentReference ?? order.paymentIntentId),
    prepTimeMinutes: Math.max(0, asNumber(order.prepTimeMinutes)) || undefined,
    driverContactSnapshot: recordWithMembers(order.driverContactSnapshot),
    driverSnapshot: recordWithMembers(order.driverSnapshot),
    customerDeliveredConfirmed: Boolean(order.customerDeliveredConfirmed),
    driverDeliveredConfirmed: Boolean(order.driverDeliveredConfirmed ?? order.driverConfirmed),
    deliverySettlement: normalizeDeliverySettlement(order.deliverySettlement),
  };
}

function mapOrderItem(payload: unknown, position: number) {
  const item = asRecord(payload);
  return {
    ...readOrderLine(item, position),
    merchantId: optionalString(item.merchantId ?? item.storeId ?? item.store_id),
    storeId: optionalString(item.storeId ?? item.merchantId ?? item.store_id),
    merchantName: optionalString(item.merchantName ?? item.storeName),
    merchantAddress: optionalString(item.merchantAddress ?? item.storeAddress),
    merchantPhone: optionalString(item.merchantPhone ?? item.storePhone),
    paidQuantity: typeof item.paidQuantity === 'number' ? item.paidQuantity : undefined,
    freeQuantity: typeof item.freeQuantity === 'number' ? item.freeQuantity : undefined,
    unitPrice: readUnitPrice(item),
  };
}

/** In pounds. A price of null is a price: the item is free. */
function readUnitPrice(item: JsonRecord): number {
  const { unitPrice, unit_price, price } = item;
  if (unitPrice !== undefined || unit_price !== undefined || price !== undefined) {
    return asNumber(unitPrice ?? unit_price ?? price);
  }
  return asNumber(item.unitPriceMinor ?? item.unitPriceCents ?? item.priceCents) / 100;
}

function recordWithMembers(value: unknown): JsonRecord | undefined {
  return isRecord(value) && Object.keys(value).length > 0 ? value : undefined;
}
