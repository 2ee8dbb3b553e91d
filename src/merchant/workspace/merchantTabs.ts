import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { WorkspaceTab } from '@/ui/workspace/WorkspaceTabs';

const merchantTabLabels = copyByLanguage({
  home: { ar: 'لوحة التحكم', en: 'Dashboard' },
  orders: { ar: 'الطلبات', en: 'Orders' },
  catalog: { ar: 'الكتالوج', en: 'Catalog' },
  profile: { ar: 'الملف', en: 'Profile' },
});

export const merchantHiddenRoutes = [
  'orders/[id]',
  'notifications',
  'analytics',
  'reports',
  'promotions',
  'tracking',
  'ratings',
  'tenant-relationships',
  'own-drivers',
  'device-setup',
  'payout-methods',
  'financial-accounts',
  'financial-transactions/[id]',
  'statement-details/[id]',
  'sham-cash',
  'billing',
  'merchant-support',
];

export function merchantTabs(language: Language): WorkspaceTab[] {
  const text = merchantTabLabels[language];
  return [
    { route: 'index', title: text.home, icon: 'grid-outline' },
    { route: 'orders', title: text.orders, icon: 'receipt-outline' },
    { route: 'store', title: text.catalog, icon: 'storefront-outline' },
    { route: 'profile', title: text.profile, icon: 'person-circle-outline' },
  ];
}
