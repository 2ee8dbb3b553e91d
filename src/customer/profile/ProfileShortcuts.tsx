/*
 * Lists the customer's shortcuts as rows of one card, each with an icon, a label and a chevron,
 * and opens the row's screen when pressed. The rows come from a fixed table, and each row's `key`
 * finds its text among the labels put together for the current language.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { screenCopy } from './profile.copy';
import { useCardStyle } from './useCardStyle';

/**
 * The rows appear in this order. `as const` keeps keys, icons and routes as exact values, so the
 * compiler can check `labels[key]` and the icon names. A new row needs a unique key, which React
 * uses too, and a label under that key.
 */
const profileShortcuts = [
  { key: 'shamCash', icon: 'qr-code-outline', route: '/(customer)/sham-cash' },
  { key: 'deliveryAddress', icon: 'location-outline', route: '/(customer)/delivery-address' },
  { key: 'orders', icon: 'receipt-outline', route: '/(customer)/orders' },
  { key: 'notifications', icon: 'notifications-outline', route: '/(customer)/notifications' },
  { key: 'support', icon: 'help-circle-outline', route: '/(customer)/customer-support' },
  { key: 'legal', icon: 'information-circle-outline', route: '/legal' },
] as const;

export function ProfileShortcuts() {
  const { language, t } = useI18n();
  const { theme } = useTheme();
  const card = useCardStyle();
  // `orders` and `notifications` take their texts from the app's shared translations. They come
  // after the spread, so they would win over entries of the same name in `screenCopy`.
  const labels = { ...screenCopy[language], orders: t('customer.orders'), notifications: t('settings.notifications') };

  // The '18' after the tint is a hexadecimal opacity, 24 of 255 or about 9 percent, which gives
  // the icon a pale background. It needs a tint written as six hex digits; a named colour would
  // become invalid. The chevron is picked by language, as Arabic reads from right to left.
  return (
    <View style={[card, styles.list]}>
      {profileShortcuts.map(({ key, icon, route }) => (
        <ActionPressable
          key={key}
          label={labels[key]}
          onPress={() => openScreen(route)}
          style={styles.row}
          pressedStyle={{ backgroundColor: theme.surfaceSecondary }}
        >
          <View style={[styles.icon, { backgroundColor: `${theme.tint}18` }]}>
            <Ionicons name={icon} size={20} color={theme.tint} />
          </View>
          <Text style={[styles.label, { color: theme.text }]}>{labels[key]}</Text>
          <Ionicons name={localeChevron(language)} size={18} color={theme.textTertiary} />
        </ActionPressable>
      ))}
    </View>
  );
}

/**
 * `list` comes after the card style and so overrides its padding. `label` fills the free width,
 * which keeps the chevrons lined up at the end of the rows.
 */
const styles = StyleSheet.create({
  list: { padding: spacing.sm },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.sm,
    borderRadius: borderRadius.md,
  },
  icon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
  label: { ...font.medium, flex: 1, fontSize: 15, lineHeight: 24 },
});
