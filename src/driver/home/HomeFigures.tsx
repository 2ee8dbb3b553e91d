/*
 * Lays out figures that arrive as finished text, so nothing is calculated or fetched here. The
 * first row has three figures, a second one appears when money is ready or in transfer, and the
 * last row has two shortcuts. `Figure` and `Shortcut` set their starting width by the size of the
 * letters, and the rows wrap when that no longer fits.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { financePresentationCopy } from '@/finance/financePresentation.copy';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { driverPresentation } from '@/ui/widgets/pagePresentation';
import { driverPortalLabel } from '../driver.copy';

type HomeFiguresProps = {
  /**
   * Already formatted, or '-' while the number is unknown. It is used twice: as a figure and in
   * the line of the missions shortcut.
   */
  active: string;
  deliveries: string;
  /** One amount for each currency. */
  pending: string[];
  /** Money that is no longer `pending`. Amounts of zero are left out. */
  ready: string[];
  /**
   * Follows the same rule as `ready`: an empty list hides the figure, and if both are empty the
   * whole row goes.
   */
  inTransfer: string[];
  /**
   * One string even with several currencies, since it stands in the middle of a line.
   */
  paid: string;
};

/** The driver's figures, and links to the missions and bills behind them. */
export function HomeFigures({ active, deliveries, pending, ready, inTransfer, paid }: HomeFiguresProps) {
  const { language } = useI18n();
  const copy = financePresentationCopy[language];
  return (
    <>
      <View style={styles.row}>
        <Figure label={driverPortalLabel(language, 'activeMissions')} value={active} />
        <Figure label={copy.pending} value={pending} isAmount />
        <Figure label={copy.deliveryEarningRecords} value={deliveries} />
      </View>
      {ready.length + inTransfer.length > 0 && (
        <View style={styles.row}>
          {ready.length > 0 && <Figure label={copy.ready} value={ready} isAmount />}
          {inTransfer.length > 0 && <Figure label={copy.inTransfer} value={inTransfer} isAmount />}
        </View>
      )}
      <View style={styles.row}>
        <Shortcut
          icon="navigate"
          title={driverPortalLabel(language, 'missions')}
          line={`${active} ${driverPortalLabel(language, 'activeLabel')}`}
          route="/(driver)/missions"
        />
        <Shortcut
          icon="receipt"
          title={driverPortalLabel(language, 'bills')}
          line={`${paid} ${copy.recordPaid}`}
          route="/(driver)/bills"
        />
      </View>
    </>
  );
}

/**
 * An array puts one line for each entry into the same card. The lines serve as React keys, so they
 * have to differ from one another.
 */
type FigureProps = { label: string; value: string | string[]; isAmount?: boolean };

/** Three figures fit side by side on the smallest phone. With large letters they wrap. */
function Figure({ label, value, isAmount }: FigureProps) {
  const { theme } = useTheme();
  // An amount starts at 124 and a count at 70, so the first row needs 124 + 70 + 70 and two gaps
  // of 10, which is 284. With letters at 1.5 times the size it needs 416 and wraps on a narrower
  // screen.
  const { fontScale } = useWindowDimensions();
  return (
    <Card style={[styles.figure, styles.share, { flexBasis: (isAmount ? 124 : 70) * fontScale }]}>
      {[value].flat().map((line) => (
        <Text fits key={line} style={[styles.value, { color: theme.text }]}>
          {line}
        </Text>
      ))}
      <Text style={[styles.label, { color: theme.textSecondary }]}>{label}</Text>
    </Card>
  );
}

type ShortcutProps = { icon: IconName; title: string; line: string; route: Href };

/**
 * Title and line are joined into one label, so a screen reader gets the figure along with the name
 * of the link.
 */
function Shortcut({ icon, title, line, route }: ShortcutProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // Two shortcuts need 150 + 150 + 10, which is 310, at normal size. At 1.3 times they need 400,
  // so on a narrower screen they stand one below the other.
  const { fontScale } = useWindowDimensions();
  return (
    <ActionPressable
      label={`${title}, ${line}`}
      onPress={() => openScreen(route)}
      style={[
        driverPresentation.card,
        styles.shortcut,
        styles.share,
        // Wide enough for an amount in millions, so that it never breaks inside.
        { flexBasis: 150 * fontScale, backgroundColor: theme.card, borderColor: theme.cardBorder },
      ]}
    >
      <View style={styles.head}>
        <Ionicons name={icon} size={26} color={baseColors.info} />
        <Ionicons name={localeChevron(language)} size={20} color={theme.textSecondary} />
      </View>
      <Text style={[styles.title, { color: theme.text }]}>{title}</Text>
      <Text style={[styles.line, { color: theme.textSecondary }]}>{line}</Text>
    </ActionPressable>
  );
}

/**
 * `share` lets cards grow to fill their row. Wrapping is decided by the starting width, before
 * anything shrinks, so `flexShrink` matters for a card that is too wide even on a row of its own.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  share: { flexGrow: 1, flexShrink: 1 },
  figure: { alignItems: 'center', gap: 2, paddingHorizontal: 4, paddingVertical: 14 },
  value: { ...font.bold, fontSize: 20, lineHeight: 31, textAlign: 'center' },
  label: { ...font.medium, fontSize: 14, lineHeight: 21, textAlign: 'center' },
  shortcut: { gap: 4, padding: 14, borderWidth: 1 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { ...font.bold, fontSize: 18, lineHeight: 28 },
  line: { ...font.semibold, fontSize: 15, lineHeight: 24 },
});
