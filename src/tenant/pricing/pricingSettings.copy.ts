/*
 * Holds the Arabic and English wording of the pricing settings and renders a set of them as
 * readable label and value pairs. pricingTexts takes its labels from pricingCopy and the names of
 * modes from the label tables, and the mode stored beside an amount decides whether that amount is
 * shown. The labels double as object keys there, so the four it uses must differ within a
 * language, or one value would replace another.
 */
import type { Language } from '@/core/market';
import { readMinor } from '@/core/money';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localeValue } from '@/ui/locale/locale';
import { formatExactMoney } from '@/ui/money/formatMoney';
import type { TenantPricingSettings } from './pricingSettings';

/**
 * The incomplete text describes the rule that withPricingChanges enforces: an open checkout needs
 * a delivery fee and a tax setting, and zero is a valid amount. If that rule changes, this text
 * has to follow.
 */
export const pricingCopy = copyByLanguage({
  title: { ar: 'هامش المستأجر وتسعير الطلب', en: 'Tenant markup & checkout pricing' },
  note: {
    ar: 'سعر التاجر الأساسي + هامش المستأجر = سعر المنتج للعميل. رسوم المنصة يضبطها المشرف العام بصورة منفصلة، ولا تغيّر استحقاق التاجر.',
    en: 'Merchant base + tenant markup = customer product price. Platform fees are configured separately by Super Admin and do not change the merchant entitlement.',
  },
  unreadable: { ar: 'تعذر التحميل', en: 'Unable to load' },

  markup: { ar: 'هامش المستأجر الافتراضي (مطلوب)', en: 'Default tenant markup (required)' },
  deliveryFee: { ar: 'رسوم توصيل العميل', en: 'Customer delivery fee' },
  ownPriceOnly: {
    ar: 'هذا سعر هذه الإعدادات وحدها؛ وحيث تسري سياسة توصيل أخرى يدفع العميل سعرها.',
    en: 'This is the price of these settings alone; where another delivery policy applies, customers pay its price.',
  },
  feeOfStore: {
    ar: 'قد لا تسري أسعار التوصيل في منطقتك على متجر له رسوم خاصة به. وقد تحلّ سياسة توصيل لهذا المتجر محل رسومه.',
    en: "Your region's delivery prices may not apply to a store with a fee of its own. A delivery policy for this store may replace that fee.",
  },
  policyApplies: {
    ar: 'لا تسري هذه الرسوم على طلبات التطبيق، بل سياسة التوصيل أدناه. غيّر السعر هناك.',
    en: 'Orders in the app do not cost this fee: the delivery policy below applies. Change the price there.',
  },
  tax: { ar: 'الضريبة', en: 'Tax' },
  enabled: { ar: 'تفعيل حساب الطلب والدفع', en: 'Enable checkout pricing' },
  value: { ar: 'القيمة', en: 'Value' },

  yes: { ar: 'نعم', en: 'Yes' },
  no: { ar: 'لا', en: 'No' },

  save: { ar: 'حفظ التسعير', en: 'Save pricing' },
  saving: { ar: 'جارٍ الحفظ…', en: 'Saving…' },
  saved: { ar: 'تم حفظ إعداد التسعير.', en: 'Pricing settings saved.' },
  incomplete: {
    ar: 'أدخل هامشًا صالحًا. تفعيل الدفع يتطلب تحديد رسوم التوصيل والضريبة صراحةً، ويمكن إدخال صفر.',
    en: 'Enter a valid markup. Enabling checkout requires explicit delivery and tax settings; zero is allowed.',
  },
  notSaved: {
    ar: 'تعذر الحفظ. تحقق من القيم أو حدّث الصفحة إذا تغير الإعداد.',
    en: 'Unable to save. Check values or refresh if settings changed.',
  },
});

/**
 * Shared by the markup and delivery fee labels, so that a fixed amount reads the same in both.
 */
const fixed = { ar: 'مبلغ ثابت', en: 'Fixed amount' };

export const markupModeLabels = copyByLanguage({ PERCENT: { ar: 'نسبة مئوية', en: 'Percentage' }, FIXED: fixed });

/**
 * DISABLED means that no fee has been set, which is not free delivery: that is FIXED with an
 * amount of 0.
 */
export const deliveryFeeModeLabels = copyByLanguage({
  DISABLED: { ar: 'غير مهيّأ', en: 'Not configured' },
  FIXED: fixed,
});

/**
 * NONE is an explicit choice of no tax and allows an open checkout, while DISABLED means that
 * nothing was chosen, and withPricingChanges then refuses to open it. PERCENT is just a sign here,
 * as pricingTexts shows the actual rate in its place.
 */
export const vatModeLabels = copyByLanguage({
  DISABLED: { ar: 'غير مهيّأة', en: 'Not configured' },
  NONE: { ar: 'بدون ضريبة', en: 'No tax' },
  PERCENT: { ar: '%', en: '%' },
});

/** The settings as labels and values, to show what a save would replace. */
export function pricingTexts(settings: TenantPricingSettings, language: Language) {
  const copy = pricingCopy[language];
  const { defaultCurrency, tenantMarkupMode, tenantMarkupFixedMinor, tenantMarkupBasisPoints } = settings;
  const { deliveryFeeMode, fixedDeliveryFeeMinor, vatMode, vatBasisPoints, enabled } = settings;
  // The fixed markup and the delivery fee both go through here, so they are shown in the same
  // default currency.
  const money = (minor: number | null) => formatExactMoney(readMinor(minor, defaultCurrency), language);
  // Rates are stored in hundredths of a percent, so 275 becomes 2.75%. Null counts as 0 and reads
  // as 0%.
  const percent = (points: number | null) => localeValue(`${(points ?? 0) / 100}%`, language);
  return {
    [copy.markup]: tenantMarkupMode === 'FIXED' ? money(tenantMarkupFixedMinor) : percent(tenantMarkupBasisPoints),
    [copy.deliveryFee]:
      deliveryFeeMode === 'FIXED' ? money(fixedDeliveryFeeMinor) : deliveryFeeModeLabels[language].DISABLED,
    [copy.tax]: vatMode === 'PERCENT' ? percent(vatBasisPoints) : vatModeLabels[language][vatMode],
    [copy.enabled]: enabled ? copy.yes : copy.no,
  };
}
