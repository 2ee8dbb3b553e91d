import { DEFAULT_CURRENCY, type Language } from '@/core/market';
import { moneyOfMajor } from '@/core/money';
import { copyByLanguage } from '@/ui/language/copyTable';
import { localeValue } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { isPercentRate, type Priority } from './newOrder';

export const priorityLabels = copyByLanguage<Priority>({
  low: { ar: 'منخفضة', en: 'Low' },
  medium: { ar: 'متوسطة', en: 'Medium' },
  high: { ar: 'عالية', en: 'High' },
});

const ofSubtotal: Record<Language, string> = { ar: 'من الإجمالي الفرعي', en: 'of subtotal' };

type DeliveryRate = { type: string; value: number; currency?: string };

/** What a delivery costs: an amount, or a share of the goods. A free one keeps the figure that stood there before. */
export function rateLabel({ type, value, currency = DEFAULT_CURRENCY }: DeliveryRate, language: Language): string {
  if (isPercentRate({ type })) return localeValue(`${value}% ${ofSubtotal[language]}`, language);
  return formatMoney(moneyOfMajor(type === 'NONE' ? 0 : value, currency), language);
}
