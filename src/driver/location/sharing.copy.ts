import { copyByLanguage } from '@/ui/language/copyTable';

/** The notification that the phone shows while a driver's position is shared. */
export const trackingNotification = copyByLanguage({
  title: { ar: 'مشاركة الموقع مفعّلة', en: 'Location sharing is active' },
  body: {
    ar: 'تتم مشاركة موقعك أثناء مهمة التوصيل الحالية.',
    en: 'Your location is being shared for the current delivery.',
  },
});
