import { ApiError, refusalDetails } from '@/core/apiError';
import type { Language } from '@/core/market';

type Sentence = Record<Language, string>;

const outsideCity: Sentence = {
  ar: 'المكان المرجعي لا يتبع سياق المدينة المختارة.',
  en: 'The reference place is outside the selected city context.',
};
const unavailable: Sentence = {
  ar: 'دليل المواقع غير متاح حاليًا. حاول مجددًا لاحقًا.',
  en: 'The geography catalogue is currently unavailable. Please try again later.',
};
const notAllowed: Sentence = {
  ar: 'لا تملك صلاحية تعديل المناطق.',
  en: 'You do not have permission to manage areas.',
};
const failed: Sentence = {
  ar: 'تعذر إتمام الطلب. تحقق من الاتصال والبيانات ثم أعد المحاولة.',
  en: 'Unable to complete the request. Check your connection and the entered details, then retry.',
};

const sentences: Partial<Record<string, Sentence>> = {
  DUPLICATE_AREA_IN_PARENT: {
    ar: 'يوجد اسم مماثل داخل المنطقة الأم. عدّل الاسم ثم حاول مجددًا.',
    en: 'This parent already contains an area with that name. Update the name and try again.',
  },
  RESTORE_PARENT_FIRST: {
    ar: 'استعد المنطقة الأم أولًا، ثم استعد المنطقة الفرعية.',
    en: 'Restore the parent area before restoring this child.',
  },
  AREA_CONCURRENT_UPDATE_RETRY: {
    ar: 'تغيرت البيانات. حدّث القائمة ثم أعد المحاولة.',
    en: 'The areas changed. Refresh the list and try again.',
  },
  CITY_OUTSIDE_TENANT_SCOPE: {
    ar: 'اختر مدينة ضمن التغطية المسندة إلى مؤسستك.',
    en: 'Choose a city assigned to your organisation.',
  },
  PLACE_OUTSIDE_CITY_CONTEXT: outsideCity,
  PLACE_OUTSIDE_GOVERNORATE: outsideCity,
  CITY_REFERENCE_MAPPING_REQUIRED: {
    ar: 'لم يُربط مرجع هذه المدينة بعد. يمكنك حفظ المنطقة دون ربط مكان مرجعي.',
    en: 'This city has no reference mapping yet. You can save the area without linking a reference place.',
  },
  GEOGRAPHY_REFERENCE_UNAVAILABLE: unavailable,
  GEOGRAPHY_AREAS_UNAVAILABLE: unavailable,
};

/** The server's code of a refusal, which stands in `code` or in `error`. */
function reasonOf(error: unknown): string | undefined {
  const { error: reason, code } = refusalDetails(error);
  return [reason, code].map(String).find((name) => Object.hasOwn(sentences, name));
}

/** Somebody else was faster, so the areas on view are out of date. */
export function haveAreasChanged(error: unknown): boolean {
  return reasonOf(error) === 'AREA_CONCURRENT_UPDATE_RETRY';
}

/** There is an area of this name already, so none was laid out. */
export function isNameTaken(error: unknown): error is ApiError {
  return reasonOf(error) === 'DUPLICATE_AREA_IN_PARENT';
}

/** What to say when a place or an area could not be read or saved. */
export function geographyErrorCopy(error: unknown, language: Language): string {
  if (!(error instanceof ApiError)) return failed[language];
  const sentence = sentences[reasonOf(error) ?? ''] ?? (error.status === 403 ? notAllowed : failed);
  return sentence[language];
}
