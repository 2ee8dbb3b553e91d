import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localizeTenantStatusLabel } from '../kit/tenantStatus.copy';
import { orderReference } from '../orders/orderList';
import type { TenantOrderDetails } from './orderDetail';

const texts = copyByLanguage({
  created: { ar: 'تم إنشاء الطلب', en: 'Order created' },
  store: { ar: 'قرار المتجر', en: 'Store decision' },
  assigned: { ar: 'تم إسناد السائق', en: 'Driver assigned' },
  driverAccepted: { ar: 'قبول السائق للمهمة', en: 'Driver accepted the mission' },
  driverAcceptedNote: { ar: 'أكد السائق الجاهزية للاستلام.', en: 'The driver confirmed pickup availability.' },
  picked: { ar: 'تم الاستلام', en: 'Order picked up' },
  pickedNote: {
    ar: 'غادر الطلب المتجر وهو الآن في الطريق.',
    en: 'The order left the store and is now in transit.',
  },
  eta: { ar: 'موعد الوصول المتوقع', en: 'Expected arrival' },
  etaNote: {
    ar: 'وقت الوصول المتوقع بحسب خطة التوزيع الحالية.',
    en: 'Projected ETA based on the current dispatch plan.',
  },
  delivered: { ar: 'تم التسليم', en: 'Delivered' },
  deliveredNote: { ar: 'تم تعليم الطلب كمسلّم.', en: 'Delivery was marked as completed.' },
});

const entered: Record<Language, (reference: string) => string> = {
  ar: (reference) => `دخل الطلب ${reference} إلى عمليات المستأجر.`,
  en: (reference) => `Mission ${reference} entered tenant operations.`,
};

/** A time that cannot be read says nothing of the order of things, so its event comes last. */
const timeOf = ({ at }: { at: string }) => Date.parse(at) || Number.MAX_SAFE_INTEGER;

/** From the first to the last. When the order is expected to arrive stands among what has happened. */
export function timelineFor(order: TenantOrderDetails, language: Language) {
  const text = texts[language];
  const assignedAt = order.assignedAt ?? (order.driverId && order.updatedAt);
  const driver = order.driverName ?? order.driverId ?? '-';
  const events = [
    { id: 'created', title: text.created, note: entered[language](orderReference(order)), at: order.createdAt },
    {
      ...{ id: 'store', title: text.store, note: localizeTenantStatusLabel(order.storeDecision, language) },
      at: order.storeDecisionAt,
    },
    { id: 'assigned', title: text.assigned, note: driver, at: assignedAt },
    { id: 'driverAccepted', title: text.driverAccepted, note: text.driverAcceptedNote, at: order.driverAcceptedAt },
    { id: 'picked', title: text.picked, note: text.pickedNote, at: order.pickedUpAt },
    { id: 'eta', title: text.eta, note: text.etaNote, at: order.expectedDeliveryAt },
    { id: 'delivered', title: text.delivered, note: text.deliveredNote, at: order.deliveredAt },
  ];
  return events
    .flatMap(({ at, ...event }) => (at ? { ...event, at } : []))
    .sort((one, other) => timeOf(one) - timeOf(other));
}
