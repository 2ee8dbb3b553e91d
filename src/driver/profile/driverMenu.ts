/*
 * Builds the driver's settings menu for one language, as plain entries of icon, label and route.
 */
import type { Language } from '@/core/market';
import { appDictionary } from '@/ui/language/appDictionary';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { MenuEntry } from '@/ui/widgets/MenuCard';
import { driverPortalLabel } from '../driver.copy';

/**
 * These four labels belong to this menu. The others come from the app dictionary or the driver
 * portal's labels, so a change there also shows here.
 */
const copy = copyByLanguage({
  shamCash: { ar: 'شام كاش · حساب الاستلام', en: 'Sham Cash · receiving account' },
  stores: { ar: 'دعوات المتاجر ومتاجري', en: 'Store invitations & my stores' },
  ratings: { ar: 'تقييماتي', en: 'My ratings' },
  legal: { ar: 'المعلومات والشؤون القانونية', en: 'Legal & information' },
});

/**
 * A pure function of the language: the caller has to call it again when the language changes. The
 * order of the array is the order handed to the menu card. The legal page is the one route outside
 * the `(driver)` group.
 */
export function driverMenu(language: Language): MenuEntry[] {
  const text = copy[language];
  return [
    { icon: 'qr-code-outline', label: text.shamCash, route: '/(driver)/sham-cash' },
    { icon: 'storefront-outline', label: text.stores, route: '/(driver)/stores' },
    { icon: 'list-outline', label: appDictionary['driver.jobs'][language], route: '/(driver)/missions' },
    { icon: 'star-outline', label: text.ratings, route: '/(driver)/ratings' },
    { icon: 'receipt-outline', label: driverPortalLabel(language, 'bills'), route: '/(driver)/bills' },
    {
      icon: 'document-text-outline',
      label: appDictionary['driver.statements'][language],
      route: '/(driver)/statements',
    },
    { icon: 'help-circle-outline', label: appDictionary['settings.help'][language], route: '/(driver)/driver-support' },
    { icon: 'information-circle-outline', label: text.legal, route: '/legal' },
  ];
}
