/*
 * Turns one list of orders into four counted tiles, each a way into the matching queue of the
 * orders screen. The list comes from the parent as a read, which may hold data, a failure or both:
 * old numbers stay on view under a failure notice, and numbers never read are dashes. A press
 * sends the queue along with the time of the press, so a second press on the same tile still
 * carries new parameters.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Order } from '@/business/orders/order';
import { hasFailed } from '@/core/queryCache';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatCount } from '@/ui/locale/formatCount';
import { openScreen } from '@/ui/openScreen';
import { FailureNotice } from '@/ui/reads/FailureNotice';
import type { Read } from '@/ui/reads/ReadView';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { MerchantOrderQueue } from '../orders/merchantOrders';
import { merchantOrdersCopy } from '../orders/merchantOrders.copy';
import { MerchantPanel } from '../workspace/MerchantPanel';
import { merchantAccent, merchantSuccess, merchantWarning } from '../workspace/merchantColors';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { countIn } from './dashboard';
import { dashboardCopy } from './dashboard.copy';

/**
 * Sets the order of the tiles and ties each queue to its text, icon and colour. `as const` keeps
 * the labels as exact keys, so `copy[label]` is checked by the compiler, and `satisfies` rejects
 * an unknown queue or icon without widening those types. The completed queue has no tone because
 * it asks for no action colour.
 */
const tiles = [
  { queue: 'new', label: 'newOrders', icon: 'sparkles-outline', tone: merchantWarning },
  { queue: 'preparing', label: 'active', icon: 'flame-outline', tone: merchantAccent },
  { queue: 'ready', label: 'ready', icon: 'checkmark-circle-outline', tone: merchantSuccess },
  { queue: 'completed', label: 'completed', icon: 'archive-outline' },
] as const satisfies { queue: MerchantOrderQueue; label: string; icon: IconName; tone?: string }[];

/** Number of orders in each queue. A press opens that queue. */
export function OrderActivity({ read }: { read: Read<Order[]> }) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme('merchant');
  const { isTablet } = useMerchantResponsive();
  const copy = dashboardCopy[language];
  // After a failed read, a notice says that the numbers may be outdated.
  const isOld = read.isError || hasFailed(read);

  return (
    <MerchantPanel style={styles.panel}>
      <View style={styles.heading}>
        <Text role="heading" style={[styles.title, { color: theme.text }]}>
          {copy.activity}
        </Text>
        <Ionicons name="pulse" size={20} color={theme.tint} />
      </View>
      {isOld && (
        <FailureNotice title={merchantOrdersCopy(language).loadError} retry={copy.retry} onRetry={read.refetch} />
      )}
      <View style={styles.tiles}>
        {tiles.map(({ queue, label, icon, ...tile }) => {
          // Undefined means that the orders are not known, which differs from a queue that is
          // empty.
          const count = countIn(queue, read.data);
          // Compared with undefined, since a test for truth would also turn 0 into a dash. An
          // empty new queue is announced as "New: 0", an unread one as "New: —".
          const shown = count === undefined ? '—' : formatCount(count, language);
          // Completed has no `tone` key, so the check with `in` is needed before the compiler
          // allows the access. That tile falls back to the secondary text colour, which the dark
          // theme uses for all four icons.
          const tone = ('tone' in tile && tile.tone) || theme.textSecondary;
          return (
            <ActionPressable
              key={queue}
              label={`${copy[label]}: ${shown}`}
              onPress={() => openScreen({ pathname: '/(merchant)/orders', params: { queue, askedAt: Date.now() } })}
              style={[styles.tile, isTablet && styles.wideTile, { backgroundColor: theme.surfaceSecondary }]}
            >
              <Ionicons name={icon} size={20} color={isDark ? theme.textSecondary : tone} />
              <Text style={[styles.count, { color: theme.text }]}>{shown}</Text>
              <Text fits style={[styles.label, { color: theme.textSecondary }]}>
                {copy[label]}
              </Text>
            </ActionPressable>
          );
        })}
      </View>
    </MerchantPanel>
  );
}

/**
 * Four tiles of 23% take 92% of a row, and `space-between` spreads the other 8% over three gaps.
 * On a tablet this panel is the narrower of two, so tiles of 48% wrap into two rows of two.
 * `wideTile` must come after `tile` in the style list for its width to win.
 */
const styles = StyleSheet.create({
  panel: { gap: spacing.md },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { ...font.bold, flex: 1, fontSize: 16, lineHeight: 26 },
  tiles: { flexGrow: 1, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: spacing.md },
  tile: {
    width: '23%',
    alignItems: 'center',
    paddingHorizontal: 2,
    paddingVertical: spacing.md,
    borderRadius: borderRadius.md,
  },
  wideTile: { width: '48%', justifyContent: 'center' },
  count: { ...font.bold, fontSize: 20, lineHeight: 31 },
  label: { ...font.medium, alignSelf: 'stretch', fontSize: 12, lineHeight: 18, textAlign: 'center' },
});
