/*
 * Holds the titles of the merchant screens and the grouped links of the sidebar, and maps a path
 * to either of them. Both lookups cut the path at its slashes and fall back to the dashboard when
 * nothing matches. They differ in depth: the highlighted link depends on the first segment alone,
 * while the title also depends on whether a second one follows. The types are derived from the two
 * tables, so a link to a route without a title does not compile.
 */
import type { Language } from '@/core/market';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

/**
 * Titles of all merchant screens by their route file, as shown in the header on tablets. A screen that is missing here
 * cannot be opened.
 */
const titles = {
  index: { ar: 'لوحة التحكم', en: 'Dashboard' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  'orders/[id]': { ar: 'الطلبات', en: 'Orders' },
  store: { ar: 'الكتالوج', en: 'Catalog' },
  promotions: { ar: 'العروض', en: 'Promotions' },
  analytics: { ar: 'التحليلات', en: 'Analytics' },
  'financial-accounts': { ar: 'الحسابات المالية', en: 'Financial accounts' },
  billing: { ar: 'التسويات', en: 'Settlements' },
  reports: { ar: 'التقارير', en: 'Reports' },
  notifications: { ar: 'الإشعارات', en: 'Notifications' },
  tracking: { ar: 'التتبع', en: 'Tracking' },
  'merchant-support': { ar: 'الدعم', en: 'Support' },
  profile: { ar: 'الملف والمتجر', en: 'Profile & store' },
  'sham-cash': { ar: 'شام كاش', en: 'Sham Cash' },
  'payout-methods': { ar: 'طرق استلام المدفوعات', en: 'Payout methods' },
  'financial-transactions/[id]': { ar: 'تفاصيل الحركة', en: 'Transaction detail' },
  'statement-details/[id]': { ar: 'تفاصيل كشف التسوية', en: 'Settlement statement details' },
  'device-setup': { ar: 'تجهيز جهاز التاجر', en: 'Merchant device setup' },
  ratings: { ar: 'التقييمات', en: 'Ratings' },
  'tenant-relationships': { ar: 'علاقات المستأجرين', en: 'Tenant relationships' },
  'own-drivers': { ar: 'سائقو المتجر', en: 'Store drivers' },
};
type MerchantRoute = keyof typeof titles;

export const merchantPageTitles = copyByLanguage(titles);

/** Groups of links in the sidebar. */
export const merchantSections = [
  {
    title: { ar: 'المتجر', en: 'COMMERCE' },
    pages: [
      { route: 'index', icon: 'grid-outline' },
      { route: 'orders', icon: 'receipt-outline' },
      { route: 'store', icon: 'storefront-outline' },
      { route: 'promotions', icon: 'pricetags-outline' },
    ],
  },
  {
    title: { ar: 'الأداء والمالية', en: 'INSIGHTS & FINANCE' },
    pages: [
      { route: 'analytics', icon: 'bar-chart-outline' },
      { route: 'financial-accounts', icon: 'business-outline' },
      { route: 'billing', icon: 'wallet-outline' },
      { route: 'reports', icon: 'document-text-outline' },
    ],
  },
  {
    title: { ar: 'مساحة العمل', en: 'WORKSPACE' },
    pages: [
      { route: 'notifications', icon: 'notifications-outline' },
      { route: 'tracking', icon: 'navigate-outline' },
      { route: 'merchant-support', icon: 'headset-outline' },
      { route: 'profile', icon: 'person-circle-outline' },
    ],
  },
] as const satisfies { title: Record<Language, string>; pages: { route: MerchantRoute; icon: IconName }[] }[];

/**
 * Follows from the table above, so a page added to a section becomes a possible result of the
 * function below without further changes.
 */
type SidebarRoute = (typeof merchantSections)[number]['pages'][number]['route'];

/** The sidebar link to highlight. Screens without a link of their own highlight the dashboard. */
export function activeMerchantPage(path: string): SidebarRoute {
  // Empty parts are skipped, so "/orders/42" gives "orders" and keeps that link highlighted on the
  // detail screen. For "/" there is no section at all, and the dashboard is taken.
  const section = path.split('/').find(Boolean);
  return merchantSections.flatMap(({ pages }) => [...pages]).find(({ route }) => route === section)?.route ?? 'index';
}

/**
 * Finds the header's title by turning the path back into the name of its route file.
 */
export function merchantPageTitle(path: string, language: Language): string {
  // "/" leaves no segments, so the section becomes "index". Segments after the second are ignored.
  const [section = 'index', id] = path.split('/').filter(Boolean);
  // Whatever the second segment is, it counts as an id: "/orders/42" looks up "orders/[id]". A
  // section that has no such entry, as in "/store/5", gets the dashboard's title and not its own.
  const file = id === undefined ? section : `${section}/[id]`;
  return knownText(merchantPageTitles[language], file) ?? merchantPageTitles[language].index;
}
