/*
 * Lays out the merchant menu as a grid of cards and puts signing out in a card of its own below.
 * The menu for the current language is cut into rows according to the available width, and each
 * shortcut opens its route when pressed. The sign-out card is marked in the danger colour and
 * passes on a warning that depends on the state of the store.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/controls/Card';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { SignOutButton } from '@/ui/widgets/SignOutButton';
import { splitIntoRows } from '../splitIntoRows';
import { colorWithAlpha, merchantDanger } from '../workspace/merchantColors';
import { useMerchantResponsive } from '../workspace/merchantFrame';
import { type MerchantShortcut, merchantMenu } from './merchantMenu';
import { menuCopy } from './profile.copy';
import { useSignOutWarning } from './useSignOutWarning';

/** Links to the store's other screens, and the button to sign out. */
export function ManagementSection() {
  const { language } = useI18n();
  const { isDark, colors } = useTheme();
  const { contentWidth } = useMerchantResponsive();
  // Used for the border of the card and of the button and for the button's content, so the three
  // stay alike in both themes.
  const danger = isDark ? colors.error : merchantDanger;
  const copy = menuCopy[language];
  // Worked out before the button is pressed and handed over as a value, so the question that the
  // button asks can include it at once.
  const warning = useSignOutWarning();
  // Both limits matter to the pixel: a width of 360 gives one column, 361 to just under 768 gives
  // two, and 768 or more gives three.
  const columns = contentWidth <= 360 ? 1 : contentWidth < 768 ? 2 : 3;
  // A last row that is not full is topped up with empty views. With three columns and one shortcut
  // left, 3 - 1 = 2 views follow it; without them the single card would stretch over the whole
  // row. Rows and cards use the route as key, so a route may occur just once in the menu.
  return (
    <>
      <Card title={copy.menuTitle} subtitle={copy.menuHint}>
        {splitIntoRows(merchantMenu(language), columns).map((row) => (
          <View key={row[0]?.route} style={styles.row}>
            {row.map((shortcut) => (
              <ShortcutCard key={shortcut.route} {...shortcut} />
            ))}
            {Array.from({ length: columns - row.length }, (_, free) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike.
              <View key={free} style={styles.free} />
            ))}
          </View>
        ))}
      </Card>
      <Card title={copy.logout} subtitle={copy.logoutHint} style={{ borderColor: danger }}>
        <SignOutButton color={danger} style={[styles.signOut, { borderColor: danger }]} warning={warning} />
      </Card>
    </>
  );
}

/**
 * The description is read out as a hint besides being shown, and the chevron follows the reading
 * direction of the language. In the dark theme the icon takes the text colour and `tone` remains
 * as the tint behind it, with a different strength for each theme.
 */
function ShortcutCard({ icon, route, label, description, tone }: MerchantShortcut) {
  const { language } = useI18n();
  const { theme, isDark } = useTheme();
  return (
    <ActionPressable
      label={label}
      accessibilityHint={description}
      onPress={() => openScreen(route)}
      style={[styles.shortcut, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}
      pressedStyle={styles.pressed}
    >
      <View style={styles.head}>
        <View style={[styles.icon, { backgroundColor: colorWithAlpha(tone, isDark ? '38' : '18') }]}>
          <Ionicons name={icon} size={20} color={isDark ? theme.text : tone} />
        </View>
        <Ionicons name={localeChevron(language)} size={16} color={theme.textTertiary} />
      </View>
      <Text style={[styles.label, { color: theme.text }]}>{label}</Text>
      <Text style={[styles.description, { color: theme.textSecondary }]}>{description}</Text>
    </ActionPressable>
  );
}

/**
 * `free` and `shortcut` both have `flex: 1`, which makes an empty place as wide as a card;
 * changing one alone would break the columns. The sign-out button's radius of 25 is half its
 * minimum height of 50 and gives it round ends.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.md },
  free: { flex: 1 },
  shortcut: {
    flex: 1,
    alignItems: 'stretch',
    gap: 2,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.lg,
  },
  pressed: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: spacing.xs },
  icon: { width: 38, height: 38, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.sm },
  label: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  description: { ...font.regular, fontSize: 12, lineHeight: 19 },
  signOut: { minHeight: 50, borderWidth: 1, borderRadius: 25 },
});
