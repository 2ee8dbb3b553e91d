/*
 * Builds the grouped navigation links of the operator's console in one language. Labels come from
 * two tables, the small one below and the shared tenant copy, and each entry pairs a label with an
 * icon and a route. The signed-in user decides about a single entry, the one for creating a
 * merchant; the rest of the list is the same for everybody. The result is built anew on each call,
 * so it follows a change of language or user as soon as the caller calls again.
 */
import type { Language } from '@/core/market';
import type { MobileSession } from '@/core/session/record';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { MenuEntry } from '@/ui/widgets/MenuCard';
import { mayCreateMerchants } from '../partners/partners';
import { tenantMobileCopy } from '../tenantMobile.copy';

/**
 * Texts that this menu needs besides the shared tenant copy: first the four group titles, then
 * labels of single entries. They are written per text, but read per language, as in
 * copy.en.finance, because copyByLanguage turns the table round.
 */
const copy = copyByLanguage({
  finance: { ar: 'المالية والمتجر', en: 'Finance & store' },
  operations: { ar: 'الطلبات والتشغيل', en: 'Orders & operations' },
  management: { ar: 'الطلبات والإدارة', en: 'Applications & management' },
  help: { ar: 'الإعدادات والمساعدة', en: 'Settings & help' },

  createMerchant: { ar: 'إنشاء متجر', en: 'Create merchant' },
  shamCash: { ar: 'شام كاش', en: 'Sham Cash' },
  merchantOrders: { ar: 'طلبات التجار', en: 'Merchant Orders' },
  storeDrivers: { ar: 'سائقو المتاجر', en: 'Store drivers' },
  storeDriverReports: { ar: 'التوصيلات والأجور', en: 'Deliveries & compensation' },
  merchantApplications: { ar: 'طلبات انضمام التجار', en: 'Merchant applications' },
  accounting: { ar: 'المحاسبة', en: 'Accounting' },
  legal: { ar: 'المعلومات والشؤون القانونية', en: 'Legal & information' },
});

/** Links to all screens of the console, grouped by subject. */
export function tenantMenus(language: Language, user: MobileSession | null) {
  const own = copy[language];
  const { menu, common } = tenantMobileCopy(language);
  // Stands apart from the list because it is added by condition. The annotation checks it here as
  // a MenuEntry, before it is spread into the group.
  const createMerchant: MenuEntry = {
    icon: 'storefront-outline',
    label: own.createMerchant,
    route: '/(tenant)/merchants/create',
  };

  // Groups and entries keep the order written here. Icons repeat, for example the wallet for
  // finance and for accounting, so an icon cannot identify an entry; the routes are all different.
  // The segment (tenant) is a route group of Expo Router, and /legal lies outside it.
  const menus: { title: string; entries: MenuEntry[] }[] = [
    {
      title: own.finance,
      entries: [
        ...(mayCreateMerchants(user) ? [createMerchant] : []),
        { icon: 'wallet-outline', label: menu.finance, route: '/(tenant)/finance' },
        { icon: 'qr-code-outline', label: own.shamCash, route: '/(tenant)/sham-cash' },
        { icon: 'storefront-outline', label: menu.settlements, route: '/(tenant)/settlements' },
        { icon: 'car-sport-outline', label: menu.driverPayouts, route: '/(tenant)/driver-payouts' },
        { icon: 'document-text-outline', label: menu.invoices, route: '/(tenant)/invoices' },
        { icon: 'card-outline', label: common.payment, route: '/(tenant)/pay' },
      ],
    },
    {
      title: own.operations,
      entries: [
        { icon: 'clipboard-outline', label: own.merchantOrders, route: '/(tenant)/orders' },
        { icon: 'git-compare-outline', label: menu.dispatch, route: '/(tenant)/dispatch' },
        { icon: 'business-outline', label: menu.merchants, route: '/(tenant)/merchants' },
        { icon: 'tablet-portrait-outline', label: menu.devices, route: '/(tenant)/devices' },
        { icon: 'people-outline', label: menu.customers, route: '/(tenant)/customers' },
        { icon: 'bicycle-outline', label: menu.drivers, route: '/(tenant)/drivers' },
        { icon: 'people-circle-outline', label: own.storeDrivers, route: '/(tenant)/store-drivers' },
        { icon: 'receipt-outline', label: own.storeDriverReports, route: '/(tenant)/store-driver-reports' },
        { icon: 'bar-chart-outline', label: menu.reports, route: '/(tenant)/reports' },
      ],
    },
    {
      title: own.management,
      entries: [
        { icon: 'document-attach-outline', label: own.merchantApplications, route: '/(tenant)/merchant-requests' },
        { icon: 'document-outline', label: menu.driverRequests, route: '/(tenant)/driver-requests' },
        { icon: 'layers-outline', label: menu.directRequests, route: '/(tenant)/direct-requests' },
        { icon: 'wallet-outline', label: own.accounting, route: '/(tenant)/direct-requests/accounting' },
        { icon: 'map-outline', label: menu.zones, route: '/(tenant)/zones' },
        { icon: 'navigate-outline', label: menu.liveMap, route: '/(tenant)/live-map' },
        { icon: 'notifications-outline', label: menu.notifications, route: '/(tenant)/notifications' },
        { icon: 'time-outline', label: menu.audit, route: '/(tenant)/audit' },
        { icon: 'shuffle-outline', label: menu.workflow, route: '/(tenant)/workflow' },
        { icon: 'person-add-outline', label: menu.users, route: '/(tenant)/users' },
      ],
    },
    {
      title: own.help,
      entries: [
        { icon: 'settings-outline', label: menu.settings, route: '/(tenant)/settings' },
        { icon: 'business-outline', label: common.systemProfile, route: '/(tenant)/system' },
        { icon: 'help-circle-outline', label: menu.support, route: '/(tenant)/tenant-support' },
        { icon: 'information-circle-outline', label: own.legal, route: '/legal' },
      ],
    },
  ];
  // The finance group has seven entries for a user who may create merchants and six for others. No
  // group can end up empty, so a caller needs no check before it draws a title.
  return menus;
}
