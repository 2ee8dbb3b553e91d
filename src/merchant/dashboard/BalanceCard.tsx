/*
 * Draws the panel with a merchant's net earnings, the control that chooses their period, and the
 * gross amount and average order value underneath. It keeps no state and reads no figures: the
 * parent passes the period and the finished amount strings, and a new choice goes back to it
 * through `onPeriod`. The retry line depends on `onRetry` alone, so amounts that could be read
 * stay on view beside it. The link at the bottom leaves for the billing screen.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMarketDay } from '@/ui/locale/formatDate';
import { localeArrow } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { MerchantPanel } from '../workspace/MerchantPanel';
import { dashboardCopy } from './dashboard.copy';
import { MerchantPeriodPicker } from './MerchantPeriodPicker';
import type { MerchantDashboardPeriod } from './periods';

type BalanceCardProps = {
  period: MerchantDashboardPeriod;
  /**
   * Receives the period chosen in the picker. The card goes on showing the old one until the
   * parent passes the new one back as `period`.
   */
  onPeriod: (period: MerchantDashboardPeriod) => void;
  /** Formatted amounts, or a dash for unknown ones. */
  net: string;
  /**
   * Gross and average are strings like `net`, so a figure that is unknown takes up its place with
   * a dash and the layout does not jump.
   */
  gross: string;
  average: string;
  /** Reads the figures again. Undefined unless one of them could not be read. */
  onRetry: (() => unknown) | undefined;
};

/** The store's earnings in a period that can be chosen. */
export function BalanceCard({ period, onPeriod, net, gross, average, onRetry }: BalanceCardProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const copy = dashboardCopy[language];

  return (
    <MerchantPanel style={styles.card}>
      <View style={styles.heading}>
        <Text style={[styles.label, { color: theme.textSecondary }]}>{copy.net}</Text>
        <MerchantPeriodPicker value={period} onChange={onPeriod} />
      </View>
      <CustomDays {...period} />
      {onRetry && (
        <ActionPressable label={`${copy.periodFailed} · ${copy.retry}`} onPress={onRetry} blockedStyle={styles.busy}>
          <Text accessibilityLiveRegion="polite" style={[styles.failure, { color: theme.tint }]}>
            {`${copy.periodFailed} · ${copy.retry}`}
          </Text>
        </ActionPressable>
      )}
      <Text fits style={[styles.net, { color: theme.text }]}>
        {net}
      </Text>
      <Text style={[styles.caption, { color: theme.textSecondary }]}>{copy.paidIncluded}</Text>
      <View style={[styles.figures, { borderColor: theme.border }]}>
        <Figure label={copy.payments} value={gross} />
        <View style={[styles.rule, { backgroundColor: theme.border }]} />
        <Figure label={copy.averageOrderValue} value={average} />
      </View>
      <ActionPressable
        role="link"
        label={copy.settlementAction}
        onPress={() => openScreen('/(merchant)/billing')}
        style={styles.link}
      >
        <Text style={[styles.linkText, { color: theme.tint }]}>{copy.settlementAction}</Text>
        <Ionicons name={localeArrow(language)} size={17} color={theme.tint} />
      </ActionPressable>
    </MerchantPanel>
  );
}

/**
 * Names the first and last day of a period that has both bounds. A period such as `{ range: '7d'
 * }` has none and adds no line to the card.
 */
function CustomDays({ from, to }: MerchantDashboardPeriod) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // This return has to stay below the hooks: React needs them called in the same order on each
  // render, also when the period switches between a preset range and custom days.
  if (!from || !to) return null;
  // The bounds are moments, not days. A period that ends at 2024-04-10T20:59:59.999Z ends with 10
  // April in Syria, so both go through the market's day format instead of being cut out of the
  // text.
  const days = [from, to].map((moment) => formatMarketDay(moment, language));
  return <Text style={[styles.days, { color: theme.textSecondary }]}>{days.join(' — ')}</Text>;
}

/**
 * One labelled amount. Two of these share a row in equal halves, with a thin rule between them.
 */
function Figure({ label, value }: { label: string; value: string }) {
  const { theme } = useTheme('merchant');
  return (
    <View style={styles.figure}>
      <Text style={[styles.caption, { color: theme.textSecondary }]}>{label}</Text>
      <Text fits style={[styles.amount, { color: theme.text }]}>
        {value}
      </Text>
    </View>
  );
}

/**
 * Children of the `figures` row stretch to its full height, so `rule` needs no more than a width.
 * For the same reason `figure` can push its label and amount apart, which keeps both amounts on
 * one line when just one label wraps.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: spacing.sm },
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.sm,
  },
  label: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  days: { ...font.medium, fontSize: 13, lineHeight: 21 },
  busy: { opacity: 0.5 },
  failure: { ...font.semibold, paddingVertical: spacing.md, fontSize: 13, lineHeight: 21 },
  net: { ...font.bold, fontSize: 32, lineHeight: 48 },
  figures: { flexDirection: 'row', gap: spacing.lg, paddingVertical: spacing.md, borderTopWidth: 1 },
  figure: { flex: 1, justifyContent: 'space-between', gap: 2 },
  rule: { width: 1 },
  caption: { ...font.regular, fontSize: 12, lineHeight: 19 },
  amount: { ...font.bold, fontSize: 17, lineHeight: 27 },
  link: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  linkText: { ...font.semibold, fontSize: 14, lineHeight: 23 },
});
