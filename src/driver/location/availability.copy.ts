import { copyByLanguage } from '@/ui/language/copyTable';

/** The notification that the phone shows while a driver waits for offers. */
export const availabilityNotice = copyByLanguage({
  title: { ar: 'أنت متصل لاستقبال الطلبات', en: 'Online for delivery offers' },
  body: {
    ar: 'يُحدّث موقعك لاستقبال الطلبات القريبة. اختر «إيقاف استقبال المهام» لإنهاء ذلك.',
    en: 'Location updates keep nearby offers available. Go offline to stop.',
  },
});
