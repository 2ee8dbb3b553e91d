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

/**
 * The delivery fee, as an amount or as a percentage of the subtotal. "NONE" is shown as an amount of 0: the record may
 * still hold the value of an earlier rate.
 */
export function rateLabel({ type, value, currency = DEFAULT_CURRENCY }: DeliveryRate, language: Language): string {
  if (isPercentRate({ type })) return localeValue(`${value}% ${ofSubtotal[language]}`, language);
  return formatMoney(moneyOfMajor(type === 'NONE' ? 0 : value, currency), language);
}
