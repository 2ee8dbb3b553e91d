import { copyByLanguage } from '@/ui/language/copyTable';

export const availabilityCardCopy = copyByLanguage({
  title: { ar: 'حالة العمل', en: 'Availability' },
  online: { ar: 'أنت متصل الآن', en: 'You’re online' },
  ready: { ar: 'جاهز للانطلاق؟', en: 'Ready to deliver?' },
  goOnline: { ar: 'بدء استقبال المهام', en: 'Go online' },
  goOffline: { ar: 'إيقاف استقبال المهام', en: 'Go offline' },
  outside: {
    ar: 'أنت خارج نطاق الخدمة. تتاح المهام تلقائيًا عند عودتك إلى نطاق التغطية.',
    en: 'Outside your service area. Offers resume automatically when you return.',
  },
});
