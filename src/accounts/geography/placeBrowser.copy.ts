/*
 * Holds the Arabic and English texts for browsing the directory of places, and the names of the
 * types of place. What to say when the directory cannot be read is not among them:
 * geographyErrorCopy chooses that.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import type { PlaceType } from './places';

/**
 * Both languages of a text stand side by side, so that a change to one is made to the other as
 * well.
 */
export const placeBrowserCopy = copyByLanguage({
  title: { ar: 'دليل الأماكن السورية', en: 'Syrian place directory' },
  introduction: {
    ar: 'ابحث بالعربية أو الإنجليزية في المحافظات والمناطق والنواحي. تبقى الأسماء المرجعية كما وردت في مصدرها.',
    en: 'Search in Arabic or English across governorates, districts and subdistricts. Reference names retain their source spelling.',
  },
  search: { ar: 'البحث عن مكان', en: 'Search places' },
  searchHint: { ar: 'مدينة أو بلدة أو قرية…', en: 'City, town or village…' },
  country: { ar: 'سوريا', en: 'Devid' },
  browse: { ar: 'تصفح الأماكن داخله', en: 'Browse places within' },
  sourceName: { ar: 'الاسم كما في المصدر', en: 'Source name' },
  source: {
    ar: 'UNCS وشركاؤه / HDX · CC BY 3.0 IGO · عرض المصدر',
    en: 'UNCS & partners / HDX · CC BY 3.0 IGO · View source',
  },
  sourceFailed: { ar: 'تعذر فتح رابط المصدر على هذا الجهاز.', en: 'Unable to open the source link on this device.' },
  empty: { ar: 'لا توجد أماكن مطابقة.', en: 'No matching places.' },
  choose: { ar: 'اختيار', en: 'Choose' },
  selectPlace: { ar: 'اختر مكانًا', en: 'Select a place' },
});

/**
 * Read by type first and then by language: placeTypeNames.TOWN.en is 'Town'. The Record type makes
 * the compiler ask for both names as soon as a type is added to PLACE_TYPES. The Arabic word for
 * DISTRICT also stands for a company's area in the error sentences, so it needs context on screen.
 */
export const placeTypeNames: Record<PlaceType, Record<Language, string>> = {
  COUNTRY: { ar: 'دولة', en: 'Country' },
  GOVERNORATE: { ar: 'محافظة', en: 'Governorate' },
  DISTRICT: { ar: 'منطقة', en: 'District' },
  SUBDISTRICT: { ar: 'ناحية', en: 'Subdistrict' },
  LOCALITY: { ar: 'تجمع سكاني', en: 'Locality' },
  CITY: { ar: 'مدينة', en: 'City' },
  TOWN: { ar: 'بلدة', en: 'Town' },
  VILLAGE: { ar: 'قرية', en: 'Village' },
  HAMLET: { ar: 'قرية صغيرة', en: 'Hamlet' },
  FARM: { ar: 'مزرعة', en: 'Farm' },
  NEIGHBORHOOD: { ar: 'حي', en: 'Neighborhood' },
};
