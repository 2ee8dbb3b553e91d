import type { Language } from '@/core/market';
import { type Money, money } from '@/core/money';
import { copyByLanguage } from '../language/copyTable';
import { formatExactMoney } from '../money/formatMoney';
import { premiumAlert } from './premiumDialog';

const copy = copyByLanguage({
  body: {
    ar: 'هذا المبلغ يختلف عن المبلغ المتوقع، ولا يمكن تعديله بعد تسجيله.',
    en: 'This amount differs from the amount expected, and cannot be changed once it is recorded.',
  },
  expected: { ar: 'المتوقع', en: 'Expected' },
  typed: { ar: 'ما كتبته', en: 'What you typed' },
  check: { ar: 'مراجعة المبلغ', en: 'Check the amount' },
});

type FinalAmount = {
  /** The label of the button that records the amount. */
  action: string;
  /** The typed amount in minor units. Undefined if it cannot be read, which `record` then has to say. */
  typed: string | number | undefined;
  expected: Money | undefined;
  /** What a difference leads to. */
  consequence?: string;
  record: () => unknown;
};

/**
 * Records a typed amount that cannot be changed afterwards. If it is not the expected one, the user is asked first: a
 * zero may be missing.
 */
export function confirmAmount(
  language: Language,
  { action, typed, expected, consequence, record }: FinalAmount,
): unknown {
  if (typed === undefined || !expected || expected.minor === BigInt(typed)) return record();
  const own = copy[language];
  const detail = [
    `${own.expected}: ${formatExactMoney(expected, language)}`,
    `${own.typed}: ${formatExactMoney(money(BigInt(typed), expected.currency), language)}`,
  ].join('\n');
  const buttons = [
    { text: own.check, style: 'cancel' as const },
    { text: action, agreesTo: detail, onPress: record },
  ];
  return premiumAlert(action, [own.body, consequence].filter(Boolean).join(' '), buttons, { detail });
}
