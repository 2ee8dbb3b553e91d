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
  // On a phone, three tiles with counts share one row. Otherwise there are two in each row.
  const counts = figures.length === 3 ? styles.third : styles.half;
  const width = figures.some(({ amounts }) => amounts) ? styles.amounts : counts;
  const tiles = figures.map(({ count, amounts, ...tile }) => ({
    ...tile,
    values: amounts ?? [count === undefined ? '-' : formatCount(count, language)],
  }));
  const fontSize = figures.length === 1 ? LARGEST : sizeFor(tiles.flatMap(({ values }) => values));
  return (
    <View style={styles.row}>
      {tiles.map(({ label, values, note, color = theme.text }) => (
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
          {values.map((value) => (
            <Text key={value} fits style={[styles.value, { color, fontSize }]}>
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

const LARGEST = 24;

/** One font size for all values, at which the longest of them fits into its tile on a phone. */
function sizeFor(values: string[]): number {
  const longest = Math.max(...values.map((value) => value.replace(/[\u2066-\u2069]/g, '').length));
  return Math.min(LARGEST, 205 / longest);
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  figure: { flexGrow: 1, flexShrink: 1, gap: 0, borderWidth: 1 },
  third: { flexBasis: 80, paddingHorizontal: 10 },
  half: { flexBasis: 125 },
  amounts: { flexBasis: 150 },
  value: { ...font.bold, lineHeight: 36 },
  label: { ...font.medium, fontSize: 12, lineHeight: 20 },
});
