import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from './tenantPresentation';

/** A count or amounts, one for each currency. An undefined count is shown as a dash. */
type Figure = { label: string; count?: number; amounts?: string[]; note?: string; color?: string };

/** Tiles with counts or amounts, side by side as far as there is room. */
export function Figures({ figures }: { figures: Figure[] }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const quiet = [styles.label, { color: theme.textSecondary }];
  // On a phone, three tiles share one row. Otherwise there are two in each row.
  const width = figures.length === 3 ? styles.third : styles.half;
  return (
    <View style={styles.row}>
      {figures.map(({ label, count, amounts, note, color = theme.text }) => (
        <View
          key={label}
          accessible
          style={[
            tenantPresentation.metric,
            styles.figure,
            width,
            { backgroundColor: theme.card, borderColor: theme.cardBorder },
          ]}
        >
          {(amounts ?? [count === undefined ? '-' : formatCount(count, language)]).map((value) => (
            <Text key={value} fits style={[styles.count, { color }]}>
              {value}
            </Text>
          ))}
          <Text style={quiet}>{label}</Text>
          {note && note !== label && <Text style={quiet}>{note}</Text>}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  figure: { flexGrow: 1, flexShrink: 1, gap: 0, borderWidth: 1 },
  third: { flexBasis: 80, paddingHorizontal: 10 },
  half: { flexBasis: 125 },
  count: { ...font.bold, fontSize: 24, lineHeight: 36 },
  label: { ...font.medium, fontSize: 12, lineHeight: 20 },
});
