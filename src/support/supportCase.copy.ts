/*
 * Holds the Arabic and English texts about support cases: the list with its empty and failed
 * states, the details, the timeline and the note form.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Entries are written text by text, but read language first, as in caseCopy[language].queue. A new
 * entry needs both languages, since a reader picks one of them at render.
 */
export const caseCopy = copyByLanguage({
  scoped: { ar: 'وصول مقيّد', en: 'Scoped access' },
  scopedBody: { ar: 'تظهر فقط الأدلة المرتبطة بالحالة.', en: 'Only case-bound evidence is visible.' },
  context: { ar: 'سياق الحالة', en: 'Case context' },
  source: { ar: 'المصدر', en: 'Source' },
  priority: { ar: 'الأولوية', en: 'Priority' },
  status: { ar: 'الحالة', en: 'Status' },
  opened: { ar: 'تم الفتح', en: 'Opened' },
  updated: { ar: 'آخر تحديث', en: 'Updated' },
  timeline: { ar: 'مسار الحالة', en: 'Case timeline' },
  received: { ar: 'تم استلام البلاغ', en: 'Report received' },
  addNote: { ar: 'إضافة ملاحظة', en: 'Add note' },
  saveNote: { ar: 'حفظ الملاحظة', en: 'Save note' },
  noteHint: { ar: 'اكتب ملاحظة مرتبطة بالحالة', en: 'Write a case-bound note' },
  escalate: { ar: 'تصعيد', en: 'Escalate' },
  queue: { ar: 'حالات الدعم', en: 'Support cases' },
  empty: { ar: 'لا توجد حالات دعم.', en: 'No support cases are available.' },
  failed: { ar: 'تعذّر تحميل الحالات.', en: 'Support cases are unavailable right now.' },
});
