import { asArray, asNumber, asRecord, asString, isRecord, type JsonRecord, optionalString } from '@/core/coercion';
import { recordWithId } from '@/core/fields';
import { type Money, readAmount, readMajor, readRoundedMinor } from '@/core/money';
import { readMissionNavigation, readMissionOffer } from '../drivers/mission';
import { readPriceBreakdown } from './orderMoney';
import { normalizeDeliverySettlement, normalizePaymentMethod } from './orderPayment';
import { orderCurrency, readOrderLine, readOrderRecord } from './orderRecord';

/** An order as merchants and drivers see it. */
export type Order = ReturnType<typeof mapOrder>;
export type OrderItem = ReturnType<typeof mapOrderItem>;

/** The last characters of the order number, as a store calls them out at the counter. */
export const storeOrderNumber = (id: string): string =>
  `#${id
    .replace(/^ord[_-]?/i, '')
    .slice(-10)
    .toUpperCase()}`;

/**
 * An order after a successful command. Undefined when the server's answer held no readable order: the command has
 * succeeded all the same.
 */
export type OrderAfterCommand = Order | undefined;

export const orderAnswer = recordWithId.transform((payload) => mapOrder(payload));

export function mapOrder(payload: unknown) {
  const order = asRecord(payload);
  const customer = asRecord(order.customer);
  const currency = orderCurrency(order);
  const items = asArray(order.items).map((item, position) => mapOrderItem(item, position, currency));
  const record = readOrderRecord(order, items, currency);
  const paymentMethod = normalizePaymentMethod(order.paymentMethod ?? order.payment_method);

  return {
    ...record,
    items,
    navigation: readMissionNavigation(order.navigation, { ...record, isPaidInCash: paymentMethod === 'COD' }),
    offer: readMissionOffer(order.offer),
    customerName: optionalString(order.customerName ?? customer.name),
    customerPhone: optionalString(order.customerPhone ?? customer.phone),
    assignedDriverId: optionalString(order.assignedDriverId ?? order.driverId ?? order.driver_id),
    merchantAddress: optionalString(order.merchantAddress ?? order.storeAddress),
    merchantPhone: optionalString(order.merchantPhone ?? order.storePhone),
    payoutToStore: readRoundedMinor(order.payoutToStoreCents, currency),
    customerPriceBreakdown: readPriceBreakdown(order.customerPriceBreakdown, currency),
    zoneId: optionalString(order.zoneId),
    paymentMethod,
    paymentReference: optionalString(order.paymentReference ?? order.paymentIntentId),
    prepTimeMinutes: Math.max(0, asNumber(order.prepTimeMinutes)) || undefined,
    driverContactSnapshot: recordWithMembers(order.driverContactSnapshot),
    driverSnapshot: recordWithMembers(order.driverSnapshot),
    customerDeliveredConfirmed: Boolean(order.customerDeliveredConfirmed),
    driverDeliveredConfirmed: Boolean(order.driverDeliveredConfirmed ?? order.driverConfirmed),
    deliverySettlement: normalizeDeliverySettlement(order.deliverySettlement),
  };
}

function mapOrderItem(payload: unknown, position: number, currency: string) {
  const item = asRecord(payload);
  const line = readOrderLine(item, position);
  return {
    ...line,
    choices: readChoices(item),
    kind: readKind(item, line.name),
    merchantId: optionalString(item.merchantId ?? item.storeId ?? item.store_id),
    storeId: optionalString(item.storeId ?? item.merchantId ?? item.store_id),
    merchantName: optionalString(item.merchantName ?? item.storeName),
    merchantAddress: optionalString(item.merchantAddress ?? item.storeAddress),
    merchantPhone: optionalString(item.merchantPhone ?? item.storePhone),
    paidQuantity: typeof item.paidQuantity === 'number' ? item.paidQuantity : undefined,
    freeQuantity: typeof item.freeQuantity === 'number' ? item.freeQuantity : undefined,
    unitPrice: readUnitPrice(item, currency),
  };
}

/** What the customer chose for a dish, as the menu words it: its size, then each option. */
function readChoices({ variantName, selectedOptions }: JsonRecord): string[] {
  return [asString(variantName), ...asArray(selectedOptions).map(readOption)].filter(Boolean);
}

function readOption(payload: unknown): string {
  const { groupName, name, id } = asRecord(payload);
  return [asString(groupName), asString(name) || asString(id)].filter(Boolean).join(': ');
}

/**
 * Ids of a dish and of what the customer chose for it. Unlike names, they are the same in every language and sequence.
 * What has no id counts by its name: a dish that an operator has typed in, and sizes and extras on some servers.
 */
function readKind(item: JsonRecord, name: string): string {
  const { productId, product_id, variantId, variantName, selectedOptions } = item;
  const options = asArray(selectedOptions).map((payload) => asString(asRecord(payload).id) || readOption(payload));
  const size = asString(variantId) || asString(variantName);
  return [asString(productId ?? product_id) || name, size, ...options.sort()].join(' ').trim();
}

/** A price of null means that the item is free. A missing price is undefined. */
function readUnitPrice(item: JsonRecord, currency: string): Money | undefined {
  const { unitPrice, unit_price, price } = item;
  if ([unitPrice, unit_price, price].includes(null)) return readMajor(unitPrice ?? unit_price ?? price ?? 0, currency);
  return readAmount(
    item,
    ['unitPrice', 'unit_price', 'price'],
    ['unitPriceMinor', 'unitPriceCents', 'priceCents'],
    currency,
  );
}

function recordWithMembers(value: unknown): JsonRecord | undefined {
  return isRecord(value) && Object.keys(value).length > 0 ? value : undefined;
}
