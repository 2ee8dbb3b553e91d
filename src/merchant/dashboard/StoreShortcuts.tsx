/*
 * Draws a grid of tiles, each opening another merchant screen. The tiles come from one constant
 * list, whose keys pick the label from `shortcutCopy` and whose routes pick the screen. The width
 * of the content decides between two and four tiles in a row, and compact layouts get tighter
 * spacing and smaller icons. Colours follow the theme, with a tone for each tile where the list
 * names one.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import type { Href } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { colorWithAlpha, merchantAccent, merchantSuccess, merchantWarning } from '../workspace/merchantColors';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { dashboardCopy, shortcutCopy } from './dashboard.copy';

/**
 * `key` must exist in the copy, so a shortcut without a label does not compile. `route` is plain
 * text that is put after `/(merchant)/`, and the cast to `Href` keeps the compiler from checking
 * it: a new route has to match a screen by hand.
 */
type Shortcut = { key: keyof typeof shortcutCopy.ar; route: string; icon: IconName; tone?: string };

/**
 * The tiles appear in this order, from the start of the first row. Key and route may differ, as
 * with `catalog`, which opens `store`, so renaming one does not rename the other. An entry without
 * a tone, such as `profile`, takes the theme's secondary text colour.
 */
const shortcuts: Shortcut[] = [
  { key: 'orders', route: 'orders', icon: 'receipt-outline', tone: merchantAccent },
  { key: 'catalog', route: 'store', icon: 'storefront-outline', tone: merchantAccent },
  { key: 'billing', route: 'financial-accounts', icon: 'wallet-outline', tone: merchantSuccess },
  { key: 'promotions', route: 'promotions', icon: 'pricetags-outline', tone: merchantWarning },
  { key: 'analytics', route: 'analytics', icon: 'stats-chart-outline', tone: merchantAccent },
  { key: 'reports', route: 'reports', icon: 'document-text-outline', tone: merchantAccent },
  { key: 'tracking', route: 'tracking', icon: 'navigate-outline', tone: merchantSuccess },
  { key: 'notifications', route: 'notifications', icon: 'notifications-outline', tone: merchantAccent },
  { key: 'support', route: 'merchant-support', icon: 'headset-outline', tone: merchantSuccess },
  { key: 'profile', route: 'profile', icon: 'person-circle-outline' },
];

/** Content width from which four links fit side by side. An open sidebar can leave a tablet with less. */
const ROOM_FOR_FOUR = 700;

/** Links to the other screens of the merchant workspace. */
export function StoreShortcuts() {
  const { language } = useI18n();
  // In the dark theme the icons share the theme's tint, and a tile's tone is left only in the
  // square behind its icon.
  const { theme, isDark } = useTheme('merchant');
  const { contentWidth, isCompact } = useMerchantResponsive();
  // This measures the content and not the window: a content width of 700 gives four tiles in a
  // row, 699 gives two.
  const isWide = contentWidth >= ROOM_FOR_FOUR;

  return (
    <View style={styles.section}>
      <Text role="heading" style={[styles.title, { color: theme.text }]}>
        {dashboardCopy[language].management}
      </Text>
      <View style={[styles.grid, isWide && styles.wideGrid]}>
        {shortcuts.map(({ key, route, icon, tone = theme.textSecondary }) => (
          <ActionPressable
            key={key}
            label={shortcutCopy[language][key]}
            onPress={() => openScreen(`/(merchant)/${route}` as Href)}
            style={[
              styles.tile,
              isWide && styles.quarter,
              isCompact && styles.narrow,
              { backgroundColor: theme.card, borderColor: theme.cardBorder },
            ]}
            pressedStyle={styles.pressed}
          >
            <View
              style={[
                styles.icon,
                isCompact && styles.smallIcon,
                { backgroundColor: colorWithAlpha(tone, isDark ? '22' : '10') },
              ]}
            >
              <Ionicons name={icon} size={20} color={isDark ? theme.tint : tone} />
            </View>
            <Text fits style={[styles.label, { color: theme.text }]}>
              {shortcutCopy[language][key]}
            </Text>
            <Ionicons name={localeChevron(language)} size={15} color={theme.textTertiary} />
          </ActionPressable>
        ))}
      </View>
    </View>
  );
}

/**
 * Widths and gaps of a row must stay within 100%, or the last tile wraps. Two tiles take 2 × 48.5
 * + 2.9 = 99.9%, four take 4 × 23.8 + 3 × 1.5 = 99.7%. With the wider gap, four would need 103.9%,
 * which is why `wideGrid` and `quarter` are applied together. In the style arrays they come after
 * `grid` and `tile`, since later styles win.
 */
const styles = StyleSheet.create({
  section: { gap: spacing.md },
  title: { ...font.bold, fontSize: 18, lineHeight: 28 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: '2.9%', rowGap: spacing.md },
  wideGrid: { columnGap: '1.5%' },
  tile: {
    width: '48.5%',
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  quarter: { width: '23.8%' },
  narrow: { gap: 6, padding: spacing.sm },
  pressed: { opacity: 0.7 },
  icon: { width: 38, height: 38, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.sm },
  smallIcon: { width: 32, height: 32 },
  label: { ...font.semibold, flex: 1, minWidth: 0, fontSize: 13, lineHeight: 21 },
});
