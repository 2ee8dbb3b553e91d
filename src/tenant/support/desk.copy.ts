/*
 * Holds the Arabic and English wording of the tenant's support desk, grouped into tables by where
 * the keys come from. Components pick a language first and then a key, as in
 * `deskCopy[language].save`. The keys of the label tables are data values such as a ticket's
 * source or status, so they have to match those values exactly. Other keys are plain names chosen
 * for the screens, and a few of them are also results of `buildTenantSupportPatch`.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * `noteRequired`, `resolutionRequired`, `textsRequired` and `nothingNew` are the values of
 * `Missing` in the review code, so renaming one here means renaming it there. Moving an incoming
 * ticket from NEW to IN_PROGRESS without a note, for example, yields the string `noteRequired`,
 * which is the key of the message to show. `escalationHint` stands in for the status choice on
 * requests to the platform, whose replies carry no status.
 */
export const deskCopy = copyByLanguage({
  title: { ar: 'طلبات الدعم', en: 'Support requests' },
  subtitle: {
    ar: 'راجع طلبات الدعم والتصعيدات والردود.',
    en: 'Review support requests, escalations, and replies.',
  },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  period: { ar: 'الفترة', en: 'Period' },
  incoming: { ar: 'الواردة', en: 'Incoming' },
  escalation: { ar: 'التصعيدات', en: 'Escalation' },
  total: { ar: 'الإجمالي', en: 'Total' },
  newRequests: { ar: 'الجديدة', en: 'New' },
  underReview: { ar: 'قيد المراجعة', en: 'Under review' },
  inProgress: { ar: 'قيد المعالجة', en: 'In progress' },
  resolved: { ar: 'المحلولة', en: 'Resolved' },
  searchPlaceholder: {
    ar: 'ابحث بالموضوع أو المُبلِّغ أو المرجع...',
    en: 'Search by subject, reporter, or reference...',
  },
  queue: { ar: 'طلبات الدعم', en: 'Support requests' },
  noTickets: {
    ar: 'لا توجد تذاكر دعم مطابقة لهذا النطاق.',
    en: 'No support requests match the selected filters.',
  },
  statsError: { ar: 'تعذر تحميل إحصاءات الدعم.', en: 'Unable to load support statistics.' },
  listError: { ar: 'تعذر تحميل طلبات الدعم.', en: 'Unable to load support requests.' },
  ticketError: { ar: 'تعذر تحميل هذه التذكرة.', en: 'Unable to load this request.' },
  gone: {
    ar: 'لم تعد هذه التذكرة موجودة. اختر غيرها من القائمة.',
    en: 'This request no longer exists. Choose another one from the list.',
  },
  reference: { ar: 'المرجع', en: 'Reference' },
  subject: { ar: 'الموضوع', en: 'Subject' },
  reporter: { ar: 'المُبلِّغ', en: 'Reporter' },
  edit: { ar: 'مراجعة', en: 'Triage' },
  delete: { ar: 'حذف', en: 'Delete' },

  source: { ar: 'المصدر', en: 'Source' },
  store: { ar: 'المتجر', en: 'Store' },
  created: { ar: 'تاريخ الإنشاء', en: 'Created' },
  problemContext: { ar: 'سياق المشكلة', en: 'Problem context' },
  attachments: { ar: 'المرفقات', en: 'Attachments' },
  noAttachments: { ar: 'لا توجد مرفقات مرتبطة بعد.', en: 'No attachments linked yet.' },
  thread: { ar: 'المحادثة', en: 'Conversation' },
  noNotes: { ar: 'لا توجد ردود بعد.', en: 'No replies yet.' },
  finalResolution: { ar: 'الحل النهائي', en: 'Final resolution' },
  withPlatform: {
    ar: 'صُعّدت هذه التذكرة، ويجيب عنها الآن دعم المنصة.',
    en: 'Escalated: platform support answers this now.',
  },
  escalate: { ar: 'تصعيد إلى المنصة', en: 'Escalate to platform' },

  triageTitle: { ar: 'مراجعة التذاكر', en: 'Ticket review' },
  triageDesc: {
    ar: 'حدِّث الحالة، وأضف ملاحظات، وأرفق مستندات، أو صعِّد إلى دعم المنصة.',
    en: 'Update the status, add notes, attach documents, or escalate to platform support.',
  },
  escalationHint: {
    ar: 'تُدار حالة التصعيد بواسطة فريق دعم المنصة.',
    en: 'Escalation status is managed by the platform support team.',
  },
  status: { ar: 'الحالة', en: 'Status' },
  note: { ar: 'الملاحظة', en: 'Note' },
  updatePlaceholder: {
    ar: 'اشرح الإجراء المتخذ أو اطلب معلومات إضافية...',
    en: 'Explain the action taken or request more information...',
  },
  save: { ar: 'حفظ التغييرات', en: 'Save changes' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },

  noteRequired: {
    ar: 'الملاحظة مطلوبة قبل نقل التذكرة إلى المراجعة أو قيد المعالجة.',
    en: 'A note is required before moving the ticket into review or progress.',
  },
  resolutionRequired: {
    ar: 'ملاحظات الحل مطلوبة قبل إغلاق التذكرة.',
    en: 'Resolution notes are required before closing the ticket.',
  },
  textsRequired: {
    ar: 'اكتب الموضوع وسياق المشكلة قبل الحفظ.',
    en: 'Write the subject and the problem context before saving.',
  },
  nothingNew: {
    ar: 'لا يوجد ما يُحفظ بعد: اكتب ملاحظة أو أرفق ملفًا.',
    en: 'There is nothing to save yet: write a note or attach a file.',
  },
  updateSuccess: { ar: 'تم تحديث التذكرة بنجاح.', en: 'Ticket updated successfully.' },
  deleteTitle: { ar: 'حذف هذا التصعيد؟', en: 'Delete escalation?' },
  deleteDesc: {
    ar: 'يمكن حذف التصعيدات المسودة فقط. هذا الإجراء نهائي.',
    en: 'Only draft escalations can be deleted. This action is permanent.',
  },
  confirmDelete: { ar: 'حذف التصعيد', en: 'Delete escalation' },
  deleteBlocked: {
    ar: 'يمكن حذف التصعيدات المسودة فقط.',
    en: 'Only draft escalations can be deleted from the tenant support desk.',
  },
  deleteSuccess: { ar: 'تم حذف التصعيد بنجاح.', en: 'Escalation deleted successfully.' },
});

/**
 * Keyed by `sourceType`. ALL is a choice of the filter: the ticket and statistics requests leave
 * the parameter out for it instead of sending the word. The ticket card also uses these labels
 * when a ticket names no reporter, so one from a driver reads "Reporter: Drivers".
 */
export const sourceLabels = copyByLanguage({
  ALL: { ar: 'كل المصادر', en: 'All sources' },
  DRIVER: { ar: 'السائقون', en: 'Drivers' },
  CUSTOMER: { ar: 'العملاء', en: 'Customers' },
  MERCHANT: { ar: 'التجار', en: 'Merchants' },
  TENANT: { ar: 'المستأجر', en: 'Tenant' },
  SUPPORT: { ar: 'الدعم', en: 'Support' },
});

/**
 * Covers more statuses than the four an operator can choose in a review, because a ticket can come
 * from the server in one of the others, such as WAITING_CUSTOMER. The badge, the card's label and
 * the review chips all look up their text here, so a status without an entry would be shown
 * without a name.
 */
export const deskStatusLabels = copyByLanguage({
  NEW: { ar: 'جديدة', en: 'New' },
  OPEN: { ar: 'مفتوحة', en: 'Open' },
  WAITING_CUSTOMER: { ar: 'بانتظار العميل', en: 'Awaiting customer' },
  WAITING_THIRD_PARTY: { ar: 'بانتظار طرف ثالث', en: 'Awaiting third party' },
  WAITING_INTERNAL: { ar: 'بانتظار فريق الدعم', en: 'Awaiting support team' },
  UNDER_REVIEW: { ar: 'قيد المراجعة', en: 'Under review' },
  IN_PROGRESS: { ar: 'قيد المعالجة', en: 'In progress' },
  RESOLVED: { ar: 'المحلولة', en: 'Resolved' },
  CLOSED: { ar: 'مغلقة', en: 'Closed' },
});

/**
 * The keys are the fixed ranges of `SupportPeriod` and are sent to the server as they stand, so
 * only the labels may be reworded. In `3m` the letter means months, as the Arabic label spells
 * out. The `custom` range has no entry, since it is described by its own `from` and `to`.
 */
export const rangeLabels = copyByLanguage({
  '24h': { ar: '24 س', en: '24h' },
  '7d': { ar: '7 أيام', en: '7d' },
  '30d': { ar: '30 يومًا', en: '30d' },
  '3m': { ar: '3 أشهر', en: '3m' },
  '1y': { ar: 'سنة', en: '1y' },
});

/**
 * Wording for handing an existing ticket on. The promise that the conversation and files stay fits
 * how the escalation travels: `escalateToSuperAdmin` is part of a patch to the same ticket id, and
 * no second ticket is created by the client.
 */
export const escalationCopy = copyByLanguage({
  title: { ar: 'تصعيد إلى المشرف العام', en: 'Escalate to Super Admin' },
  explanation: {
    ar: 'ستبقى المحادثة والمرفقات وسجل المتابعة ضمن التذكرة نفسها.',
    en: 'The same ticket keeps its conversation, attachments and support history.',
  },
  reason: { ar: 'سبب التصعيد (اختياري)', en: 'Escalation reason (optional)' },
});

/**
 * Wording for a new request to the platform, as opposed to escalating a ticket that already
 * exists. Subject and description are the two fields of `PlatformRequest`, and neither is optional
 * there. `failed` invites another try, for which `createPlatformRequest` takes its idempotency key
 * from the caller, so the same key can be used again.
 */
export const platformRequestCopy = copyByLanguage({
  title: { ar: 'طلب دعم من المنصة', en: 'Request platform support' },
  subject: { ar: 'الموضوع', en: 'Subject' },
  description: { ar: 'كيف يمكننا مساعدتك؟', en: 'How can we help?' },
  send: { ar: 'إرسال طلب الدعم', en: 'Send support request' },
  failed: { ar: 'تعذر إرسال الطلب. حاول مجددًا.', en: 'Unable to send your request. Please try again.' },
});
