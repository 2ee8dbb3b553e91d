/*
 * Sorts the store's orders into the queues of the inbox, counts them, searches them and words
 * their customer, number and address for display. The search matches against the same customer
 * label and localized status that a reader sees, besides the raw fields. The functions are pure:
 * they keep no state and leave the orders they receive unchanged.
 */
import { type Order, storeOrderNumber } from '@/business/orders/order';
import type { Language } from '@/core/market';
import { orderNumbers } from '@/finance/financialReference';
import { finds } from '@/ui/input/finds';
import { inOwnDirection, localeList } from '@/ui/locale/locale';
import { classifyMerchantOrderQueue, type MerchantOrderQueue, statusAtCounter } from './merchantOrders';
import {
  localizeMerchantOrderStatus,
  localizeMerchantPaymentMethod,
  localizeMerchantPaymentStatus,
} from './merchantOrders.copy';

/** All orders by queue, newest first. */
export function orderQueues(orders: Order[]): Record<MerchantOrderQueue, Order[]> {
  // Each queue starts as an empty list, so readers can take its length even when no order falls
  // into it.
  const queues: Record<MerchantOrderQueue, Order[]> = {
    new: [],
    preparing: [],
    ready: [],
    transit: [],
    completed: [],
    failed: [],
  };
  // An unreadable date parses to NaN, which would make the comparison below inconsistent. As 0 it
  // sorts after the dated orders. The map also makes a new array, so sorting leaves the caller's
  // list as it was.
  const placed = orders.map((order) => ({ order, at: Date.parse(order.createdAt) || 0 }));
  for (const { order } of placed.sort((one, other) => other.at - one.at)) {
    queues[classifyMerchantOrderQueue(order.status)].push(order);
  }
  return queues;
}

export function summaryMetrics(queues: Record<MerchantOrderQueue, Order[]>) {
  const { preparing, ready, transit, completed } = queues;
  return {
    new: queues.new.length,
    active: queues.new.length + preparing.length + ready.length + transit.length,
    ready: ready.length,
    completed: completed.length,
  };
}

/** The orders whose number, customer, address, status or payment contains the search text. */
export function searchOrders(orders: Order[], search: string, language: Language): Order[] {
  // Mostly nothing is searched, and the texts of many orders take a cheap phone a while.
  if (search.trim() === '') return orders;
  return orders.filter((order) => finds(search, searchTokens(order, language), order.customerPhone));
}

function searchTokens(order: Order, language: Language) {
  // An order with status ASSIGNED is found by that code and by the localized words for READY,
  // which is its status at the counter.
  return [
    ...orderNumbers(order.id, order.orderNumber),
    customerLabel(order),
    order.customerPhone,
    order.deliveryAddress,
    order.deliveryAddressLine2,
    order.deliveryCity,
    order.deliveryZip,
    order.deliveryCountry,
    order.status,
    localizeMerchantOrderStatus(statusAtCounter(order.status), language),
    localizeMerchantPaymentMethod(order.paymentMethod, language),
    localizeMerchantPaymentStatus(order.paymentStatus, language),
  ];
}

export function customerLabel({ customerName, customerId, id }: Order): string {
  return customerName || customerId || id;
}

/** The order's number on its card. */
export const displayOrderReference = (id: string): string => inOwnDirection(storeOrderNumber(id));

export function shortAddress(order: Order, language: Language): string {
  const { deliveryAddress, deliveryHouseNumber, deliveryAddressLine2, deliveryCity, deliveryZip } = order;
  // Dropping empty parts first avoids a stray space when the house number is missing.
  const house = [deliveryAddress, deliveryHouseNumber].filter(Boolean).join(' ');
  return localeList([house, deliveryAddressLine2, deliveryCity, deliveryZip], language) || '-';
}
