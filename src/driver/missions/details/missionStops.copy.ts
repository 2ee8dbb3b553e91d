import { copyByLanguage } from '@/ui/language/copyTable';

export const missionStopsCopy = copyByLanguage({
  customer: { ar: 'العميل', en: 'Customer' },
  mission: { ar: 'مهمة توصيل', en: 'Delivery mission' },
  startDelivery: { ar: 'بدء التوصيل', en: 'Start delivery' },
  confirmDelivery: { ar: 'تأكيد التسليم', en: 'Confirm delivery' },
  busyElsewhere: {
    ar: 'لديك مهمة نشطة. أكملها قبل قبول طلب جديد.',
    en: 'You already have an active mission. Complete it before accepting another order.',
  },
  yourLocation: { ar: 'موقعك', en: 'Your location' },
});
