/*
 * Holds the Arabic and English texts of the live map and picks the label for a driver's status.
 * The tables are read by language first and then by key, so their keys must match those that the
 * screen looks up.
 */
import type { Language } from '@/core/market';
import { copyByLanguage, knownText } from '@/ui/language/copyTable';

export const liveMapCopy = copyByLanguage({
  subtitle: {
    ar: 'تابع فريق التوصيل وافتح ملف السائق من الخريطة.',
    en: 'Follow your delivery team and open a driver profile from the map.',
  },
  filters: { ar: 'تصفية السائقين', en: 'Filter drivers' },
  shown: { ar: 'مواقع السائقين المعروضة', en: 'Driver locations shown' },
  noDrivers: { ar: 'لا يوجد سائقون مطابقون لهذا الفلتر', en: 'No drivers match this filter' },
  noneYet: { ar: 'لا يوجد سائقون بعد.', en: 'There are no drivers yet.' },
  more: { ar: 'عرض المزيد', en: 'Show more drivers' },
  inProgress: { ar: 'توصيل جارٍ', en: 'Delivery in progress' },
});

/**
 * One entry for each value of FLEET_FILTERS.
 */
export const fleetFilterCopy = copyByLanguage({
  all: { ar: 'الكل', en: 'All' },
  online: { ar: 'متصل', en: 'Online' },
  offline: { ar: 'غير متصل', en: 'Offline' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
});

/**
 * The keys are those of the object that tenantFleetCounts returns.
 */
export const fleetCountCopy = copyByLanguage({
  totalDrivers: { ar: 'إجمالي السائقين', en: 'Total drivers' },
  activeDrivers: { ar: 'السائقون النشطون', en: 'Active drivers' },
  inactiveDrivers: { ar: 'السائقون غير النشطين', en: 'Inactive drivers' },
  onlineDrivers: { ar: 'السائقون المتصلون', en: 'Online drivers' },
  offlineDrivers: { ar: 'السائقون غير المتصلين', en: 'Offline drivers' },
});

/**
 * Keys are in upper case because driverStatusLabel converts the status before the lookup.
 */
const statuses = copyByLanguage({
  ONLINE: { ar: 'متصل', en: 'Online' },
  OFFLINE: { ar: 'غير متصل', en: 'Offline' },
  IDLE: { ar: 'متاح', en: 'Idle' },
  BUSY: { ar: 'مشغول', en: 'Busy' },
});

export function driverStatusLabel(
  liveStatus: string | undefined,
  isOnline: boolean | undefined,
  language: Language,
): string {
  const texts = statuses[language];
  // A known status wins, even over a contrary flag. Otherwise the flag decides, and an undefined
  // flag reads as offline.
  return knownText(texts, liveStatus?.toUpperCase() ?? '') ?? texts[isOnline ? 'ONLINE' : 'OFFLINE'];
}
