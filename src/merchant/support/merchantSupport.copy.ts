/*
 * Holds the Arabic and English wording of the store's support screens, and turns codes from a
 * ticket into words. The tables are written as one ar and en pair per key, and copyByLanguage
 * turns them round, so that readers choose the language first and the key second, as in
 * supportCopy[language].submit. The guidance array is not turned round: its reader picks the
 * language on each title and summary. Author roles without an entry fall back to the system label,
 * and statuses go to the shared statusLabel except for one Arabic case.
 */
import type { Language } from '@/core/market';
import { statusLabel } from '@/tickets/tickets.copy';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

/**
 * Several entries serve more than one place, so a new wording has to fit them all. The entry
 * missingFields answers a blank subject or description both for a new ticket and for an update,
 * and relatedOrder is a field label in the forms as well as the text before the id in the thread.
 * The text of updateLocked puts the rule of canMerchantUpdateTicket into words: status NEW, or
 * UNDER_REVIEW with the latest note from an asking role. If that rule changes, both languages here
 * have to change with it.
 */
export const supportCopy = copyByLanguage({
  title: { ar: 'الدعم', en: 'Support' },
  subtitle: {
    ar: 'راجع طلبات الدعم وتابع ردود فريق الدعم.',
    en: 'View support requests and follow replies from the support team.',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  home: { ar: 'الرئيسية', en: 'Home' },
  create: { ar: 'تذكرة جديدة', en: 'New ticket' },
  tickets: { ar: 'التذاكر', en: 'Tickets' },
  help: { ar: 'مركز المساعدة', en: 'Help center' },

  open: { ar: 'مفتوحة', en: 'Open' },
  resolved: { ar: 'محلولة', en: 'Resolved' },
  backlog: { ar: 'قيد المتابعة', en: 'Backlog' },
  responseSla: { ar: 'زمن الاستجابة', en: 'Response SLA' },
  storeTickets: { ar: 'تذاكر المتجر', en: 'Store tickets' },
  statsHint: {
    ar: 'تُحسب الأرقام من سجل التذاكر الحقيقي الخاص بالتاجر فقط.',
    en: 'Counts are calculated from the real merchant ticket ledger only.',
  },
  supportDesk: {
    ar: 'يتم توجيه الطلب إلى فريق دعم التينانت مع الحفاظ على سجل المراجعة نفسه.',
    en: 'The request is routed to the tenant support desk and keeps the same audit trail.',
  },
  helpTitle: { ar: 'إرشادات التاجر', en: 'Merchant guidance' },
  helpHint: {
    ar: 'محتوى المساعدة هنا يطابق موضوعات الـ Help Center في البوابة.',
    en: 'The articles below mirror the Help Center themes exposed in the portal.',
  },

  loadError: { ar: 'تعذر تحميل تذاكر الدعم.', en: 'Unable to load support tickets.' },
  empty: { ar: 'لا توجد تذاكر دعم حالية.', en: 'There are no support tickets right now.' },
  noSelection: {
    ar: 'اختر تذكرة من القائمة لمراجعة التفاصيل.',
    en: 'Select a ticket from the list to inspect the thread.',
  },
  gone: {
    ar: 'لم تعد هذه التذكرة موجودة. اختر تذكرة أخرى من القائمة.',
    en: 'This ticket no longer exists. Select another one from the list.',
  },
  ticketError: { ar: 'تعذر تحميل هذه التذكرة.', en: 'Unable to load this ticket.' },
  noNotes: { ar: 'لا توجد ملاحظات إضافية حتى الآن.', en: 'No additional notes have been added yet.' },
  requestedInfo: { ar: 'طلب التينانت معلومات إضافية', en: 'Tenant requested more information' },
  responsePlaceholder: {
    ar: 'أضف المعلومات التي طلبها فريق الدعم.',
    en: 'Add the information requested by the support team.',
  },

  subject: { ar: 'الموضوع', en: 'Subject' },
  category: { ar: 'الفئة', en: 'Category' },
  priority: { ar: 'الأولوية', en: 'Priority' },
  description: { ar: 'الوصف', en: 'Description' },
  relatedOrder: { ar: 'الطلب المرتبط', en: 'Related order' },
  submit: { ar: 'إرسال التذكرة', en: 'Submit ticket' },
  updateNote: { ar: 'إضافة معلومات', en: 'Add information' },
  saveUpdate: { ar: 'حفظ التحديث', en: 'Save update' },
  created: { ar: 'أُنشئت', en: 'Created' },
  updated: { ar: 'آخر تحديث', en: 'Updated' },
  timeline: { ar: 'سجل المتابعة', en: 'Activity timeline' },
  properties: { ar: 'الخصائص', en: 'Properties' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },

  createSuccess: { ar: 'تم إنشاء تذكرة الدعم بنجاح.', en: 'Support ticket created successfully.' },
  updateSuccess: { ar: 'تم تحديث التذكرة وإضافة الملاحظة.', en: 'Ticket updated and note appended.' },
  deleteTitle: { ar: 'حذف التذكرة', en: 'Delete ticket' },
  deleteBody: {
    ar: 'سيتم حذف التذكرة من سجل التاجر الحقيقي قبل بدء مراجعة التينانت. هل تريد المتابعة؟',
    en: 'This will delete the real merchant ticket before tenant review starts. Continue?',
  },
  deleteDone: { ar: 'تم حذف التذكرة.', en: 'Ticket deleted.' },
  deleteError: { ar: 'تعذر حذف التذكرة.', en: 'Unable to delete the ticket.' },
  missingFields: { ar: 'الموضوع والوصف إلزاميان.', en: 'Subject and description are required.' },
  updateLocked: {
    ar: 'يمكن تعديل التذكرة الجديدة فقط، أو التذكرة قيد المراجعة عندما يطلب التينانت معلومات إضافية.',
    en: 'Only new tickets, or under-review tickets that explicitly requested more information, can be updated.',
  },
});

/**
 * The keys are the codes in ticketCategories, and a code added there needs an entry here, because
 * the new-ticket form builds one choice per code and the thread looks up its subtitle directly,
 * without a fallback. Tickets that were read through the schema do find an entry: "order" is put
 * in upper case and reads "Order", while an unlisted "REFUND" has already become STORE and reads
 * "Store".
 */
export const categoryLabels = copyByLanguage({
  CATALOG: { ar: 'الكتالوج', en: 'Catalog' },
  ORDER: { ar: 'الطلبات', en: 'Order' },
  BILLING: { ar: 'الفوترة', en: 'Billing' },
  STORE: { ar: 'المتجر', en: 'Store' },
  TECHNICAL: { ar: 'تقني', en: 'Technical' },
});

/**
 * Roles arrive in upper case, as the ticket schema converts them, so the keys have to be upper
 * case too. Both tenant roles share one label, and a store cannot tell from it which of them
 * wrote. SYSTEM is also the fallback of authorLabel: a role without an entry, such as "COURIER",
 * reads "System", so this key has to stay even if no note carries that role.
 */
const authors = copyByLanguage({
  MERCHANT: { ar: 'التاجر', en: 'Merchant' },
  TENANT_ADMIN: { ar: 'التينانت', en: 'Tenant' },
  TENANT_MANAGER: { ar: 'التينانت', en: 'Tenant' },
  SUPPORT: { ar: 'الدعم', en: 'Support' },
  SYSTEM: { ar: 'النظام', en: 'System' },
});

/** The author of a message, by role. */
export const authorLabel = (role: string, language: Language) =>
  knownText(authors[language], role) ?? authors[language].SYSTEM;

/** In Arabic, stores read the same word for a ticket in progress as for an order that is being prepared. */
export const merchantStatusLabel = (status: string, language: Language) =>
  status === 'IN_PROGRESS' && language === 'ar' ? 'قيد التنفيذ' : statusLabel(status, language);

/** The help articles. */
export const guidance = [
  {
    title: { ar: 'معايير التعامل مع الطلبات', en: 'Order handling standards' },
    summary: {
      ar: 'اقبل فقط الطلبات التي تستطيع تجهيزها ضمن وقت التحضير المعلن، وتحقق من الطرد قبل تسليمه.',
      en: 'Accept only orders that you can fulfil within the published preparation time, and check the package before handover.',
    },
  },
  {
    title: { ar: 'جودة الكتالوج والصور', en: 'Catalog & visual quality' },
    summary: {
      ar: 'اجعل الصور واضحة والفئات مفهومة والأسعار مطابقة للواقع، لتقل الاعتراضات.',
      en: 'Keep pictures clear, categories understandable and prices true to reality: that means fewer disputes.',
    },
  },
  {
    title: { ar: 'الفوترة والتسوية', en: 'Billing & reconciliation' },
    summary: {
      ar: 'عند اختلاف فاتورة، اذكر رقم الطلب والفترة والفرق بالضبط، لتتم المطابقة بسرعة.',
      en: 'When a bill differs, give the order reference, the period and the exact difference, so that it is reconciled quickly.',
    },
  },
  {
    title: { ar: 'دليل التصعيد', en: 'Escalation playbook' },
    summary: {
      ar: 'افتح تذكرة لمشكلة قائمة ومحددة فقط، وأجب في المحادثة نفسها عندما يطلب التينانت معلومات إضافية.',
      en: 'Open tickets only for concrete live problems, and answer in the same thread when the tenant asks for more information.',
    },
  },
];
