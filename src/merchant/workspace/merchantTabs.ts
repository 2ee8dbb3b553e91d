/*
 * Builds the tabs of the merchant workspace and derives from them the routes that have a title but
 * no tab. A route is therefore in exactly one of the two groups, and a new title without a tab is
 * hidden by itself.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { WorkspaceTab } from '@/ui/workspace/WorkspaceTabs';
import { merchantPageTitles } from './merchantPages';

/** Shorter title of the profile for the tab bar. */
const profileTab = copyByLanguage({ title: { ar: 'الملف', en: 'Profile' } });

export function merchantTabs(language: Language, newOrders = 0): WorkspaceTab[] {
  const titles = merchantPageTitles[language];
  return [
    { route: 'index', title: titles.index, icon: 'grid-outline' },
    { route: 'orders', title: titles.orders, icon: 'receipt-outline', count: newOrders },
    { route: 'store', title: titles.store, icon: 'storefront-outline' },
    { route: 'profile', title: profileTab[language].title, icon: 'person-circle-outline' },
  ];
}

/**
 * Routes are the same in both languages, so either would do here.
 */
const withButton = merchantTabs('en').map(({ route }) => route);

export const merchantHiddenRoutes = Object.keys(merchantPageTitles.en).filter((route) => !withButton.includes(route));
