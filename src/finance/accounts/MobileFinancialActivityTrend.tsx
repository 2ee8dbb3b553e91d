/*
 * Draws the activity of an account as rows of date, bar and amount. The points are grouped by
 * currency first, because amounts in different currencies cannot share a scale. Within a group
 * they are sorted, cut to the last days and measured by `trendBarLengths`, whose results match the
 * days by index. `Bar` then draws each length from the side where reading starts.
 */
import { StyleSheet, View } from 'react-native';
import { Rect, Svg } from 'react-native-svg';
import { Text } from '@/ui/controls/Text';
import { useV2Look } from '@/ui/kits/v2/useV2Look';
import { V2Section } from '@/ui/kits/v2/V2Section';
import { formatCount } from '@/ui/locale/formatCount';
import { formatDate } from '@/ui/locale/formatDate';
import { currencyLabel } from '@/ui/money/currencyLabel';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import { financialCenterCopy } from './financialCenter.copy';
import type { FinancialV2Snapshot } from './financialOverview';

type FinancialActivityPoint = FinancialV2Snapshot['activityTrend'][number];

/**
 * Counts days that have a point, not calendar days, so gaps in the data make the rows reach
 * further back.
 */
const SHOWN_DAYS = 10;

/** Amount of each of the last days as text and as a bar, for each currency by itself. */
export function MobileFinancialActivityTrend({ title, points }: { title: string; points: FinancialActivityPoint[] }) {
  const { language, palette } = useV2Look();
  const copy = financialCenterCopy[language];
  const quiet = [styles.text, { color: palette.muted }];
  return (
    <V2Section title={title} subtitle={copy.trendSubtitle}>
      {points.length === 0 && <Text style={quiet}>{copy.noTrend}</Text>}
      {[...Map.groupBy(points, ({ currencyCode }) => currencyCode)].map(([currency, all]) => {
        // The copy matters because `sort` changes an array in place. Comparing as text gives the
        // order of time for dates written year first, as in 2026-05-31. Of 14 days the last 10
        // remain, with the newest at the bottom.
        const days = [...all].sort((one, other) => one.date.localeCompare(other.date)).slice(-SHOWN_DAYS);
        // Adds up the days on view only, so the number fits the rows below it and may be lower
        // than that of the whole period.
        const count = days.reduce((sum, { transactionCount }) => sum + transactionCount, 0);
        const lengths = trendBarLengths(days.map(({ amount }) => amount?.minor));
        return (
          <View key={currency} style={styles.currency}>
            <View style={styles.head}>
              <Text style={[styles.name, { color: palette.text }]}>{currencyLabel(currency, language)}</Text>
              <Text style={quiet}>{`${formatCount(count, language)} ${copy.entries}`}</Text>
            </View>
            {days.map(({ date, amount }, index) => (
              <View key={date} accessible style={styles.day}>
                <Text style={[quiet, styles.date]}>{formatDate(date, 'dayAndMonth', language) || date}</Text>
                <Bar length={lengths[index] ?? 0} />
                <Text fits style={[styles.text, styles.amount, { color: palette.text }]}>
                  {formatMoney(amount, language)}
                </Text>
              </View>
            ))}
          </View>
        );
      })}
    </V2Section>
  );
}

/**
 * Length of each bar in percent of the largest amount. Even a day without an amount gets a short bar, so that it is
 * seen.
 */
export function trendBarLengths(amounts: (bigint | undefined)[]): number[] {
  // A missing amount counts as zero. A negative one is measured by its size, so its bar looks like
  // that of a positive amount and only the text shows the sign.
  const sizes = amounts.map((amount = 0n) => Math.abs(Number(amount)));
  // The 1 prevents a division by zero when all amounts are zero.
  const largest = Math.max(1, ...sizes);
  // The shortest bar takes 18 and the other 82 are shared out by size. Amounts of 0, 500 and 1000
  // give 18, 18 + 41 = 59 and 100.
  return sizes.map((size) => 18 + Math.floor((size * 82) / largest));
}

function Bar({ length }: { length: number }) {
  const { language, palette } = useV2Look();
  // In Arabic the bar grows from the right: a length of 59 starts at 41 and ends at 100. The view
  // box is 100 wide, so lengths in percent serve as coordinates.
  const start = language === 'ar' ? 100 - length : 0;
  return (
    <Svg aria-hidden height={BAR} viewBox={`0 0 100 ${BAR}`} preserveAspectRatio="none" style={styles.bar}>
      <Rect width={100} height={BAR} fill={palette.soft} />
      <Rect x={start} width={length} height={BAR} fill={palette.blue} />
    </Svg>
  );
}

/**
 * Must stand above `styles`, which reads it as soon as the module loads. `Bar` may stand higher
 * up, as it reads the value only when it renders.
 */
const BAR = 8;

const styles = StyleSheet.create({
  currency: { gap: 6, paddingTop: 8 },
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  name: { ...font.bold, fontSize: 14, lineHeight: 23 },
  text: { ...font.regular, fontSize: 13, lineHeight: 22 },
  day: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  date: { minWidth: 52 },
  bar: { flex: 1, borderRadius: BAR / 2, overflow: 'hidden' },
  amount: { ...font.semibold, minWidth: 100, textAlign: 'end' },
});
