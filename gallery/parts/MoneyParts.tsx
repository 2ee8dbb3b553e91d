import { Text } from 'react-native';
import type { Language } from '@/core/market';
import { localeText } from '@/ui/locale/locale';
import { formatCurrencyDisplay, formatMajorMoney, formatMinorMoney, formatSignedMinorMoney } from '@/ui/money/money';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Sample } from '../Sample';

const sentence = {
  ar: (amount: string) => `المبلغ ${amount} مستحق اليوم.`,
  en: (amount: string) => `The amount of ${amount} is due today.`,
} satisfies Record<Language, unknown>;

export function MoneyParts({ language }: { language: Language }) {
  const { theme } = useTheme();
  const amounts = {
    formatMinorMoney: [
      formatMinorMoney('150000', 'SYP', language),
      formatMinorMoney('-123450', 'SYP', language),
      formatMinorMoney('-123450', 'USD', language),
      formatMinorMoney('123456789012345678901234567890', 'USD', language),
      formatMinorMoney('-123450', 'ل.س', language),
    ],
    formatSignedMinorMoney: [formatSignedMinorMoney('500000', 'SYP', language, true)],
    formatMajorMoney: [formatMajorMoney(-1234.5, 'SYP', language), formatMajorMoney(1234.5, 'USD', language)],
    formatCurrencyDisplay: [formatCurrencyDisplay(-1234.5, 'USD', language)],
  };
  return Object.entries(amounts).map(([name, texts]) => (
    <Sample key={name} name={name}>
      {texts.map((text) => (
        <Text
          key={text}
          style={[localeText(language), { ...font.regular, color: theme.text, fontSize: 15, lineHeight: 25 }]}
        >
          {sentence[language](text)}
        </Text>
      ))}
    </Sample>
  ));
}
