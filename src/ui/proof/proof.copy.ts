/*
 * Holds the Arabic and English texts that the proof components pick by language.
 */
import { copyByLanguage } from '../language/copyTable';

/**
 * `retry` belongs to a single picture, `reload` to the whole record. `photo` and `signature` also
 * become part of the name under which a picture is cached.
 */
export const proofCopy = copyByLanguage({
  title: { ar: 'إثبات التسليم', en: 'Proof of delivery' },
  recorded: { ar: 'تم توثيق التسليم', en: 'Delivery documented' },
  photo: { ar: 'صورة التسليم', en: 'Delivery photo' },
  signature: { ar: 'توقيع الاستلام', en: 'Recipient signature' },
  open: { ar: 'عرض ملء الشاشة', en: 'View full screen' },
  close: { ar: 'إغلاق', en: 'Close' },
  error: { ar: 'تعذّر تحميل الإثبات', en: 'Unable to load proof' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  hint: { ar: 'قرّب بإصبعين واسحب لاستكشاف التفاصيل', en: 'Pinch to zoom and drag to explore' },
  reset: { ar: 'الحجم الأصلي', en: 'Original size' },
  loading: { ar: 'تحميل إثبات التسليم', en: 'Loading delivery proof' },
  reload: { ar: 'إعادة تحميل إثبات التسليم', en: 'Retry loading delivery proof' },
});
