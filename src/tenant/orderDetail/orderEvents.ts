import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { orderReference } from '../orders/orderList';
import { orderMoments } from '../orders/orderMoments';
import type { TenantOrderDetails } from './orderDetail';

const notes = copyByLanguage({
  driverAccepted: { ar: 'أكد السائق الجاهزية للاستلام.', en: 'The driver confirmed pickup availability.' },
  eta: {
    ar: 'وقت الوصول المتوقع بحسب خطة التوزيع الحالية.',
    en: 'Projected ETA based on the current dispatch plan.',
  },
});

const entered: Record<Language, (reference: string) => string> = {
  ar: (reference) => `دخل الطلب ${reference} إلى عمليات المستأجر.`,
  en: (reference) => `Mission ${reference} entered tenant operations.`,
};

/** The event's time for sorting. Events with an unreadable time come last. */
const timeOf = ({ at }: { at: string }) => Date.parse(at) || Number.MAX_SAFE_INTEGER;

/** The order's events, the earliest first. */
export function timelineFor(order: TenantOrderDetails, language: Language) {
  const created = entered[language](orderReference(order));
  const assigned = order.driverName ?? order.driverId ?? '-';
  return orderMoments(order, language, { ...notes[language], created, assigned }).sort(
    (one, other) => timeOf(one) - timeOf(other),
  );
}
