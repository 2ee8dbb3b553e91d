/*
 * Lays out the tenant workspace as five tabs and a long list of routes without a tab. TenantLayout
 * reads the language, has tenantTabs build the titles for it, and passes both lists to
 * WorkspaceTabs. A route belongs in one list or the other, so a new tab must also leave
 * tenantHiddenRoutes.
 */
import { StyleSheet } from 'react-native';
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { type WorkspaceTab, WorkspaceTabs } from '@/ui/workspace/WorkspaceTabs';
import { tenantMobileCopy } from './tenantMobile.copy';

const copy = copyByLanguage({
  home: { ar: 'الرئيسية', en: 'Home' },
  requests: { ar: 'الطلبات', en: 'Requests' },
  settings: { ar: 'الإعدادات', en: 'Settings' },
});

/**
 * Names are relative to the tenant folder, and a part in brackets is a parameter of the route.
 * Index routes are written out: direct-requests/index is a tab, while direct-requests/[id] is
 * hidden here.
 */
export const tenantHiddenRoutes = [
  'settings/index',
  'settings/profile',
  'system',
  'pricing',
  'users',
  'workflow',
  'audit',
  'orders',
  'dispatch',
  'notifications',
  'live-map',
  'tracking',
  'merchant-relationships',
  'devices',
  'orders/[id]',
  'customers/index',
  'customers/[id]',
  'drivers/index',
  'drivers/[id]',
  'store-drivers',
  'store-driver-reports',
  'merchants/index',
  'merchants/create',
  'merchants/[id]/index',
  'merchants/[id]/edit',
  'merchant-requests/index',
  'merchant-requests/[id]',
  'driver-requests/index',
  'driver-requests/[id]',
  'direct-requests/[id]',
  'direct-requests/accounting',
  'cod-network',
  'driver-payouts',
  'settlements',
  'store-payouts',
  'reports/index',
  'reports/finance-report',
  'financial-accounts',
  'financial-transactions/[id]',
  'statement-details/[id]',
  'sham-cash',
  'tenant-support',
  'invoices/index',
  'invoices/[id]',
  'billing',
  'pay/index',
  'pay/[id]',
  'payout-methods',
];

/**
 * Takes the language as an argument instead of calling the hook, so it also works outside a
 * component.
 */
export function tenantTabs(language: Language): WorkspaceTab[] {
  const text = copy[language];
  // Zones and finance take their titles from the shared menu texts, so a tab and a menu entry that
  // use them read the same. The tab titled settings opens the profile route, not settings/index.
  const { menu } = tenantMobileCopy(language);
  return [
    { route: 'index', title: text.home, icon: 'stats-chart' },
    { route: 'zones', title: menu.zones, icon: 'map' },
    { route: 'finance', title: menu.finance, icon: 'wallet' },
    { route: 'direct-requests/index', title: text.requests, icon: 'file-tray-full' },
    { route: 'profile', title: text.settings, icon: 'settings' },
  ];
}

export function TenantLayout() {
  const { language } = useI18n();
  return (
    <WorkspaceTabs
      tabs={tenantTabs(language)}
      hiddenRoutes={tenantHiddenRoutes}
      barHeight={72}
      spaceBelow={12}
      barStyle={styles.bar}
      labelStyle={styles.label}
    />
  );
}

/**
 * The negative vertical offset casts the shadow upwards, onto the content above the bar.
 */
const styles = StyleSheet.create({
  bar: { borderTopStartRadius: 28, borderTopEndRadius: 28, boxShadow: '0 -4px 16px rgba(0, 0, 0, 0.06)' },
  label: { fontSize: 11 },
});
