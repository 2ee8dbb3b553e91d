/*
 * Holds the Arabic and English wording for a view of the cities, zones and postal codes linked to
 * an operator.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * Both languages of a text stand side by side here. `postalCodes` and `postalCount` read the same
 * in English but differ in Arabic, where the second one names a number of codes, so the two keys
 * cannot be merged.
 */
export const coverageCopy = copyByLanguage({
  title: { ar: 'التغطية الجغرافية', en: 'Geo coverage' },
  subtitle: {
    ar: 'اعرض المدن والمناطق والرموز البريدية المرتبطة بمؤسستك.',
    en: 'View the cities, zones and postal codes linked to your organisation.',
  },
  coverageBadge: { ar: 'التغطية المسندة', en: 'Assigned coverage' },
  directory: { ar: 'دليل الأماكن السورية', en: 'Syrian place directory' },
  cities: { ar: 'المدن المرتبطة', en: 'Linked cities' },
  zones: { ar: 'المناطق المرتبطة', en: 'Linked zones' },
  postalCodes: { ar: 'الرموز البريدية', en: 'Postal codes' },
  zoneCount: { ar: 'عدد المناطق', en: 'Zones' },
  postalCount: { ar: 'عدد الرموز البريدية', en: 'Postal codes' },
  country: { ar: 'الدولة', en: 'Country' },
  region: { ar: 'المنطقة', en: 'Region' },
  emptyCities: { ar: 'لا توجد مدن مرتبطة بعد.', en: 'No linked cities yet.' },
  emptyZones: { ar: 'لا توجد مناطق مرتبطة بعد.', en: 'No linked zones yet.' },
  noPostalCodes: { ar: 'لا توجد رموز بريدية', en: 'No postal codes' },
  notAvailable: { ar: 'غير متاح', en: 'Not available' },
});
