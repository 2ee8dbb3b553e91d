import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';

const screen = copyByLanguage({
  welcome: { ar: 'مرحباً بعودتك', en: 'Welcome back' },
  heroSubtitle: { ar: 'كل ما تحتاجه، بسرعة وسهولة.', en: 'Everything you need, in one instant.' },
  searchPlaceholder: { ar: 'ابحث عن المتاجر أو الفئات...', en: 'Search stores or categories...' },
  storesTitle: { ar: 'المتاجر المميزة', en: 'Featured stores' },
  storesAction: { ar: 'عرض كل المتاجر', en: 'View all stores' },
  featuredStoresEmptyTitle: { ar: 'لا توجد متاجر مميزة حاليًا', en: 'No featured stores right now' },
  featuredStoresEmptyBody: {
    ar: 'ستظهر هنا المتاجر المميزة عند توفرها.',
    en: 'Featured stores will appear here when they are available.',
  },
  availableStoresTitle: { ar: 'المتاجر المتاحة لك', en: 'Stores available to you' },
  availableStoresSubtitle: {
    ar: 'تصفح المتاجر المتاحة للتوصيل إليك.',
    en: 'Discover stores that deliver to your address.',
  },
  allStoresAction: { ar: 'عرض كل المتاجر', en: 'View all stores' },
  unavailableStoresTitle: { ar: 'لا توجد متاجر متاحة الآن', en: 'No stores are available right now' },
  unavailableStoresBody: {
    ar: 'ستظهر المتاجر هنا عندما تتوفر خدمة التوصيل إلى منطقتك.',
    en: 'Stores will appear here when delivery becomes available in your area.',
  },
  ordersTitle: { ar: 'تتبع طلبك', en: 'Track your order' },
  orderEmptyTitle: { ar: 'لا توجد طلبات نشطة الآن', en: 'No active order right now' },
  orderEmptyBody: {
    ar: 'ستظهر طلباتك النشطة هنا فور تأكيدها.',
    en: 'Your active orders will appear here once they are confirmed.',
  },
  ordersAction: { ar: 'تتبع الطلب', en: 'Track order' },
  previousOrders: { ar: 'الطلبات السابقة', en: 'Previous orders' },
  viewAllOrders: { ar: 'عرض الكل', en: 'View all' },
  noPreviousOrders: { ar: 'لا توجد طلبات سابقة', en: 'No previous orders' },
  reorder: { ar: 'إعادة طلب', en: 'Reorder' },
  storesFailed: { ar: 'تعذّر تحميل المتاجر', en: 'Unable to load stores' },
  ordersFailed: { ar: 'تعذّر تحميل طلباتك', en: 'Unable to load your orders' },
  supportSubtitle: { ar: 'نحن هنا لمساعدتك.', en: 'We are here to help.' },
});

const shortcuts = copyByLanguage({
  explore: { ar: 'المتاجر', en: 'Stores' },
  orders: { ar: 'طلباتي', en: 'Orders' },
  notifications: { ar: 'الإشعارات', en: 'Notifications' },
  support: { ar: 'الدعم', en: 'Support' },
  profile: { ar: 'الملف الشخصي', en: 'Profile' },
});

/** Descriptions below the titles of the shortcuts. */
const shortcutCopy = copyByLanguage({
  notifications: { ar: 'آخر التنبيهات المهمة', en: 'Important account updates' },
  support: { ar: 'مساعدة سريعة 24/7', en: 'Fast help 24/7' },
  profile: { ar: 'حسابك وإعداداتك', en: 'Account and settings' },
});

const marketplace = copyByLanguage({
  addressLabel: { ar: 'عنوان التوصيل', en: 'Delivery address' },
  addressValue: { ar: 'أضف عنوان التوصيل', en: 'Add your delivery address' },
  addressFailed: { ar: 'تعذّر التحميل', en: 'Unable to load' },
  cartTitle: { ar: 'سلتك نشطة', en: 'Active basket' },
  cartEmptyTitle: { ar: 'سلتك فارغة', en: 'Your cart is empty' },
  cartEmpty: {
    ar: 'أضف منتجات من متجر متاح لتظهر سلتك هنا.',
    en: 'Add products from an available store to start your basket.',
  },
  cartAction: { ar: 'عرض السلة', en: 'View basket' },
  cartWithoutTotal: { ar: 'يُحسب عند مراجعة الطلب', en: 'Calculated in order review' },
  cartFailed: { ar: 'تعذّر تحميل سلتك', en: 'Unable to load your basket' },
  quickTitle: { ar: 'اختصارات سريعة', en: 'Quick access' },
});

export type HomeCopy = ReturnType<typeof screenCopy>;

export function screenCopy(language: Language) {
  return { ...screen[language], shortcuts: shortcuts[language], shortcutCopy: shortcutCopy[language] };
}

export function marketplaceCopy(language: Language) {
  return marketplace[language];
}
