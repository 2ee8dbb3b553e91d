/*
 * Holds the Arabic and English texts for the area list, its form, the kinds of area and the change
 * history. Each table goes through `copyByLanguage`, and a component picks its language once, as
 * in `areasCopy[language]`, then reads plain keys. The screen tests find buttons and messages by
 * the English wording, so a changed text can break them.
 */
import type { Area } from '@/accounts/geography/areas';
import { type CopyTable, copyByLanguage } from '@/ui/language/copyTable';

/**
 * Several keys are alternatives chosen by code. After a command, `closed` is shown when customers
 * can no longer order, as after `isActive: false`, and `saved` otherwise, also after a restore.
 * For an empty list, `noCity` goes before `noneYet`, which needs an untouched view; any filter,
 * search or opened area leads to `empty`.
 */
export const areasCopy = copyByLanguage({
  title: { ar: 'مناطق التوصيل', en: 'Delivery areas' },
  description: {
    ar: 'نظّم الأحياء والشوارع داخل المدن المسندة. يُحفظ الاسم الكامل كمنطقة واحدة.',
    en: 'Organise neighborhoods and streets within your assigned cities. Each complete name remains one area.',
  },
  add: { ar: 'إضافة منطقة', en: 'Add area' },
  search: { ar: 'البحث بأسماء المناطق', en: 'Search area names' },
  searchHint: { ar: 'ابحث بالعربية أو الإنجليزية', en: 'Search in Arabic or English' },
  governorate: { ar: 'المحافظة', en: 'Governorate' },
  cityFilter: { ar: 'تصفية المدن المسندة', en: 'Filter assigned cities' },
  archivedFilter: { ar: 'المؤرشفة', en: 'Archived' },
  allAreas: { ar: 'كل المناطق', en: 'All areas' },
  retry: { ar: 'إعادة المحاولة', en: 'Retry' },
  empty: { ar: 'لا توجد مناطق مطابقة لهذه المرشحات.', en: 'No areas match these filters.' },
  noneYet: { ar: 'لا توجد مناطق توصيل بعد.', en: 'There are no delivery areas yet.' },
  noCity: {
    ar: 'لم تُسند إليك المنصة أي مدينة بعد. يمكنك إضافة المناطق بعد إسناد مدينة.',
    en: 'The platform has not assigned a city to you yet. You can add areas once it has.',
  },
  level: { ar: 'المستوى', en: 'Level' },

  archived: { ar: 'مؤرشفة', en: 'Archived' },
  active: { ar: 'نشطة', en: 'Active' },
  inactive: { ar: 'غير نشطة', en: 'Inactive' },

  browse: { ar: 'استعراض الفروع', en: 'Browse descendants' },
  restore: { ar: 'استعادة', en: 'Restore' },
  addChild: { ar: 'إضافة فرع', en: 'Add child' },
  edit: { ar: 'تعديل', en: 'Edit' },
  deactivate: { ar: 'تعطيل', en: 'Deactivate' },
  activate: { ar: 'تفعيل', en: 'Activate' },
  archive: { ar: 'أرشفة', en: 'Archive' },
  saved: { ar: 'تم حفظ التغييرات.', en: 'Changes saved.' },
  closed: { ar: 'لم يعد بإمكان العملاء هناك الطلب.', en: 'Customers there can no longer order.' },

  archiveTitle: { ar: 'أرشفة المنطقة', en: 'Archive area' },
  archiveBody: {
    ar: 'ستُؤرشف المنطقة وكل فروعها، مع حفظ عناوين الطلبات والمعرفات السابقة. عند الاستعادة، ابدأ بالمنطقة الأم.',
    en: 'This archives the area and its descendants. Existing order addresses and historical IDs remain preserved. Restore parents before children.',
  },
  archiveAll: { ar: 'أرشفة المنطقة وفروعها', en: 'Archive area and descendants' },
  archiving: { ar: 'جارٍ الأرشفة…', en: 'Archiving…' },
  cancel: { ar: 'إلغاء', en: 'Cancel' },
});

/**
 * `values` and `names` are also the two faults that `readAreaForm` returns, so rename them
 * together. An order of "-1" or an emptied existing name gives `values`; a missing city or no name
 * at all gives `names`. The length limit in the second text is only wording: the schemas decide,
 * so the number has to be kept in step with them by hand.
 */
export const areaFormCopy = copyByLanguage({
  editTitle: { ar: 'تعديل المنطقة', en: 'Edit area' },
  newTitle: { ar: 'منطقة توصيل جديدة', en: 'New delivery area' },
  within: { ar: 'ضمن', en: 'Within' },
  nameAr: { ar: 'الاسم العربي', en: 'Arabic name' },
  nameEn: { ar: 'الاسم الإنجليزي', en: 'English name' },
  city: { ar: 'المدينة المسندة', en: 'Assigned city' },
  kind: { ar: 'نوع المنطقة', en: 'Area type' },
  linkPlace: { ar: 'ربط مكان مرجعي (اختياري)', en: 'Link a reference place (optional)' },
  unlinkPlace: { ar: 'إزالة الربط المرجعي', en: 'Remove reference link' },
  placeHint: {
    ar: 'اختر مدينة أو بلدة أو قرية أو حيًا.',
    en: 'Choose a city, town, village or neighborhood.',
  },
  sortOrder: { ar: 'ترتيب العرض', en: 'Display order' },
  notice: {
    ar: 'لا يغيّر حفظ المنطقة التشغيلية التغطية المسندة. تُحفظ الأسماء التي تحتوي مسافات كاسم واحد كامل.',
    en: 'Saving an operational area does not change your assigned coverage. Names with spaces are saved as one complete name.',
  },
  save: { ar: 'حفظ المنطقة', en: 'Save area' },
  saving: { ar: 'جارٍ الحفظ…', en: 'Saving…' },
  values: {
    ar: 'احتفظ بالأسماء الحالية وأدخل ترتيب عرض صحيحًا غير سالب.',
    en: 'Keep existing names and enter a valid nonnegative display order.',
  },
  names: {
    ar: 'اختر مدينة مسندة وأدخل اسمًا كاملًا واحدًا على الأقل، حتى ١٦٠ حرفًا.',
    en: 'Choose an assigned city and enter at least one complete area name (up to 160 characters).',
  },
});

/**
 * Typed by the kinds of `Area`, so a new kind there needs its label here. It stays private because
 * both exported sets of labels are built from it.
 */
const kinds: CopyTable<Area['kind']> = {
  ZONE: { ar: 'منطقة توصيل', en: 'Delivery zone' },
  NEIGHBORHOOD: { ar: 'حي', en: 'Neighborhood' },
  STREET: { ar: 'شارع', en: 'Street' },
  SUBZONE: { ar: 'منطقة فرعية', en: 'Sub-area' },
  COVERAGE: { ar: 'نطاق تغطية', en: 'Coverage area' },
};
/**
 * The full labels, as in the line "Damascus · Street · Level 2" of a card. The shorter set below
 * spreads the same table first and then overrides two entries. That order matters: 'Delivery zone'
 * becomes 'Zone', while 'Street' stays as it is.
 */
export const areaKindLabels = copyByLanguage(kinds);

/** Shorter labels, for buttons side by side. */
export const areaKindChoices = copyByLanguage({
  ...kinds,
  ZONE: { ar: 'منطقة', en: 'Zone' },
  COVERAGE: { ar: 'نطاق تغطية', en: 'Coverage' },
});

/**
 * `unnamed` stands in when the server gives no name for the record, so such a change still has a
 * line of its own: "Area created · Geographic record".
 */
export const historyCopy = copyByLanguage({
  title: { ar: 'سجل التغييرات الجغرافية', en: 'Geography change history' },
  note: { ar: 'تُحفظ التغييرات مع اسم المنفذ وتاريخ التغيير.', en: 'Recorded changes retain their author and date.' },
  refresh: { ar: 'تحديث', en: 'Refresh' },
  failed: { ar: 'تعذر تحميل السجل. أعد التحديث.', en: 'Unable to load history. Try refreshing.' },
  empty: { ar: 'لا توجد تغييرات جغرافية مسجلة بعد.', en: 'No recorded geography changes yet.' },
  unnamed: { ar: 'سجل جغرافي', en: 'Geographic record' },
  authorUnknown: { ar: 'اسم المنفذ غير متاح', en: 'Author unavailable' },
  otherAction: { ar: 'تحديث جغرافي', en: 'Geography updated' },
});

/**
 * The keys are the action codes as the server sends them, so they must match it letter for letter.
 * 'AREA_CREATED' for South Gate reads "Area created · South Gate".
 */
export const historyActions = copyByLanguage({
  AREA_CREATED: { ar: 'إنشاء منطقة', en: 'Area created' },
  AREA_UPDATED: { ar: 'تعديل منطقة', en: 'Area updated' },
  AREA_ARCHIVED: { ar: 'أرشفة منطقة', en: 'Area archived' },
  AREA_RESTORED: { ar: 'استعادة منطقة', en: 'Area restored' },
});
