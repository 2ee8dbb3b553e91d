import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { normalizedNumericInput } from '@/ui/input/digits';
import { type CopyTable, copyByLanguage, knownText } from '@/ui/language/copyTable';
import { localeValue } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';
import type { DeliveryPolicyScope, PolicyNumberField, PricingMode, RoadRule, RoundingMethod } from './deliveryPolicy';
import { isAmountField } from './deliveryPolicy';
import { readWholeNumber } from './deliveryPolicyDraft';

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

/** Amounts are typed in piastres, a hundred to the pound. `amountText` shows the pounds beside them. */
const numberLabels = copyByLanguage({
  baseFeeMinor: { ar: 'الرسم الأساسي (قرش)', en: 'Base fee (piastres)' },
  includedDistanceMeters: { ar: 'المسافة المشمولة (متر)', en: 'Included distance (meters)' },
  additionalRateMinor: { ar: 'سعر وحدة المسافة / الشريحة (قرش)', en: 'Distance unit / block fee (piastres)' },
  additionalDistanceIncrementMeters: {
    ar: 'طول وحدة المسافة / الشريحة (متر)',
    en: 'Distance unit / block length (meters)',
  },
  roundingIncrementMinor: { ar: 'وحدة التقريب (قرش)', en: 'Rounding increment (piastres)' },
  minimumFeeMinor: { ar: 'الحد الأدنى (قرش)', en: 'Minimum fee (piastres)' },
  maximumFeeMinor: { ar: 'الحد الأقصى (قرش، اختياري)', en: 'Maximum fee (piastres, optional)' },
  maximumDistanceMeters: { ar: 'أقصى مسافة (متر، اختياري)', en: 'Maximum distance (meters, optional)' },
  additionalMerchantStopFeeMinor: { ar: 'توقف متجر إضافي (قرش)', en: 'Additional merchant stop (piastres)' },
  additionalPickupFeeMinor: { ar: 'استلام إضافي (قرش)', en: 'Additional pickup (piastres)' },
  cityAdjustmentMinor: { ar: 'زيادة المدينة (قرش)', en: 'City surcharge (piastres)' },
  zoneAdjustmentMinor: {
    ar: 'تعديل المنطقة، زيادة أو حسم (قرش)',
    en: 'Zone adjustment, signed (piastres)',
  },
  fallbackFeeMinor: { ar: 'الرسم البديل الصريح (قرش)', en: 'Explicit fallback fee (piastres)' },
} satisfies CopyTable<PolicyNumberField>);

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
  if (value === undefined || value === null) return copy.notSet;
  if (typeof value === 'boolean') return value ? copy.yes : copy.no;
  if (Array.isArray(value)) return copy.records + value.length;
  if (typeof value === 'object') return JSON.stringify(value);
  const text = String(value);
  if (isAmountField(field)) return `${localeValue(text, language)} (${amountText(text, language)})`;
  const labels = {
    ...modeLabels[language],
    ...roundingLabels[language],
    ...statusLabels[language],
    ...roadRuleLabels[language],
  };
  return knownText(labels, text) ?? text;
}

/** An amount in piastres as the exact amount in pounds. Undefined if the text is not a whole number. */
export function amountText(piastres: string, language: Language): string | undefined {
  const amount = readWholeNumber(normalizedNumericInput(piastres));
  return amount === undefined ? undefined : formatExactMoney(readMinor(amount, DEFAULT_CURRENCY), language);
}
