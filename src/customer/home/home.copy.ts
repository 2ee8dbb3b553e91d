import type { Language } from '@/core/market';

const screenEn = {
  welcome: 'Welcome back',
  heroSubtitle: 'Everything you need, in one instant.',
  searchPlaceholder: 'Search stores or products...',
  storesTitle: 'Featured stores',
  storesAction: 'View all stores',
  featuredStoresEmptyTitle: 'No featured stores right now',
  featuredStoresEmptyBody: 'Featured stores will appear here when they are available.',
  availableStoresTitle: 'Stores available to you',
  availableStoresSubtitle: 'Discover stores that deliver to your address.',
  allStoresAction: 'View all stores',
  unavailableStoresTitle: 'No stores are available right now',
  unavailableStoresBody: 'Stores will appear here when delivery becomes available in your area.',
  ordersTitle: 'Track your order',
  orderEmptyTitle: 'No active order right now',
  orderEmptyBody: 'Your active orders will appear here once they are confirmed.',
  ordersAction: 'Track order',
  previousOrders: 'Previous orders',
  viewAllOrders: 'View all',
  noPreviousOrders: 'No previous orders',
  reorder: 'Reorder',
  storesFailed: 'Unable to load stores',
  ordersFailed: 'Unable to load your orders',
  supportSubtitle: 'We are here to help.',
  shortcuts: {
    explore: 'Stores',
    orders: 'Orders',
    notifications: 'Notifications',
    support: 'Support',
    profile: 'Profile',
  },
  shortcutCopy: {
    notifications: 'Important account updates',
    support: 'Fast help 24/7',
    profile: 'Account and settings',
  },
};

const screenAr: typeof screenEn = {
  welcome: 'مرحباً بعودتك',
  heroSubtitle: 'كل ما تحتاجه، بسرعة وسهولة.',
  searchPlaceholder: 'ابحث عن المتاجر أو المنتجات...',
  storesTitle: 'المتاجر المميزة',
  storesAction: 'عرض كل المتاجر',
  featuredStoresEmptyTitle: 'لا توجد متاجر مميزة حاليًا',
  featuredStoresEmptyBody: 'ستظهر هنا المتاجر المميزة عند توفرها.',
  availableStoresTitle: 'المتاجر المتاحة لك',
  availableStoresSubtitle: 'تصفح المتاجر المتاحة للتوصيل إليك.',
  allStoresAction: 'عرض كل المتاجر',
  unavailableStoresTitle: 'لا توجد متاجر متاحة الآن',
  unavailableStoresBody: 'ستظهر المتاجر هنا عندما تتوفر خدمة التوصيل إلى منطقتك.',
  ordersTitle: 'تتبع طلبك',
  orderEmptyTitle: 'لا توجد طلبات نشطة الآن',
  orderEmptyBody: 'ستظهر طلباتك النشطة هنا فور تأكيدها.',
  ordersAction: 'تتبع الطلب',
  previousOrders: 'الطلبات السابقة',
  viewAllOrders: 'عرض الكل',
  noPreviousOrders: 'لا توجد طلبات سابقة',
  reorder: 'إعادة طلب',
  storesFailed: 'تعذّر تحميل المتاجر',
  ordersFailed: 'تعذّر تحميل طلباتك',
  supportSubtitle: 'نحن هنا لمساعدتك.',
  shortcuts: {
    explore: 'المتاجر',
    orders: 'طلباتي',
    notifications: 'الإشعارات',
    support: 'الدعم',
    profile: 'الملف الشخصي',
  },
  shortcutCopy: {
    notifications: 'آخر التنبيهات المهمة',
    support: 'مساعدة سريعة 24/7',
    profile: 'حسابك وإعداداتك',
  },
};

const marketplaceEn = {
  addressLabel: 'Delivery address',
  addressValue: 'Add your delivery address',
  addressFailed: 'Unable to load',
  cartTitle: 'Active basket',
  cartEmptyTitle: 'Your cart is empty',
  cartEmpty: 'Add products from an available store to start your basket.',
  cartAction: 'View basket',
  cartWithoutTotal: 'Calculated in order review',
  cartFailed: 'Unable to load your basket',
  quickTitle: 'Quick access',
};

const marketplaceAr: typeof marketplaceEn = {
  addressLabel: 'عنوان التوصيل',
  addressValue: 'أضف عنوان التوصيل',
  addressFailed: 'تعذّر التحميل',
  cartTitle: 'سلتك نشطة',
  cartEmptyTitle: 'سلتك فارغة',
  cartEmpty: 'أضف منتجات من متجر متاح لتظهر سلتك هنا.',
  cartAction: 'عرض السلة',
  cartWithoutTotal: 'يُحسب عند مراجعة الطلب',
  cartFailed: 'تعذّر تحميل سلتك',
  quickTitle: 'اختصارات سريعة',
};

const screen: Record<Language, typeof screenEn> = { ar: screenAr, en: screenEn };
const marketplace: Record<Language, typeof marketplaceEn> = { ar: marketplaceAr, en: marketplaceEn };

export const screenCopy = (language: Language) => screen[language];
export const marketplaceCopy = (language: Language) => marketplace[language];
