/*
 * Holds the Arabic and English texts of the form for a store, and builds two longer texts from a
 * form's values. `lostPlacesText` compares the coverage before and after pruning and words a
 * warning, while `termsTexts` turns a draft into pairs of label and value. Both look up place
 * names through `namesOf`, which falls back to the id. Fees and shares go through the same readers
 * as the request body, so a number that could not be sent is not shown as if it could.
 */
import type { Language } from '@/core/market';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localeList, localeValue } from '@/ui/locale/locale';
import { rateLabel } from '../orders/orderTerms.copy';
import type { CoverageChoice, TenantMerchantDraft } from './merchantForm';
import { readDeliveryFee, readRevenueShare } from './merchantForm';
import type { TenantCoverage } from './partners';

/**
 * `merchantFormCopy[language]` gives the texts of one language as plain strings. Some entries
 * depend on code elsewhere: `lostPlaces` ends with a colon and a space because names are appended
 * directly, and `percentFault` states the limits that `readRate` keeps, where 100 passes and
 * 100.01 does not. The labels that `termsTexts` uses as keys must differ from one another within a
 * language, or one value would replace another.
 */
export const merchantFormCopy = copyByLanguage({
  title: { ar: 'تعديل التاجر', en: 'Edit merchant' },
  newTitle: { ar: 'إنشاء متجر', en: 'Create merchant' },
  save: { ar: 'حفظ التعديلات', en: 'Save changes' },
  create: { ar: 'إنشاء المتجر وإرسال الدعوة', en: 'Create merchant and send invitation' },
  branding: { ar: 'الهوية البصرية', en: 'Branding' },
  brandingNote: {
    ar: 'يحدّث التاجر هوية المتجر وصوره وبياناته من حسابه.',
    en: 'The merchant manages the store identity, images and profile.',
  },
  storeLogo: { ar: 'شعار المتجر', en: 'Store logo' },
  storeCover: { ar: 'غلاف المتجر', en: 'Store cover' },
  noLogo: { ar: 'لا يوجد شعار مرفوع بعد', en: 'No logo uploaded yet' },
  noCover: { ar: 'لا توجد صورة غلاف بعد', en: 'No cover uploaded yet' },
  identity: { ar: 'هوية المتجر', en: 'Store identity' },
  storeName: { ar: 'اسم المتجر', en: 'Store name' },
  category: { ar: 'الفئة', en: 'Category' },
  addNewCategory: { ar: 'إضافة فئة جديدة', en: 'Add new category' },
  newCategoryLabel: { ar: 'اسم الفئة الجديدة', en: 'New category label' },
  description: { ar: 'الوصف', en: 'Description' },
  locationCoverage: { ar: 'الموقع والتغطية', en: 'Location and coverage' },
  fullAddress: { ar: 'العنوان الكامل', en: 'Full address' },
  linkedCities: { ar: 'المدن المرتبطة', en: 'Linked cities' },
  linkedZones: { ar: 'المناطق المرتبطة', en: 'Linked zones' },
  postalCoverage: { ar: 'الرموز البريدية المغطاة', en: 'Postal coverage' },
  noCities: {
    ar: 'لا توجد مدن مرتبطة بهذا المستأجر بعد.',
    en: 'No tenant-linked cities are available yet.',
  },
  noZones: {
    ar: 'اختر مدينة واحدة على الأقل لإظهار المناطق التابعة لها.',
    en: 'Select at least one city to unlock linked zones.',
  },
  noPostalCodes: {
    ar: 'اختر مدنًا أو مناطق لإظهار الرموز البريدية المتاحة.',
    en: 'Select cities or zones to unlock postal coverage.',
  },
  coverageUnknown: {
    ar: 'تعذّرت قراءة المدن والمناطق التي تخدمها، فلا يمكن تعديل التغطية الآن.',
    en: 'The cities and zones that you serve could not be read, so the coverage cannot be changed now.',
  },
  coverageSummary: { ar: 'ملخص التغطية', en: 'Coverage summary' },
  noCityChosen: {
    ar: 'من دون مدينة، قد لا يستطيع أحد الطلب من هذا المتجر.',
    en: 'Without a city, nobody may be able to order from this store.',
  },
  vatNumber: { ar: 'الرقم الضريبي', en: 'VAT / fiscal identity' },
  contacts: { ar: 'جهات الاتصال', en: 'Contacts' },
  storeContact: { ar: 'التواصل مع المتجر', en: 'Store contact' },
  storePhone: { ar: 'هاتف المتجر', en: 'Store phone' },
  storeEmail: { ar: 'بريد المتجر', en: 'Store email' },
  website: { ar: 'الموقع الإلكتروني', en: 'Website' },
  responsiblePerson: { ar: 'الشخص المسؤول', en: 'Responsible person' },
  fullName: { ar: 'الاسم الكامل', en: 'Full name' },
  contactEmail: { ar: 'بريد المسؤول', en: 'Contact email' },
  contactPhone: { ar: 'هاتف المسؤول', en: 'Contact phone' },
  rolePosition: { ar: 'الدور / المنصب', en: 'Role / position' },
  ownerBlock: { ar: 'المالك / صاحب الحساب', en: 'Owner account' },
  ownerName: { ar: 'اسم المالك', en: 'Owner name' },
  ownerEmail: { ar: 'بريد المالك', en: 'Owner email' },
  ownerPhone: { ar: 'هاتف المالك', en: 'Owner phone' },
  ownerRole: { ar: 'دور المالك', en: 'Owner role' },
  settlementRule: { ar: 'قاعدة التسوية', en: 'Settlement rule' },
  revenueShareMode: { ar: 'طريقة احتساب حصة التاجر', en: 'Merchant revenue share mode' },
  useDefaultRule: { ar: 'استخدام قاعدة المستأجر الافتراضية', en: 'Use tenant default rule' },
  useOverrideRule: { ar: 'استخدام استثناء لهذا التاجر', en: 'Override for this merchant' },
  revenueShareValue: { ar: 'حصة التاجر', en: 'Merchant revenue share' },
  revenueHintDefault: {
    ar: 'سيتم تطبيق قاعدة المستأجر الافتراضية ما لم يتم تحديد استثناء هنا.',
    en: 'The tenant default rule will apply unless you define an override here.',
  },
  revenueHintOverride: {
    ar: 'هذا الاستثناء يغيّر التوزيع المالي فقط ولا يغيّر السعر العام للمنتج.',
    en: 'This override changes settlement allocation only. It does not change the public product price.',
  },
  deliveryStatus: { ar: 'التوصيل والحالة', en: 'Delivery and status' },
  deliveryFeeMode: { ar: 'طريقة احتساب رسوم التوصيل', en: 'Delivery fee mode' },
  fixedAmount: { ar: 'مبلغ ثابت', en: 'Fixed amount' },
  percentage: { ar: 'نسبة مئوية', en: 'Percentage' },
  deliveryFeeValue: { ar: 'قيمة رسوم التوصيل', en: 'Delivery fee value' },
  active: { ar: 'نشط', en: 'Active' },
  inactive: { ar: 'غير نشط', en: 'Inactive' },
  inactiveReason: { ar: 'سبب التعطيل', en: 'Inactive reason' },
  cash: { ar: 'الدفع نقدًا عند الاستلام', en: 'Cash on delivery' },
  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },
  percentFault: { ar: 'أدخل نسبة بين 0 و100.', en: 'Enter a percentage from 0 to 100.' },
  unreadable: {
    ar: 'لم يُحفظ شيء: أحد الأرقام ناقص أو غير مقروء.',
    en: 'Nothing was saved: one of the numbers is missing or cannot be read.',
  },
  lostPlaces: { ar: 'لم يعد ضمن تغطيتك: ', en: 'No longer in your coverage: ' },
  wholeCity: {
    ar: 'ومن دون مناطق محددة، يغطي المتجر المدينة كلها.',
    en: 'Without zones, the store covers the whole city.',
  },
  pressAgain: { ar: 'اضغط مرة أخرى للمتابعة.', en: 'Press again to go on.' },
  updateSuccess: { ar: 'تم حفظ بيانات التاجر بنجاح.', en: 'Merchant data was saved.' },
  refusedForm: {
    ar: 'لم يُنشأ المتجر. يحتاج إلى اسم وفئة، وإلى اسم المالك وبريده الصحيح.',
    en: 'The store was not created. It needs a name and a category, and its owner a name and a valid email.',
  },
  refusedOwner: {
    ar: 'لم يُنشأ المتجر. قد يكون لبريد المالك حساب من قبل.',
    en: 'The store was not created. The owner’s email may have an account already.',
  },
});

/**
 * Cities and zones of a coverage both fit this shape. Without a name, the id is shown.
 */
export type Place = { id: string; name?: string };

/**
 * Keeps the order of `ids`, not that of `places`. With ids `homs` and `x` and a single place
 * `homs` named Homs, the list has Homs and x. While the coverage is unknown, `places` is
 * undefined, the default applies and the ids stand for themselves. `??` replaces a missing name
 * but not an empty one.
 */
const namesOf = (ids: string[], places: Place[] = [], language: Language) =>
  localeList(
    ids.map((id) => places.find((place) => place.id === id)?.name ?? id),
    language,
  );

/**
 * Names the zones and postal codes that a store is about to lose, because `pruneCoverage` has left them out. Empty if
 * there are none. `zones` are those of an earlier coverage: the present one has no name for a lost zone.
 */
export function lostPlacesText(
  chosen: CoverageChoice,
  { zoneIds, coveredZipCodes }: CoverageChoice,
  zones: Place[] | undefined,
  language: Language,
): string {
  // `chosen` is the choice before pruning, and the second parameter is what remains of it. Cities
  // are not compared, as pruning leaves them as they are.
  const copy = merchantFormCopy[language];
  const left = [...zoneIds, ...coveredZipCodes];
  // Lost zones come first, then lost postal codes. If `malki`, `waer`, 11000, 31000 and 11001 were
  // chosen and `waer` and 31000 remain, the lost ones are `malki`, 11000 and 11001.
  const lost = [...chosen.zoneIds, ...chosen.coveredZipCodes].filter((id) => !left.includes(id));
  // An empty text is falsy, so a caller can use the result itself to decide whether there is
  // anything to warn about.
  if (lost.length === 0) return '';
  // Losing the last zone and postal code widens the coverage instead of narrowing it, since the
  // store then covers the whole city. This sentence is added just when neither a zone nor a code
  // remains; in the example above, `waer` and 31000 keep it out.
  const end = left.length === 0 ? `${copy.wholeCity} ${copy.pressAgain}` : copy.pressAgain;
  // Postal codes go through `namesOf` together with the zones. A code matches no zone id and so
  // appears as typed. The text ends by asking for another press, so whoever shows it has to hold
  // back the first one.
  return `${copy.lostPlaces}${namesOf(lost, zones, language)}. ${end}`;
}

/** The operator's terms for a store as labels and values, to show what a save would replace. */
export function termsTexts(form: TenantMerchantDraft, coverage: TenantCoverage | undefined, language: Language) {
  // The labels of the chosen language become the keys of the result. Two results can be compared
  // key by key only if both were made in the same language.
  const copy = merchantFormCopy[language];
  // Undefined if the fee cannot be read, if it is a percentage above 100, or if its type was
  // changed and no value typed since. An empty field reads as 0 and is therefore shown as a fee of
  // 0, not as a dash.
  const fee = readDeliveryFee(form);
  // Read in both modes, though used only for an override. In the default mode the field is usually
  // empty, which gives undefined and does no harm, because the mode is tested first below.
  const share = readRevenueShare(form);
  // `||` instead of `??` lets an empty list text become a dash as well. A share typed as 80 is
  // shown as 80%, and an unreadable one as a dash with the percent sign. A fee of 0 must stay
  // visible, so the fee is compared with undefined and not tested for truth.
  return {
    [copy.linkedCities]: namesOf(form.cityIds, coverage?.cities, language) || '-',
    [copy.linkedZones]: namesOf(form.zoneIds, coverage?.zones, language) || '-',
    [copy.postalCoverage]: localeList(form.coveredZipCodes, language) || '-',
    [copy.cash]: form.codEnabled ? copy.yes : copy.no,
    [copy.revenueShareValue]:
      form.revenueShareMode === 'DEFAULT' ? copy.useDefaultRule : localeValue(`${share ?? '-'}%`, language),
    [copy.deliveryFeeValue]: fee === undefined ? '-' : rateLabel({ type: form.deliveryRateType, value: fee }, language),
    [copy.deliveryStatus]: form.status === 'ACTIVE' ? copy.active : copy.inactive,
  };
}
