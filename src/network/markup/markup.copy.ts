/*
 * Supplies the Arabic and English texts of the markup form, its error hints and the notice of a
 * locked rule. The components pick a language first and then a key, and some keys are values of
 * the selection itself.
 */
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * DEFAULT and CUSTOM are the modes of a selection, PERCENTAGE and FIXED the types of its rule. The
 * form looks up its chip labels by them, so they cannot be renamed here alone.
 */
export const markupCopy = copyByLanguage({
  loading: { ar: 'جارٍ تحميل قاعدة الهامش…', en: 'Loading markup policy…' },
  failed: { ar: 'تعذر تحميل قاعدة الهامش — إعادة المحاولة', en: 'Unable to load markup policy — Retry' },
  title: { ar: 'هامش المنتجات — مطلوب', en: 'Product markup — required' },
  DEFAULT: { ar: 'هامش المستأجر الافتراضي', en: 'Tenant default' },
  CUSTOM: { ar: 'هامش مخصص', en: 'Custom markup' },
  PERCENTAGE: { ar: 'نسبة مئوية', en: 'Percentage' },
  FIXED: { ar: 'مبلغ لكل وحدة', en: 'Amount per unit' },
  value: { ar: 'قيمة الهامش', en: 'Markup value' },
  valueLabel: { ar: 'قيمة هامش المنتجات', en: 'Product markup value' },
  note: {
    ar: 'سعر العميل = سعر التاجر الأساسي + الهامش. التوصيل مستقل. تُحفظ قاعدة كل طلب وقت إنشائه.',
    en: 'Customer price = merchant base + markup. Delivery is separate. Each order preserves its pricing rule.',
  },
});

/**
 * Looked up by the type of the rule. The limits are written out and have to change together with
 * the validation: 100.00 passes as a percentage, 100.01 does not.
 */
export const markupHints = copyByLanguage({
  PERCENTAGE: {
    ar: 'أدخل نسبة بين 0 و100، بمنزلتين عشريتين كحد أقصى.',
    en: 'Enter a percentage from 0 to 100, with at most two decimal places.',
  },
  FIXED: {
    ar: 'أدخل مبلغًا من 0 إلى 1,000,000,000، بمنزلتين عشريتين كحد أقصى.',
    en: 'Enter an amount from 0 to 1,000,000,000, with at most two decimal places.',
  },
});

export const governanceCopy = copyByLanguage({
  title: { ar: 'هامش محدد بواسطة إدارة المنصة', en: 'Markup set by platform administration' },
  readOnly: {
    ar: 'للقراءة فقط. تُطبَّق هذه القاعدة على الطلبات الجديدة، ولا يمكن للمستأجر تخصيصها لكل متجر.',
    en: 'Read only. This rule applies to new orders and cannot be overridden by the tenant for individual stores.',
  },
  version: { ar: 'الإصدار', en: 'Version' },
});
