/*
 * Provides the panels that report screens are built from: a titled card for a section, and a
 * wrapping grid of small cards that each show an icon, a value and a label. The grid passes each
 * figure to a private card component, which takes its colours from the theme and its width from
 * the screen size. No column count is calculated, since the flex styles at the end decide how many
 * cards share a row.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { MerchantPanel } from '../workspace/MerchantPanel';
import { colorWithAlpha } from '../workspace/merchantColors';
import { useMerchantResponsive } from '../workspace/merchantFrame';

/** Card for a section of a report. */
export function ReportCard({ title, children }: { title: string; children?: ReactNode }) {
  const { theme } = useTheme('merchant');
  return (
    <MerchantPanel style={styles.card}>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {title}
      </Text>
      {children}
    </MerchantPanel>
  );
}

/**
 * One entry of the grid. The label is also the React key, so it must be unique within a grid.
 */
export type Figure = {
  label: string;
  /** Formatted value. Amounts have one line per currency. */
  value: string;
  icon: IconName;
  /**
   * Colour of the square behind the icon, made translucent, and of the icon itself in the light
   * theme. In the dark theme the icon takes the text colour.
   */
  tone: string;
};

/** Grid of figures with as many columns as fit the window. */
export function FigureGrid({ figures }: { figures: Figure[] }) {
  return (
    <View style={styles.grid}>
      {figures.map((figure) => (
        <FigureCard key={figure.label} {...figure} />
      ))}
    </View>
  );
}

function FigureCard({ label, value, icon, tone }: Figure) {
  const { theme, isDark } = useTheme('merchant');
  const { isTablet } = useMerchantResponsive();
  // A value with two lines becomes two Text elements, so each currency is fitted by itself. The
  // line is its own key, so the lines of one value have to differ.
  return (
    <MerchantPanel style={[styles.figure, isTablet && styles.quarter]}>
      <View style={[styles.icon, { backgroundColor: colorWithAlpha(tone, isDark ? '38' : '18') }]}>
        <Ionicons name={icon} size={19} color={isDark ? theme.text : tone} />
      </View>
      {value.split('\n').map((line) => (
        <Text fits key={line} style={[styles.value, { color: theme.text }]}>
          {line}
        </Text>
      ))}
      <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
    </MerchantPanel>
  );
}

/**
 * On a tablet four cards take 88% of the row and leave 12% for the three gaps, while a fifth would
 * need 110% and wraps. Elsewhere a card starts at 132 and grows to fill its row.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { ...font.bold, fontSize: 16, lineHeight: 26 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  figure: { flexGrow: 1, flexBasis: 132, gap: 2 },
  // Width for four figures in a row.
  quarter: { flexBasis: '22%' },
  icon: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.sm,
    borderRadius: borderRadius.sm,
  },
  value: { ...font.bold, fontSize: 19, lineHeight: 29 },
  label: { ...font.medium, fontSize: 13, lineHeight: 21 },
});
