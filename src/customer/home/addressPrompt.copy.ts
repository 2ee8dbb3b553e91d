import { copyByLanguage } from '@/ui/language/copyTable';

export const addressPromptCopy = copyByLanguage({
  title: { ar: 'أضف عنوان التوصيل', en: 'Add a delivery address' },
  message: {
    ar: 'يمكنك استخدام موقعك الحقيقي أو إدخال العنوان يدويًا. يمكنك أيضًا المتابعة دون مشاركة الموقع.',
    en: 'Use your real location or enter the address manually. You can also continue without sharing location.',
  },
  later: { ar: 'لاحقًا', en: 'Later' },
  manually: { ar: 'إدخال يدوي', en: 'Enter manually' },
  useLocation: { ar: 'استخدام موقعي', en: 'Use my location' },
});
