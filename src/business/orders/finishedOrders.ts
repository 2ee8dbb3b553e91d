import { keptWithAnswers } from '@/core/answers';
import { asString, type JsonRecord } from '@/core/coercion';
import { isFinished, normalizeOrderStatus } from './orderStatus';

/**
 * Fields that may change in a finished order although its `updatedAt` stays the same. The store's name also depends on
 * the language of the answer.
 */
const CHANGING_FIELDS = ['merchantName', 'merchantLogoUrl', 'paymentStatus', 'deliveryPhotoUrl', 'signatureUrl'];

/**
 * Wraps the reader of an order with a cache, so that a finished order is read once and stays the same object. Stores
 * poll their whole history, and most of it is finished.
 */
export function readFinishedOnce<Order>(read: (order: JsonRecord) => Order): (order: JsonRecord) => Order {
  const finished = keptWithAnswers<{ version: string; order: Order }>();
  return (payload) => {
    const { id, status, updatedAt } = payload;
    if (!updatedAt || !isFinished(normalizeOrderStatus(status))) return read(payload);
    const version = [status, updatedAt, ...CHANGING_FIELDS.map((field) => payload[field])].join(' ');
    const known = finished.get(asString(id));
    if (known?.version === version) return known.order;
    const order = read(payload);
    finished.set(asString(id), { version, order });
    return order;
  };
}
