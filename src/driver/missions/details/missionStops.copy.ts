/*
 * Arabic and English labels for a mission's stops; StopStep puts the store's name after the
 * delivery labels.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

export const missionStopsCopy = copyByLanguage({
  mission: { ar: 'مهمة توصيل', en: 'Delivery mission' },
  startDelivery: { ar: 'بدء التوصيل', en: 'Start delivery' },
  confirmDelivery: { ar: 'تأكيد التسليم', en: 'Confirm delivery' },
  yourLocation: { ar: 'موقعك', en: 'Your location' },
});
