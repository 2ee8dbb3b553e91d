/*
 * Turns the times stored in an order into a list of titled moments with notes, in one language.
 * Titles and some notes are the same for all callers, who pass in the rest as `own`. The list
 * follows the usual course of an order and is not sorted by time, so a caller that needs another
 * order has to sort it.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import type { TenantOrderRow } from './tenantOrders';

const titles = copyByLanguage({
  created: { ar: 'تم إنشاء الطلب', en: 'Order created' },
  store: { ar: 'قرار المتجر', en: 'Store decision' },
  assigned: { ar: 'تم إسناد السائق', en: 'Driver assigned' },
  driverAccepted: { ar: 'قبول السائق للمهمة', en: 'Driver accepted the mission' },
  picked: { ar: 'تم الاستلام', en: 'Order picked up' },
  eta: { ar: 'موعد الوصول المتوقع', en: 'Expected arrival' },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
});

const notes = copyByLanguage({
  picked: { ar: 'غادر الطلب المتجر وهو الآن في الطريق.', en: 'The order left the store and is now in transit.' },
  delivered: { ar: 'تم تعليم الطلب كمسلّم.', en: 'Delivery was marked as completed.' },
});

/** Texts that differ between the order's details and the history of all orders. */
type OwnNotes = { created: string; assigned: string; driverAccepted: string; eta: string };

/** The events of an order whose time is known, including the expected arrival. */
export function orderMoments(order: TenantOrderRow, language: Language, own: OwnNotes) {
  // Holds a note for each id used below. The store's note is its decision itself, put into words.
  const note = { ...own, ...notes[language], store: localizeTenantStatusLabel(order.storeDecision, language) };
  // An order with a driver but no time of assignment falls back on its last update, which any
  // later change moves on. Without a driver the moment is left out. `as const` keeps the ids
  // literal, so that a missing title or note is a type error.
  const moments = [
    { id: 'created', at: order.createdAt },
    { id: 'store', at: order.storeDecisionAt },
    { id: 'assigned', at: order.assignedAt ?? (order.driverId && order.updatedAt) },
    { id: 'driverAccepted', at: order.driverAcceptedAt },
    { id: 'picked', at: order.pickedUpAt },
    { id: 'eta', at: order.expectedDeliveryAt },
    { id: 'delivered', at: order.deliveredAt },
  ] as const;
  // An empty time counts as missing, just like an undefined one.
  return moments.flatMap(({ id, at }) => (at ? { id, at, title: titles[language][id], note: note[id] } : []));
}
