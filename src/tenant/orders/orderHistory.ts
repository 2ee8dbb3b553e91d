/*
 * Turns one order into the dated events of its history. `timelineFor` hands the texts to
 * `orderMoments`, copies the order's own details onto each moment that comes back, and sorts the
 * result by time.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { customerNameOf, orderAddress, orderLocation, orderReference } from './orderList';
import { orderMoments } from './orderMoments';
import type { TenantOrderRow } from './tenantOrders';

/**
 * Repeats the details of its order, so an event can be shown without it.
 */
export type TenantOrderEvent = {
  /**
   * Joins the ids of the order and the moment, as in `7_picked`, because moment ids repeat from
   * order to order.
   */
  id: string;
  orderId: string;
  title: string;
  description: string;
  /**
   * Must be text that `Date.parse` can read, since the sort compares the parsed times.
   */
  at: string;
  /** The current status of the order, not its status at that time. */
  status: string;
  merchantName: string;
  customerName: string;
  destination: string;
};

const texts = copyByLanguage({
  driverAccepted: { ar: 'أكد السائق جاهزيته للاستلام.', en: 'The driver confirmed pickup availability.' },
  eta: {
    ar: 'الوقت المتوقع للوصول بحسب خطة التوزيع الحالية.',
    en: 'Projected ETA based on the current dispatch plan.',
  },
  recipient: { ar: 'المستلم', en: 'Recipient' },
  noDestination: { ar: 'الوجهة قيد الانتظار', en: 'Destination pending' },
});

/**
 * Functions, because the reference stands inside the sentence.
 */
const received: Record<Language, (reference: string) => string> = {
  ar: (reference) => `تم استلام الطلب ${reference}.`,
  en: (reference) => `Order ${reference} was received.`,
};

/** The status shown with an event when the order itself has none. */
const statusAt = {
  created: 'CREATED',
  store: 'CREATED',
  assigned: 'ASSIGNED',
  driverAccepted: 'ASSIGNED',
  picked: 'PICKED_UP',
  eta: 'ASSIGNED',
  delivered: 'DELIVERED',
};

/** The events of an order, the latest first. */
export function timelineFor(order: TenantOrderRow, language: Language): TenantOrderEvent[] {
  // `recipient` and `noDestination` fill in when the order yields no customer name or place.
  const { recipient, noDestination, driverAccepted, eta } = texts[language];
  const created = received[language](orderReference(order));
  // Only texts are supplied here; which moments exist is up to `orderMoments`.
  return orderMoments(order, language, { driverAccepted, eta, created, assigned: order.driverName ?? '-' })
    .map(({ id, at, title, note }) => ({
      id: `${order.id}_${id}`,
      orderId: order.id,
      title,
      description: note,
      at,
      status: order.status || statusAt[id],
      merchantName: order.merchantName || '-',
      customerName: customerNameOf(order) ?? recipient,
      destination: orderLocation(order, language) || orderAddress(order, language) || noDestination,
    }))
    .sort((one, other) => Date.parse(other.at) - Date.parse(one.at));
}
