import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { customerNameOf, orderAddress, orderLocation, orderReference } from './orderList';
import type { TenantOrderRow } from './tenantOrders';

export type TenantOrderEvent = {
  id: string;
  orderId: string;
  title: string;
  description: string;
  at: string;
  /** That of the order now, not that of the moment. */
  status: string;
  merchantName: string;
  customerName: string;
  destination: string;
};

const texts = copyByLanguage({
  created: { ar: 'تم إنشاء الطلب', en: 'Order created' },
  store: { ar: 'قرار المتجر', en: 'Store decision' },
  assigned: { ar: 'تم إسناد السائق', en: 'Driver assigned' },
  driverAccepted: { ar: 'قبول السائق للمهمة', en: 'Driver accepted the mission' },
  driverAcceptedNote: { ar: 'أكد السائق جاهزيته للاستلام.', en: 'The driver confirmed pickup availability.' },
  picked: { ar: 'تم الاستلام', en: 'Order picked up' },
  pickedNote: {
    ar: 'غادر الطلب المتجر وهو الآن في الطريق.',
    en: 'The order left the store and is now in transit.',
  },
  eta: { ar: 'موعد الوصول المتوقع', en: 'Expected arrival' },
  etaNote: {
    ar: 'الوقت المتوقع للوصول بحسب خطة التوزيع الحالية.',
    en: 'Projected ETA based on the current dispatch plan.',
  },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
  deliveredNote: { ar: 'تم تعليم الطلب كمسلّم.', en: 'Delivery was marked as completed.' },
  recipient: { ar: 'المستلم', en: 'Recipient' },
  noDestination: { ar: 'الوجهة قيد الانتظار', en: 'Destination pending' },
});

const received: Record<Language, (reference: string) => string> = {
  ar: (reference) => `تم استلام الطلب ${reference}.`,
  en: (reference) => `Order ${reference} was received.`,
};

/** What has happened to an order, the latest first. */
export function timelineFor(order: TenantOrderRow, language: Language): TenantOrderEvent[] {
  const text = texts[language];
  const assignedAt = order.assignedAt || (order.driverId && order.updatedAt);
  const events: [suffix: string, at: string | undefined, title: string, description: string, status: string][] = [
    ['created', order.createdAt, text.created, received[language](orderReference(order)), 'CREATED'],
    ['store', order.storeDecisionAt, text.store, localizeTenantStatusLabel(order.storeDecision, language), 'CREATED'],
    ['assigned', assignedAt, text.assigned, order.driverName ?? '-', 'ASSIGNED'],
    ['driverAccepted', order.driverAcceptedAt, text.driverAccepted, text.driverAcceptedNote, 'ASSIGNED'],
    ['picked', order.pickedUpAt, text.picked, text.pickedNote, 'PICKED_UP'],
    ['eta', order.expectedDeliveryAt, text.eta, text.etaNote, 'ASSIGNED'],
    ['delivered', order.deliveredAt, text.delivered, text.deliveredNote, 'DELIVERED'],
  ];

  return events
    .flatMap(([suffix, at, title, description, status]) =>
      at
        ? [
            {
              ...{ id: `${order.id}_${suffix}`, orderId: order.id, title, description, at },
              status: order.status || status,
              merchantName: order.merchantName || '-',
              customerName: customerNameOf(order) ?? text.recipient,
              destination: orderLocation(order) || orderAddress(order) || text.noDestination,
            },
          ]
        : [],
    )
    .sort((one, other) => Date.parse(other.at) - Date.parse(one.at));
}
