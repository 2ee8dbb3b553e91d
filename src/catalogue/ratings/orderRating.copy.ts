/*
 * Holds the Arabic and English texts for rating an order. The table stays private and is reached
 * through `copyFor`, which serves both the cards and the list of targets they show.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

const panelCopy = copyByLanguage({
  title: { ar: 'قيّم تجربتك', en: 'Rate your experience' },
  isPublic: {
    ar: 'يظهر تقييمك للجميع، ولا يمكن تغييره بعد إرساله.',
    en: 'Everybody can read your rating, and it cannot be changed once sent.',
  },
  driver: { ar: 'تقييم السائق', en: 'Rate the driver' },
  driverBody: { ar: 'كيف كانت تجربة التوصيل؟', en: 'How was your delivery experience?' },
  store: { ar: 'تقييم المتجر', en: 'Rate the store' },
  storeBody: { ar: 'كيف كانت تجربتك مع هذا المتجر؟', en: 'How was your experience with this store?' },
  comment: { ar: 'أضف تعليقًا', en: 'Add a comment' },
  submit: { ar: 'إرسال التقييم', en: 'Submit rating' },
  sent: { ar: 'تم إرسال تقييمك', en: 'Your rating was submitted' },
  retry: { ar: 'تعذر تحميل التقييمات. أعد المحاولة.', en: 'Ratings could not be loaded. Try again.' },
});

/**
 * Returns all texts of one language, so a caller chooses the language once: `copyFor('en').submit`
 * is "Submit rating".
 */
export function copyFor(language: Language) {
  return panelCopy[language];
}
