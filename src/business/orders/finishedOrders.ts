import { keptWithAnswers } from '@/core/answers';
import { asString, type JsonRecord } from '@/core/coercion';
import { isFinished, normalizeOrderStatus } from './orderStatus';

/** What can still change in a finished order without a new version, and the name that its store has in this language. */
const CHANGING = ['merchantName', 'merchantLogoUrl', 'paymentStatus', 'deliveryPhotoUrl', 'signatureUrl'];

/** A store polls its whole history, and most of it is over: a finished order is read once, and stays the same object. */
export function readFinishedOnce<Order>(read: (order: JsonRecord) => Order): (order: JsonRecord) => Order {
  const finished = keptWithAnswers<{ version: string; order: Order }>();
  return (payload) => {
    const { id, status, updatedAt } = payload;
    if (!updatedAt || !isFinished(normalizeOrderStatus(status))) return read(payload);
    const version = [status, updatedAt, ...CHANGING.map((field) => payload[field])].join(' ');
    const known = finished.get(asString(id));
    if (known?.version === version) return known.order;
    const order = read(payload);
    finished.set(asString(id), { version, order });
    return order;
  };
}
