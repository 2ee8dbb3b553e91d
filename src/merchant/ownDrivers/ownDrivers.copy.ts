/*
 * Holds the Arabic and English texts for the store's own drivers, grouped by where they appear:
 * the team list with its invitation form, the status filter, the driver card with its profile, and
 * the driver's papers. Every entry pairs both languages under one key, so a text added in one
 * language needs its counterpart beside it. Each group goes through `copyByLanguage` as a whole.
 * The groups do not refer to each other, so a text that occurs in two of them, such as the one for
 * retrying, has to be changed in both.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/** Texts of the store's own drivers that the registration does not also use. Those are in `ownDriverCopy`. */
export const ownTeamCopy = copyByLanguage({
  intro: { ar: 'فريق متجرك، في مكان واحد', en: 'Your store team, in one place' },
  loading: { ar: 'جارٍ تحميل فريق المتجر…', en: 'Loading your store team…' },
  unread: { ar: 'تعذّر تحميل السائقين', en: 'Unable to load drivers' },
  checkConnection: { ar: 'تحقّق من اتصالك وحاول مجددًا.', en: 'Check your connection and try again.' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },

  team: { ar: 'فريق التوصيل', en: 'Delivery team' },
  linked: { ar: 'مرتبط بالمتجر', en: 'active relationships' },
  add: { ar: 'إضافة سائق جديد', en: 'Add new driver' },
  search: { ar: 'البحث في الفريق', en: 'Search your team' },
  searchHint: { ar: 'الاسم أو الهاتف أو البريد', en: 'Name, phone or email' },
  noMatch: { ar: 'لا توجد نتائج مطابقة', en: 'No matching drivers' },
  noMatchHint: { ar: 'جرّب اسمًا آخر أو غيّر الفلتر.', en: 'Try another name or change the filter.' },
  empty: { ar: 'ابدأ بتكوين فريقك', en: 'Build your delivery team' },
  emptyHint: {
    ar: 'ادعُ سائقًا لينضم إلى متجرك وتابع تفاصيله هنا.',
    en: 'Invite a driver to your store and manage their details here.',
  },
  more: { ar: 'عرض المزيد', en: 'Show more' },

  inviteTitle: { ar: 'دعوة سائق إلى المتجر', en: 'Invite a store driver' },
  inviteHint: {
    ar: 'أرسل دعوة آمنة إلى بريد السائق. يكتمل الارتباط بعد قبوله الدعوة بحسابه المعتمد.',
    en: 'Send a secure invitation to the driver’s email. The relationship starts when they accept with their approved account.',
  },
  ownSettlement: { ar: 'تسوية أجر هذا السائق', en: 'This driver’s settlement' },
  ownSettlementHint: {
    ar: 'يُحفظ هذا الاختيار لارتباط السائق بمتجرك. لا يغيّر أجور المهام المسندة سابقًا.',
    en: 'This choice applies to this driver’s relationship with your store. Previously assigned delivery fees stay unchanged.',
  },
  invitationLanguage: { ar: 'لغة الدعوة', en: 'Invitation language' },
  sending: { ar: 'جارٍ الإرسال…', en: 'Sending…' },
  saving: { ar: 'جارٍ الحفظ…', en: 'Saving…' },

  revokeHint: {
    ar: 'سيتوقف إسناد طلبات جديدة لهذا السائق من متجرك. تبقى سجلات التوصيل السابقة محفوظة.',
    en: 'New store orders will no longer be assigned to this driver. Previous delivery records are retained.',
  },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
});

/**
 * The upper-case keys are spelled like the values of a driver's `status`, so renaming one breaks a
 * lookup by status. `all` stands for no restriction and is not a status. ONBOARDING, which counts
 * as invited in `isInvited`, has no entry here and cannot be looked up in this table.
 */
export const teamFilterCopy = copyByLanguage({
  all: { ar: 'الكل', en: 'All' },
  ACTIVE: { ar: 'مرتبط', en: 'Active' },
  INVITED: { ar: 'مدعوّ', en: 'Invited' },
  REVOKED: { ar: 'غير مرتبط', en: 'Inactive' },
});

/**
 * `unknown` and `noEarnings` are different answers: the first says that the figures could not be
 * had, the second that they are known and there are none yet. The same holds for `noActivity` and
 * `noDelivery`. `lastDelivery` and `connectedSince` end in a space because they are beginnings of
 * a line that a value completes; trimming them would join the two.
 */
export const ownDriverCardCopy = copyByLanguage({
  onboarding: { ar: 'قيد استكمال الملف', en: 'Completing profile' },
  completed: { ar: 'توصيلات مكتملة', en: 'Completed deliveries' },
  paidByStore: {
    ar: 'يتولى المتجر تسوية أجر السائق مباشرة.',
    en: 'Driver compensation is settled by the merchant.',
  },
  earnings: { ar: 'أرباح التوصيل المسجّلة', en: 'Recorded delivery earnings' },
  unknown: { ar: 'البيانات غير متاحة حاليًا', en: 'Data currently unavailable' },
  noEarnings: { ar: 'لا أرباح مسجّلة بعد', en: 'No recorded earnings yet' },
  viewDetails: { ar: 'عرض تفاصيل السائق', en: 'View driver details' },
  viewProfile: { ar: 'عرض ملف السائق', en: 'View driver profile' },

  profile: { ar: 'ملف السائق', en: 'Driver profile' },
  lastDelivery: { ar: 'آخر توصيل مكتمل: ', en: 'Last completed delivery: ' },
  noDelivery: { ar: 'لا توجد توصيلات مكتملة لهذا المتجر بعد.', en: 'No completed deliveries for this store yet.' },
  noActivity: { ar: 'سجل النشاط غير متاح حاليًا.', en: 'Activity is currently unavailable.' },
  connectedSince: { ar: 'مرتبط بالمتجر منذ ', en: 'Connected since ' },
});

/**
 * `missing` suits a single value that is absent, as `papersSchema` allows null for the vehicle,
 * plate, license and address, whereas `none` is about an empty list of documents. `unread` and
 * `openFailed` are kept apart too: one is about loading the data, the other about opening a
 * document that is already listed.
 */
export const driverPapersCopy = copyByLanguage({
  title: { ar: 'المركبة والمستندات', en: 'Vehicle & documents' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  unread: { ar: 'تعذّر تحميل البيانات', en: 'Unable to load data' },
  vehicle: { ar: 'المركبة', en: 'Vehicle' },
  plate: { ar: 'رقم اللوحة', en: 'Plate number' },
  license: { ar: 'رخصة القيادة', en: 'Driving license' },
  address: { ar: 'العنوان', en: 'Address' },
  missing: { ar: 'غير متاح', en: 'Not available' },
  open: { ar: 'فتح المستند', en: 'Open document' },
  none: { ar: 'لم تُرفق مستندات متاحة بعد.', en: 'No documents are available yet.' },
  openFailed: {
    ar: 'تعذّر فتح المستند. تحقق من الاتصال والصلاحية.',
    en: 'Could not open the document. Check your connection and access.',
  },
});
