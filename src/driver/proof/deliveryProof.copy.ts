/*
 * Holds the Arabic and English texts for giving proof of delivery, in two tables that callers
 * index by language first and then by entry.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some entries serve several places, so a new wording changes them all: `cancel` labels buttons in
 * the pad, the preview and the camera dialog, and `proof` titles the page as well as alerts.
 */
export const deliveryProofCopy = copyByLanguage({
  proof: { ar: 'إثبات التسليم', en: 'Proof of delivery' },
  choose: { ar: 'اختر طريقة واحدة لإثبات التسليم.', en: 'Choose one method to prove delivery.' },
  signature: { ar: 'توقيع العميل', en: 'Customer signature' },
  clear: { ar: 'مسح التوقيع', en: 'Clear' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  confirmSignature: { ar: 'اعتماد التوقيع', en: 'Confirm signature' },
  emptySignature: {
    ar: 'يجب أن يحتوي التوقيع على خط واضح قبل اعتماده.',
    en: 'Add a clear signature stroke before confirming.',
  },
  sendTitle: { ar: 'إرسال إثبات التسليم؟', en: 'Submit proof of delivery?' },
  sendBody: {
    ar: 'بعد الإرسال، سيُطلب من العميل تأكيد استلام الطلب.',
    en: 'After submission, the customer will be asked to confirm receipt.',
  },
  send: { ar: 'إرسال الإثبات', en: 'Submit proof' },
  ready: { ar: 'الإثبات جاهز للمراجعة والإرسال.', en: 'Proof is ready to review and submit.' },
  stored: { ar: 'تم حفظ إثبات التسليم بأمان.', en: 'Proof of delivery was stored securely.' },
});

/**
 * Shown before the phone's own permission question, when `willAsk` says that one is coming. The
 * dialog takes its cancel label from the table above.
 */
export const cameraPermissionCopy = copyByLanguage({
  title: { ar: 'السماح بالكاميرا', en: 'Allow camera access' },
  body: {
    ar: 'يحتاج NOLTO Devid إلى الكاميرا لالتقاط صورة إثبات التسليم لهذه المهمة فقط.',
    en: 'NOLTO Devid needs the camera to capture proof of delivery for this mission only.',
  },
  proceed: { ar: 'متابعة', en: 'Continue' },
});
