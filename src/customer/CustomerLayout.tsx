/*
 * Gives the customer's part of the app its tab bar: five tabs titled in the current language, and
 * a list of routes that have no tab. CustomerLayout reads the language from useI18n and hands both
 * to WorkspaceTabs, so a change of language gives new titles with the same routes and icons.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { type WorkspaceTab, WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';

const tabCopy = copyByLanguage({
  home: { ar: 'الرئيسية', en: 'Home' },
  offers: { ar: 'العروض', en: 'Offers' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  liveOrders: { ar: 'الطلبات المباشرة', en: 'Live Orders' },
  profile: { ar: 'الملف الشخصي', en: 'Profile' },
});

/**
 * No route here is also a tab: `direct-requests/index` has its tab in customerTabs, while
 * `direct-requests/new` and `direct-requests/[id]` belong in this list.
 */
export const customerHiddenRoutes = [
  'cart',
  'payment',
  'card-entry',
  'checkout',
  'delivery-address',
  'explore',
  'categories',
  'store/index',
  'store/[storeId]/index',
  'store/[storeId]/reviews',
  'driver/[driverId]/reviews',
  'stores/[collection]',
  'order-tracking/[orderId]',
  'order-revision/[orderId]/index',
  'central-payment/[collectionId]',
  'sham-cash',
  'notifications',
  'customer-support',
  'direct-requests/new',
  'direct-requests/[id]',
];

export function customerTabs(language: Language): WorkspaceTab[] {
  const text = tabCopy[language];
  return [
    { route: 'index', title: text.home, icon: 'home', iconSize: 22 },
    { route: 'offers', title: text.offers, icon: 'pricetag-outline' },
    { route: 'orders', title: text.orders, icon: 'bag-handle-outline' },
    { route: 'direct-requests/index', title: text.liveOrders, icon: 'flash-outline' },
    { route: 'profile', title: text.profile, icon: 'person-outline' },
  ];
}

export function CustomerLayout() {
  const { language } = useI18n();
  return (
    <WorkspaceTabs tabs={customerTabs(language)} hiddenRoutes={customerHiddenRoutes} barHeight={70} spaceBelow={8} />
  );
}
