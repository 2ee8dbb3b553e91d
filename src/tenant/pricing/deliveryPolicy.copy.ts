/*
 * Holds the Arabic and English words for delivery policies and turns a policy's fields and values
 * into text. Reviews and the history pass a field name and a value of unknown type; the label
 * comes from the merged tables, and the value is formatted by its type first and its field second.
 * Names and codes without a label are shown as they are, so a policy with newer fields stays
 * readable.
 */
import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { type CopyTable, copyByLanguage, knownText } from '@/ui/language/copyTable';
import { formatExactMoney } from '@/ui/money/formatMoney';
import type { DeliveryPolicyScope, PolicyNumberField, PricingMode, RoadRule, RoundingMethod } from './deliveryPolicy';
import { isAmountField } from './deliveryPolicy';

/**
 * `satisfies` makes the compiler ask for a label when the type gains a scope. The other tables
 * with it work the same way.
 */
export const scopeLabels = copyByLanguage({
  TENANT: { ar: 'المستأجر', en: 'Tenant' },
  GOVERNORATE: { ar: 'المحافظة', en: 'Governorate' },
  CITY: { ar: 'المدينة', en: 'City' },
  ZONE: { ar: 'منطقة التوصيل', en: 'Delivery zone' },
  AREA: { ar: 'الحي / المنطقة المتداخلة', en: 'Neighborhood / nested area' },
  MERCHANT: { ar: 'المتجر', en: 'Merchant' },
} satisfies CopyTable<DeliveryPolicyScope>);

export const modeLabels = copyByLanguage({
  FIXED: { ar: 'ثابت', en: 'Fixed' },
  DISTANCE_PROPORTIONAL: { ar: 'مسافة تناسبية', en: 'Proportional distance' },
  DISTANCE_STEPS: { ar: 'شرائح مسافة', en: 'Distance blocks' },
  ZONE_BASED: { ar: 'أسعار المناطق', en: 'Zone matrix' },
  HYBRID_ROUTE_BASED: { ar: 'مسار الطريق الهجين', en: 'Hybrid road route' },
} satisfies CopyTable<PricingMode>);

export const roundingLabels = copyByLanguage({
  UP: { ar: 'للأعلى', en: 'Up' },
  NEAREST: { ar: 'للأقرب', en: 'Nearest' },
  DOWN: { ar: 'للأسفل', en: 'Down' },
} satisfies CopyTable<RoundingMethod>);

/**
 * Not tied to a type, so a new status needs its label added by hand. Until then `policyValueText`
 * shows its code.
 */
export const statusLabels = copyByLanguage({
  ACTIVE: { ar: 'فعّالة', en: 'Active' },
  INACTIVE: { ar: 'غير فعّالة', en: 'Inactive' },
});

/** Road rules as choices in the form. Reviews and the history use other words, `roadRuleLabels`. */
export const roadRuleChoices = copyByLanguage({
  REJECT: { ar: 'اشتراط الطريق', en: 'Require road route' },
  CONFIGURED_FIXED: { ar: 'بديل ثابت بمناطق معتمدة', en: 'Verified fixed fallback' },
  CONFIGURED_ZONE: { ar: 'بديل من أسعار المناطق', en: 'Configured zone fallback' },
} satisfies CopyTable<RoadRule>);

const roadRuleLabels = copyByLanguage({
  REJECT: { ar: 'غير مسموح', en: 'Reject unavailable route' },
  CONFIGURED_FIXED: { ar: 'رسم بديل معتمد', en: 'Verified configured fallback' },
  CONFIGURED_ZONE: { ar: 'بديل من أسعار المناطق', en: 'Configured zone fallback' },
} satisfies CopyTable<RoadRule>);

/**
 * Amount labels say SYP although the fields hold hundredths of a pound, so values must be
 * converted before they are shown beside these labels.
 */
const numberLabels = copyByLanguage({
  baseFeeMinor: { ar: 'الرسم الأساسي (ل.س)', en: 'Base fee (SYP)' },
  includedDistanceMeters: { ar: 'المسافة المشمولة (متر)', en: 'Included distance (meters)' },
  additionalRateMinor: { ar: 'سعر وحدة المسافة / الشريحة (ل.س)', en: 'Distance unit / block fee (SYP)' },
  additionalDistanceIncrementMeters: {
    ar: 'طول وحدة المسافة / الشريحة (متر)',
    en: 'Distance unit / block length (meters)',
  },
  roundingIncrementMinor: { ar: 'وحدة التقريب (ل.س)', en: 'Rounding increment (SYP)' },
  minimumFeeMinor: { ar: 'الحد الأدنى (ل.س)', en: 'Minimum fee (SYP)' },
  maximumFeeMinor: { ar: 'الحد الأقصى (ل.س، اختياري)', en: 'Maximum fee (SYP, optional)' },
  maximumDistanceMeters: { ar: 'أقصى مسافة (متر، اختياري)', en: 'Maximum distance (meters, optional)' },
  additionalMerchantStopFeeMinor: { ar: 'توقف متجر إضافي (ل.س)', en: 'Additional merchant stop (SYP)' },
  additionalPickupFeeMinor: { ar: 'استلام إضافي (ل.س)', en: 'Additional pickup (SYP)' },
  cityAdjustmentMinor: { ar: 'زيادة المدينة (ل.س)', en: 'City surcharge (SYP)' },
  zoneAdjustmentMinor: { ar: 'تعديل المنطقة، زيادة أو حسم (ل.س)', en: 'Zone adjustment, signed (SYP)' },
  fallbackFeeMinor: { ar: 'الرسم البديل الصريح (ل.س)', en: 'Explicit fallback fee (SYP)' },
} satisfies CopyTable<PolicyNumberField>);

/**
 * Fields whose values are codes, lists or yes and no. Their names must differ from those of the
 * number fields, because `policyFieldLabel` merges both tables and the later one wins.
 */
const otherLabels = copyByLanguage({
  mode: { ar: 'نمط التسعير', en: 'Pricing mode' },
  status: { ar: 'الحالة', en: 'Status' },
  roundingMethod: { ar: 'التقريب', en: 'Rounding' },
  zonePrices: { ar: 'مسارات المناطق', en: 'Area routes' },
  roadRouteUnavailable: { ar: 'بديل الطريق', en: 'Road fallback' },
  fallbackAuthorizedZoneIds: { ar: 'مناطق البديل المسموحة', en: 'Authorized fallback areas' },
  merchantOwnedDriverAllowed: { ar: 'سائق المتجر', en: 'Merchant drivers' },
  freeDeliveryPromotionsAllowed: { ar: 'التوصيل المجاني', en: 'Free-delivery promotions' },
});

/** Label of a policy field. One that the app does not know is shown by its name. */
export function policyFieldLabel(field: string, language: Language): string {
  return knownText({ ...numberLabels[language], ...otherLabels[language] }, field) ?? field;
}

const valueCopy = copyByLanguage({
  notSet: { ar: 'غير محدد', en: 'Not set' },
  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },
  records: { ar: 'عدد السجلات: ', en: 'Records: ' },
});

/** Value of a policy field as text, for reviews and the history. */
export function policyValueText(field: string, value: unknown, language: Language): string {
  const copy = valueCopy[language];
  // Comes first because null is an object in JavaScript and would otherwise be printed as "null".
  // Zero, false and an empty list are set values and pass on.
  if (value === undefined || value === null) return copy.notSet;
  if (typeof value === 'boolean') return value ? copy.yes : copy.no;
  // Must come before the test for objects, which arrays would pass too. Just the count is shown:
  // three routes read "Records: 3", so two lists of equal length look the same here.
  if (Array.isArray(value)) return copy.records + value.length;
  if (typeof value === 'object') return JSON.stringify(value);
  // The field decides, as a bare number does not tell its unit: 900000 in an amount field reads as
  // 9,000 pounds, while a number in another field, such as a distance, keeps its plain digits.
  if (isAmountField(field)) return amountText(value, language);
  const text = String(value);
  // The field is not consulted for codes, which works because no code occurs in two of these
  // tables. If one did, the last table would supply the word for both fields.
  const labels = {
    ...modeLabels[language],
    ...roundingLabels[language],
    ...statusLabels[language],
    ...roadRuleLabels[language],
  };
  return knownText(labels, text) ?? text;
}

/** An amount as the server sends it, to the last hundredth of a pound. */
export function amountText(minor: unknown, language: Language): string {
  // Takes hundredths, not pounds: 150050 stands for 1,500.50. Text typed into a form must be
  // converted before it is passed here.
  return formatExactMoney(readMinor(minor, DEFAULT_CURRENCY), language);
}
