/*
 * Holds the Arabic and English texts of the merchant dashboard and of its shortcut tiles. Each
 * entry keeps both languages side by side, while the screens read the tables by language first and
 * then by key, as in `dashboardCopy[language].viewAll`.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Some texts stand in for data: `customer` replaces the name on an order that has none, and
 * `empty` fills the panel of recent orders when there are none to list. `viewAll` is both the
 * visible text of its link and the label.
 */
export const dashboardCopy = copyByLanguage({
  appearance: { ar: 'مظهر التطبيق', en: 'App appearance' },
  section: { ar: 'التاجر', en: 'MERCHANT' },
  greeting: { ar: 'مرحبًا', en: 'Hello' },
  title: { ar: 'نظرة على متجرك', en: 'Your store, at a glance' },
  subtitle: { ar: 'كل ما تحتاجه لإدارة يومك.', en: 'Everything you need to run your day.' },
  closed: {
    ar: 'متجرك مغلق ولا يمكن للعملاء الطلب منه. افتحه من هنا.',
    en: 'Your store is closed, so customers cannot order. Open it here.',
  },
  net: { ar: 'صافي المستحقات', en: 'Net receivable' },
  paidIncluded: { ar: 'يشمل ما دُفع لك من قبل', en: 'Includes what you have already been paid' },
  payments: { ar: 'إجمالي المبيعات المؤهلة', en: 'Gross eligible sales' },
  averageOrderValue: { ar: 'متوسط قيمة الطلب', en: 'Average order value' },
  periodFailed: { ar: 'تعذر تحميل بعض أرقام الفترة', en: 'Some period totals could not load' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  settlementAction: { ar: 'فتح التسويات', en: 'Open settlements' },
  activity: { ar: 'حركة الطلبات', en: 'Order activity' },
  newOrders: { ar: 'جديدة', en: 'New' },
  active: { ar: 'قيد التحضير', en: 'Preparing' },
  ready: { ar: 'جاهز', en: 'Ready' },
  completed: { ar: 'مكتملة', en: 'Completed' },
  recentOrders: { ar: 'آخر الطلبات', en: 'Recent orders' },
  viewAll: { ar: 'عرض كل الطلبات', en: 'View all orders' },
  empty: { ar: 'لا بيانات متاحة حاليًا.', en: 'No data is available right now.' },
  customer: { ar: 'العميل', en: 'Customer' },
  tenantFee: { ar: 'حصة المستأجر', en: 'Tenant share' },
  management: { ar: 'إدارة المتجر', en: 'Store management' },
});

/**
 * The keys of this table are also the type of a shortcut's `key` in `StoreShortcuts`. Removing or
 * renaming one breaks the list there at compile time; a new one shows no tile until the list names
 * it.
 */
export const shortcutCopy = copyByLanguage({
  orders: { ar: 'الطلبات', en: 'Orders' },
  catalog: { ar: 'الكتالوج', en: 'Catalog' },
  billing: { ar: 'التسويات', en: 'Settlements' },
  promotions: { ar: 'العروض', en: 'Promotions' },
  analytics: { ar: 'التحليلات', en: 'Analytics' },
  reports: { ar: 'التقارير', en: 'Reports' },
  tracking: { ar: 'التتبع', en: 'Tracking' },
  notifications: { ar: 'الإشعارات', en: 'Notifications' },
  support: { ar: 'الدعم', en: 'Support' },
  profile: { ar: 'الملف', en: 'Profile' },
});
