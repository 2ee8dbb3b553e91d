/*
 * Holds the Arabic and English wording for the screens about stores' own drivers. Each entry keeps
 * both languages side by side, while the screens pick the language first and then the key, as in
 * reportCopy[language].title. Several tables are indexed by values from the data, so their keys
 * have to stay equal to the mode and state names used there.
 */
import { copyByLanguage } from '@/ui/language/copyTable';
import type { AssignmentState } from './ownDriverReports';

/**
 * 'linked' isn't a label of its own: useLinkedCount puts it after the number, as in "3 linked
 * drivers", so its wording has to read well in that place.
 */
export const storeDriversCopy = copyByLanguage({
  title: { ar: 'سائقو المتاجر', en: 'Store drivers' },
  subtitle: { ar: 'ارتباطات واضحة، وتسويات موثّقة', en: 'Store relationships and settlement models' },
  reports: { ar: 'تقارير التوصيلات والأجور', en: 'Delivery & compensation reports' },
  linked: { ar: 'سائق مرتبط', en: 'linked drivers' },
  viewDrivers: { ar: 'عرض سائقي المتجر', en: 'View store drivers' },
  viewDriver: {
    ar: 'عرض الارتباط والتوصيلات والأجر',
    en: 'View relationship, deliveries & compensation',
  },
  noDrivers: { ar: 'لا يوجد سائقون مرتبطون بهذا المتجر بعد.', en: 'No drivers connected to this store yet.' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  noStores: { ar: 'لا توجد متاجر', en: 'No stores' },

  relationship: { ar: 'تفاصيل ارتباط السائق', en: 'Driver relationship' },
  email: { ar: 'البريد الإلكتروني', en: 'Email' },
  phone: { ar: 'رقم الهاتف', en: 'Phone' },
  completed: { ar: 'التوصيلات المكتملة', en: 'Completed deliveries' },
  earned: { ar: 'الأجر المستحق من التسويات المباشرة', en: 'Earned from direct settlements' },
  profile: { ar: 'الملف والمستندات', en: 'Profile & documents' },
  storeReports: { ar: 'عرض تقارير المتجر', en: 'View store reports' },
});

/**
 * driverEarnings and storeEntitlement take turns in a total's card: the mode of the total decides
 * which one stands beside the amount.
 */
export const reportCopy = copyByLanguage({
  title: { ar: 'التوصيلات والأجور', en: 'Deliveries & compensation' },
  subtitle: { ar: 'نموذج التسوية المحفوظ لكل إسناد', en: 'The settlement model recorded for each assignment' },
  filterByDate: { ar: 'تصفية حسب تاريخ الإسناد', en: 'Filter by assignment date' },
  allDates: { ar: 'كل الفترات', en: 'All dates' },
  summary: { ar: 'ملخص التوصيلات المكتملة', en: 'Completed delivery summary' },
  completed: { ar: 'التوصيلات المكتملة', en: 'Completed deliveries' },
  driverEarnings: { ar: 'أرباح السائق المستحقة', en: 'Driver earnings' },
  storeEntitlement: { ar: 'رسوم التوصيل المستحقة للمتجر', en: 'Merchant delivery fee entitlement' },
  history: { ar: 'سجل الإسنادات', en: 'Assignment history' },
  refresh: { ar: 'تحديث التقرير', en: 'Refresh report' },
  none: { ar: 'لا توجد توصيلات لهذه الفترة', en: 'No deliveries in this period' },

  details: { ar: 'تفاصيل تسوية التوصيل', en: 'Delivery settlement details' },
  fee: { ar: 'رسوم التوصيل', en: 'Delivery fee' },
  compensation: { ar: 'أرباح السائق المستحقة', en: 'Earned driver compensation' },
  assigned: { ar: 'تاريخ الإسناد', en: 'Assigned' },
  delivered: { ar: 'تاريخ التسليم', en: 'Delivered' },
  order: { ar: 'تفاصيل الطلب', en: 'Order details' },
});

/**
 * Shared by the list of stores and the report, which show the same texts while loading and after a
 * failed read.
 */
export const pagesCopy = copyByLanguage({
  loadMore: { ar: 'تحميل المزيد', en: 'Load more' },
  unread: { ar: 'تعذّر تحميل البيانات', en: 'Unable to load data' },
  loading: { ar: 'جارٍ تحميل البيانات…', en: 'Loading…' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
});

/**
 * Needs a key for each id in modeTabs, including 'all', which exists only as a filter.
 */
export const modeTabCopy = copyByLanguage({
  all: { ar: 'الكل', en: 'All' },
  DIRECT_TO_DRIVER: { ar: 'مباشرة للسائق', en: 'Direct to driver' },
  MERCHANT_MANAGED: { ar: 'تسوية المتجر', en: 'Merchant settlement' },
});

/**
 * Indexed by the mode of an assignment. It has no 'all', because a single assignment has one
 * definite mode.
 */
export const agreedModeCopy = copyByLanguage({
  DIRECT_TO_DRIVER: { ar: 'مباشرة إلى السائق', en: 'Direct to driver' },
  MERCHANT_MANAGED: { ar: 'تسوية المتجر', en: 'Merchant managed' },
});

/**
 * The type argument ties the keys to the states that assignmentStateOf can return, and the cards
 * look the label up by that state.
 */
export const assignmentStateCopy = copyByLanguage<AssignmentState>({
  earned: { ar: 'توصيل مكتمل ومستحق', en: 'Completed & earned' },
  open: { ar: 'غير مستحق بعد', en: 'Not earned yet' },
  previous: { ar: 'إسناد سابق', en: 'Previous assignment' },
});
