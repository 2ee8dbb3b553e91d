/*
 * Shows three shortcuts, to the notifications, customer support and the profile, inside a home
 * section. They sit in a row of equal widths, or one below the other when the look is compact. The
 * unread count goes to the notifications alone, and the other two fall back to zero and show no
 * badge.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { formatCount } from '@/ui/locale/formatCount';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, commerceBrand, shadows, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { HomeSection } from './HomeSection';
import { useHomeLook } from './homeLook';
import { useUnreadCount } from './unreadCount';

/**
 * The texts arrive already translated, so a shortcut needs the language only to format its count.
 */
type ShortcutProps = {
  icon: IconName;
  title: string;
  description: string;
  /**
   * Typed as Href, so that a path the router does not accept can be caught when types are checked.
   */
  route: Href;
  /** Number of unread items behind the shortcut. */
  news?: number;
};

export function HomeShortcuts() {
  const { copy, marketCopy, isCompact } = useHomeLook();
  // Titles and descriptions come from two tables with the same keys. A new shortcut needs an entry
  // in both.
  const { shortcuts: titles, shortcutCopy: descriptions } = copy;
  return (
    <HomeSection title={marketCopy.quickTitle} subtitle={copy.supportSubtitle}>
      <View style={isCompact ? styles.column : styles.row}>
        <Shortcut
          icon="notifications-outline"
          title={titles.notifications}
          description={descriptions.notifications}
          route="/(customer)/notifications"
          news={useUnreadCount()}
        />
        <Shortcut
          icon="help-buoy-outline"
          title={titles.support}
          description={descriptions.support}
          route="/(customer)/customer-support"
        />
        <Shortcut
          icon="person-outline"
          title={titles.profile}
          description={descriptions.profile}
          route="/(customer)/profile"
        />
      </View>
    </HomeSection>
  );
}

/**
 * Reads the compact flag itself, and it must agree with the container chosen in HomeShortcuts: the
 * equal share of width makes sense only inside the row.
 */
function Shortcut({ icon, title, description, route, news = 0 }: ShortcutProps) {
  const { language, palette, isDark, isCompact } = useHomeLook();
  // An empty string stands for no badge. With 3 unread items the label becomes the title, a comma
  // and the formatted 3, so the number is not given by the badge alone. The badge is tested with a
  // comparison, which yields a boolean, so the empty string itself is never rendered inside a
  // View.
  const count = news > 0 ? formatCount(news, language) : '';
  return (
    <ActionPressable
      label={count ? `${title}, ${count}` : title}
      onPress={() => openScreen(route)}
      style={[
        styles.card,
        !isCompact && styles.share,
        !isDark && shadows.sm,
        { backgroundColor: palette.card, borderColor: palette.border },
      ]}
      pressedStyle={styles.pressed}
    >
      <View style={styles.top}>
        <View style={[styles.icon, { backgroundColor: palette.blueSoft }]}>
          <Ionicons name={icon} size={20} color={palette.cyan} />
        </View>
        {count !== '' && (
          <View style={styles.badge}>
            <Text style={styles.count}>{count}</Text>
          </View>
        )}
      </View>
      <Text fits style={[styles.title, { color: palette.text }]}>
        {title}
      </Text>
      <Text numberOfLines={3} style={[styles.description, { color: palette.muted }]}>
        {description}
      </Text>
    </ActionPressable>
  );
}

/**
 * In the row, share gives each card the same width whatever its text. In the column flex would act
 * on the height instead, so compact cards go without it. The badge takes its height from the
 * text's line height of 22, which equals its minimum width, so a single digit sits in a circle and
 * longer counts widen it into a pill.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  column: { gap: 10 },
  card: { padding: spacing.md, borderWidth: 1, borderRadius: borderRadius.lg },
  share: { flex: 1 },
  pressed: { opacity: 0.96 },
  top: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-start', marginBottom: spacing.sm },
  icon: { width: 38, height: 38, borderRadius: 13, alignItems: 'center', justifyContent: 'center' },
  badge: {
    minWidth: 22,
    alignItems: 'center',
    paddingHorizontal: 6,
    borderRadius: borderRadius.full,
    backgroundColor: commerceBrand.primary,
  },
  count: { ...font.bold, color: commerceBrand.onPrimary, fontSize: 12, lineHeight: 22 },
  title: { ...font.semibold, fontSize: 13, lineHeight: 21 },
  description: { ...font.regular, fontSize: 11, lineHeight: 18 },
});
