/*
 * Holds the shared texts of the operator's workspace in Arabic and English, in five tables by
 * subject. Both languages of a text stand side by side where it is written, and `copyByLanguage`
 * turns each table so that the language comes first. The tables are then joined by language once,
 * when the module loads. A caller picks the language with `tenantMobileCopy` and takes the tables
 * it needs from the result.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

/** Names of the screens, used as their titles and on all links to them. */
const menu = copyByLanguage({
  finance: { ar: 'المالية', en: 'Finance' },
  settlements: { ar: 'تسويات التجار', en: 'Merchant settlements' },
  driverPayouts: { ar: 'مستحقات السائقين', en: 'Driver payouts' },
  invoices: { ar: 'الفواتير', en: 'Invoices' },
  dispatch: { ar: 'التوزيع', en: 'Dispatch' },
  merchants: { ar: 'التجار', en: 'Merchants' },
  customers: { ar: 'العملاء', en: 'Customers' },
  drivers: { ar: 'السائقون', en: 'Drivers' },
  devices: { ar: 'أجهزة التجار', en: 'Merchant devices' },
  reports: { ar: 'التقارير', en: 'Reports' },
  merchantRequests: { ar: 'طلبات التجار', en: 'Merchant requests' },
  driverRequests: { ar: 'طلبات السائقين', en: 'Driver requests' },
  directRequests: { ar: 'الطلبات المباشرة', en: 'Direct requests' },
  zones: { ar: 'المناطق', en: 'Zones' },
  liveMap: { ar: 'الخريطة الحية', en: 'Live map' },
  users: { ar: 'المستخدمون والفريق', en: 'Users & team' },
  workflow: { ar: 'سير العمل', en: 'Workflow' },
  audit: { ar: 'التدقيق', en: 'Audit' },
  notifications: { ar: 'الإشعارات', en: 'Notifications' },
  settings: { ar: 'الإعدادات', en: 'Settings' },
  support: { ar: 'الدعم', en: 'Support' },
});

/**
 * States of a page, buttons, field labels and short messages. A change here reaches further than
 * one label: for the team alone, `empty` is the title when the filters find nobody, `notAvailable`
 * stands for an unknown role or permission, `details` for an unknown counter, and `role` is both a
 * heading above the filter chips and a key in the result of `accessTexts`.
 */
const common = copyByLanguage({
  loading: { ar: 'جاري التحميل...', en: 'Loading...' },
  error: { ar: 'تعذر تحميل هذه الصفحة.', en: 'Unable to load this page.' },
  empty: { ar: 'لا توجد معلومات متاحة بعد.', en: 'No information is available yet.' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  save: { ar: 'حفظ', en: 'Save' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
  status: { ar: 'الحالة', en: 'Status' },
  payment: { ar: 'الدفع', en: 'Payment' },
  details: { ar: 'التفاصيل', en: 'Details' },
  notAvailable: { ar: 'غير متاح', en: 'Not available' },
  inviteTeamMember: { ar: 'دعوة عضو فريق', en: 'Invite team member' },
  createInvitation: { ar: 'إنشاء دعوة', en: 'Create invitation' },
  systemProfile: { ar: 'إعدادات المؤسسة', en: 'Organisation settings' },
  invoiceReplyTo: { ar: 'عنوان الرد على الفاتورة', en: 'Invoice reply-to' },
  defaultLanguage: { ar: 'اللغة الافتراضية', en: 'Default language' },
  defaultCurrency: { ar: 'العملة الافتراضية', en: 'Default currency' },
  mapOverlayGap: {
    ar: 'تظهر مواقع السائقين عند توفر مشاركة الموقع الحالية.',
    en: 'Driver locations appear when current location sharing is available.',
  },
  liveCoordinates: { ar: 'إحداثيات حية', en: 'Live coordinates' },
  lastLocation: { ar: 'آخر تحديث للموقع', en: 'Last location update' },
  noLiveCoordinates: {
    ar: 'لا توجد إحداثيات حية متاحة لهذا السائق.',
    en: 'No live coordinates are currently available for this driver.',
  },
  mission: { ar: 'المهمة', en: 'Mission' },
  store: { ar: 'المتجر', en: 'Store' },
  destination: { ar: 'الوجهة', en: 'Destination' },
  noActiveMission: { ar: 'لا توجد مهمة نشطة مسندة.', en: 'No active mission assigned.' },
  invitationPermissions: { ar: 'صلاحيات الدعوة', en: 'Invitation permissions' },
  memberPermissions: { ar: 'صلاحيات العضو', en: 'Member permissions' },
  name: { ar: 'الاسم', en: 'Name' },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  role: { ar: 'الدور', en: 'Role' },
  editAccess: { ar: 'تعديل الصلاحيات', en: 'Edit access' },
  saveAccess: { ar: 'حفظ الصلاحيات', en: 'Save access' },
  noPermissions: { ar: 'لا توجد صلاحيات معينة', en: 'No permissions assigned' },
  accessUpdated: { ar: 'تم تحديث صلاحيات العضو.', en: 'Member access was updated.' },
  typeNewValue: { ar: 'اكتب القيمة الجديدة.', en: 'Type the new value.' },
  unreadableAmount: { ar: 'اكتب مبلغًا مثل 25000 أو 12.50.', en: 'Enter an amount such as 25000 or 12.50.' },
  saveSuccess: { ar: 'تم حفظ الإعدادات.', en: 'Settings saved.' },
});

/**
 * These names differ from the role codes in the data, and `roleLabel` connects the two:
 * TENANT_MANAGER is shown as 'Operations Manager' through `tenantManager`. A role added here does
 * not appear until it has an entry there.
 */
const roles = copyByLanguage({
  tenantAdmin: { ar: 'مشرف المستأجر', en: 'Tenant Admin' },
  tenantManager: { ar: 'مدير العمليات', en: 'Operations Manager' },
  tenantDispatcher: { ar: 'مسؤول التوزيع', en: 'Dispatcher' },
  tenantFinance: { ar: 'مسؤول المالية', en: 'Finance Lead' },
});

/**
 * `onlyManager` in `teamCopy` quotes the text of `manageTenant` word for word in both languages,
 * so the two have to be changed together, or the advice names a permission that nobody can find.
 * The labels must also differ from each other within a language: `accessTexts` uses them as keys,
 * and of two equal ones only the last would remain.
 */
const permissions = copyByLanguage({
  manageTenant: { ar: 'إدارة المستأجر', en: 'Manage tenant' },
  manageOrders: { ar: 'إدارة الطلبات', en: 'Manage orders' },
  viewOrders: { ar: 'عرض الطلبات', en: 'View orders' },
  manageDrivers: { ar: 'إدارة السائقين', en: 'Manage drivers' },
  manageFleet: { ar: 'إدارة الأسطول', en: 'Manage fleet' },
  manageMerchants: { ar: 'إدارة التجار', en: 'Manage merchants' },
  manageLocations: { ar: 'إدارة التغطية الجغرافية', en: 'Manage geo coverage' },
  manageDispatch: { ar: 'إدارة التوزيع', en: 'Manage dispatch' },
  viewReports: { ar: 'عرض التقارير', en: 'View reports' },
  viewBilling: { ar: 'عرض الفوترة', en: 'View billing' },
  manageFinance: { ar: 'إدارة المالية', en: 'Manage finance' },
  manageTickets: { ar: 'إدارة الدعم', en: 'Manage support' },
});

/**
 * The keys are the names of the counters in the answer, because `summaryLabel` looks them up
 * unchanged. With a key renamed here, its counter would be shown as 'Details'. The order has no
 * effect on the screen, which follows the order of the answer.
 */
const summaries = copyByLanguage({
  totalMembers: { ar: 'إجمالي الأعضاء', en: 'Total members' },
  activeMembers: { ar: 'الأعضاء النشطون', en: 'Active members' },
  pendingInvites: { ar: 'الدعوات المعلقة', en: 'Pending invites' },
});

/**
 * Regrouped so that one choice of language settles all five tables, and a title cannot come from
 * one language and the labels below it from the other. A further table has to be added to both
 * lines.
 */
const copy = {
  ar: { menu: menu.ar, common: common.ar, roles: roles.ar, permissions: permissions.ar, summaries: summaries.ar },
  en: { menu: menu.en, common: common.en, roles: roles.en, permissions: permissions.en, summaries: summaries.en },
};

/** Texts that several screens of the console share. */
export function tenantMobileCopy(language: Language) {
  // Nothing is built at this point: the same language gives the same object each time, so calling
  // this on every render costs only a lookup.
  return copy[language];
}
