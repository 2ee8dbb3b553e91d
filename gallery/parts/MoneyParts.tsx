/*
 * Renders the money formatters for one language, with a Sample for each formatter. The amounts are
 * formatted first, keyed by formatter name, and each resulting text is then set into a full
 * sentence, so its place and direction within running text can be judged.
 */
import type { Language } from '@/core/market';
import { money } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { formatExactMoney, formatMoney, formatMoneyChange, formatMoneyWithCode } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Sample } from '../Sample';

/**
 * satisfies demands an entry for each language yet keeps the function types, so
 * sentence[language](text) stays callable.
 */
const sentence = {
  ar: (amount: string) => `المبلغ ${amount} مستحق اليوم.`,
  en: (amount: string) => `The amount of ${amount} is due today.`,
} satisfies Record<Language, unknown>;

export function MoneyParts({ language }: { language: Language }) {
  const { theme } = useTheme();
  // Each text is also the React key within its Sample, so amounts under one formatter must come
  // out as different texts.
  const amounts = {
    formatMoney: [
      formatMoney(money(150000n, 'SYP'), language),
      formatMoney(money(-123450n, 'SYP'), language),
      formatMoney(money(-123450n, 'USD'), language),
      formatMoney(undefined, language),
    ],
    formatMoneyChange: [formatMoneyChange(money(50000n, 'SYP'), language)],
    formatExactMoney: [formatExactMoney(money(150050n, 'SYP'), language)],
    formatMoneyWithCode: [formatMoneyWithCode(money(123450n, 'USD'), language)],
  };
  return Object.entries(amounts).map(([name, texts]) => (
    <Sample key={name} name={name}>
      {texts.map((text) => (
        <Text key={text} style={{ ...font.regular, color: theme.text, fontSize: 15, lineHeight: 25 }}>
          {sentence[language](text)}
        </Text>
      ))}
    </Sample>
  ));
}
