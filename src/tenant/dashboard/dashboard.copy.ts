/*
 * Holds the texts of the tenant dashboard, each in Arabic and English. The table is written key
 * first, so that both versions of a text stand side by side, and copyByLanguage turns it round:
 * readers pick the language first and then the key, as alertsOf does with dashboardCopy[language].
 * The texts carry no logic and no placeholders. Whether an alert is listed, and with which count,
 * is decided in workload.ts, which puts the number beside the title instead of into it. The names
 * of the preset ranges are kept apart in ranges.ts, next to the code that computes with them.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * The keys are read by name elsewhere, so a renamed key has to change with its readers. Some texts
 * work in pairs or in several places: closed is the title and setPrices the note of one alert,
 * which alertsOf puts first when pricing is read as not enabled. The text openAll is the note for
 * an application list that is ready, and also for one that the staff member may not read. The
 * titles unreadNotifications, dispatchQueue, supportBacklog, merchantRequests and driverRequests
 * name alerts that disappear at a count of zero, so their wording need not cover "none".
 */
export const dashboardCopy = copyByLanguage({
  overview: { ar: 'لوحة تحكم المستأجر', en: 'Tenant dashboard' },
  commandCenter: {
    ar: 'تابع الطلبات والسائقين والتجار والعمليات المالية.',
    en: 'Monitor orders, drivers, merchants and financial activity.',
  },
  range: { ar: 'الفترة', en: 'Range' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  refreshFailed: {
    ar: 'تعذر تحميل لوحة التحكم. حاول مرة أخرى.',
    en: 'Unable to load the dashboard. Please try again.',
  },
  noDashboardData: {
    ar: 'لا تتوفر معلومات للوحة التحكم حاليًا.',
    en: 'Dashboard information is not available right now.',
  },
  preparing: { ar: 'جارٍ تجهيز ملخص الطلبات والتوصيلات…', en: 'Preparing your orders and delivery summary…' },
  profile: { ar: 'الحساب', en: 'Profile' },

  activeMode: { ar: 'نشط', en: 'Active' },
  activeNode: { ar: 'الخطة والفوترة', en: 'Plan and billing' },
  commissionRule: { ar: 'قاعدة العمولة', en: 'Commission rule' },
  baseSubscription: { ar: 'قاعدة الاشتراك', en: 'Base subscription' },
  manageStatement: { ar: 'إدارة الفواتير', en: 'Manage billing' },

  activeOrders: { ar: 'الطلبات النشطة', en: 'Active orders' },
  dispatchQueue: { ar: 'طلبات بانتظار الإسناد', en: 'Orders waiting for dispatch' },
  driversOnRoad: { ar: 'السائقون على الطريق', en: 'Drivers on road' },
  currentLoad: { ar: 'النشاط الحالي', en: 'Current activity' },
  periodRevenue: { ar: 'إيرادات الفترة', en: 'Period revenue' },
  yieldLabel: { ar: 'رسوم التوصيل في الفترة المحددة', en: 'Delivery fees in the selected period' },
  availableDrivers: { ar: 'السائقون المتاحون', en: 'Available drivers' },

  netPosition: { ar: 'صافي مركز المستأجر', en: 'Tenant net balance' },
  financeTruth: { ar: 'الملخص المالي', en: 'Financial summary' },
  gross: { ar: 'إجمالي المبيعات المؤهلة', en: 'Gross eligible sales' },
  merchantNet: { ar: 'صافي المتاجر', en: 'Merchant net' },
  tenantShare: { ar: 'هامش التينانت', en: 'Tenant markup' },

  quickActions: { ar: 'إجراءات سريعة', en: 'Quick actions' },
  actionsOpenRealScreens: { ar: 'اختر إجراءً للمتابعة.', en: 'Choose an action to continue.' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  open: { ar: 'فتح', en: 'Open' },
  openAll: { ar: 'عرض الكل', en: 'Open all' },
  createMerchant: { ar: 'إنشاء متجر', en: 'Create merchant' },
  createMerchantNote: { ar: 'بيانات المتجر وهامش المنتجات', en: 'Store details and product markup' },
  financeOverview: { ar: 'نظرة مالية عامة', en: 'Financial overview' },
  codNetwork: { ar: 'شبكة النقد عند التسليم', en: 'COD Network' },
  codNetworkNote: { ar: 'العهد والتسليم والمطابقة', en: 'Custody, handovers and reconciliation' },
  directRequestsNote: { ar: 'راجع الطلبات المباشرة وحدد أسعارها', en: 'Review and price direct requests' },

  operationalAlerts: { ar: 'تنبيهات تتطلب المتابعة', en: 'Alerts requiring attention' },
  noAlerts: {
    ar: 'لا توجد تنبيهات تتطلب المتابعة حاليًا.',
    en: 'No alerts require your attention right now.',
  },
  closed: { ar: 'لا يستطيع أحد أن يطلب من متاجرك', en: 'Nobody can order from your stores' },
  setPrices: {
    ar: 'حدّد أسعارك، ثم فعّل حساب الطلب والدفع.',
    en: 'Set your prices, then enable checkout pricing.',
  },
  unreadNotifications: { ar: 'إشعارات غير مقروءة', en: 'Unread notifications' },
  supportBacklog: { ar: 'تذاكر دعم مفتوحة', en: 'Open support tickets' },
  merchantRequests: { ar: 'طلبات التجار المعلقة', en: 'Pending merchant requests' },
  driverRequests: { ar: 'طلبات السائقين المعلقة', en: 'Pending driver requests' },

  statusBreakdown: { ar: 'توزيع الحالات', en: 'Status breakdown' },
  noStatusData: { ar: 'لا توجد بيانات حالات لهذه الفترة.', en: 'No order status data for this period.' },
  byStatus: { ar: 'حسب الحالة', en: 'By status' },

  latestSettlements: { ar: 'أحدث تسويات التجار', en: 'Latest merchant settlements' },
  noSettlements: { ar: 'لا توجد تسويات تجار بعد.', en: 'No merchant settlements yet.' },
  latestPayouts: { ar: 'أحدث مستحقات السائقين', en: 'Latest driver payouts' },
  noPayouts: { ar: 'لا توجد التزامات سائقين بعد.', en: 'No driver payout obligations yet.' },
  deliveredOrders: { ar: 'الطلبات المسلّمة', en: 'Delivered orders' },

  customRange: { ar: 'نطاق مخصص', en: 'Custom range' },
  from: { ar: 'من تاريخ', en: 'From' },
  to: { ar: 'إلى تاريخ', en: 'To' },
  endBeforeStart: { ar: 'يجب أن تكون النهاية بعد البداية.', en: 'End must be on or after start.' },
  applyRange: { ar: 'تطبيق النطاق', en: 'Apply range' },
});
