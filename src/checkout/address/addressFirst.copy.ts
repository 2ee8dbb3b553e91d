/*
 * Asks for a delivery address in Arabic or English; `useAddressObstacle` also uses the title as
 * its action label.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const addressFirstCopy = copyByLanguage({
  title: { ar: 'أضف عنوان التوصيل', en: 'Add your delivery address' },
  body: { ar: 'عندها ترى هنا ما يصل إليك.', en: 'Then you see here what can be delivered to you.' },
});
