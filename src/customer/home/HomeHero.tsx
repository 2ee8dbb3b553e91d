/*
 * Renders the top of the home from the signed-in user, the basket and the number of unread
 * notifications. The two counts go through HeroButton, which turns a number into both a visible
 * badge and a part of the button's label. The outer rows are fixed from left to right, and
 * localeView is applied again on the inner views that hold text or the theme control.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useCustomerBackendCart } from '@/checkout/cart.queries';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { formatCount } from '@/ui/locale/formatCount';
import { leftToRight, localeView } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { UserAvatar } from '@/ui/widgets/UserAvatar';
import { AddressPill } from './AddressPill';
import { basketCount } from './basket';
import { avatarInitial, greetingName } from './greeting';
import { useHomeLook } from './homeLook';
import { useUnreadCount } from './unreadCount';

/**
 * Top of the home: basket, notifications, greeting, theme and address. The rows run from left to right in both
 * languages; their texts follow the language.
 */
export function HomeHero() {
  // The user may be absent, hence the optional chaining on name and email further down. The
  // greeting and avatar helpers are called all the same.
  const { user } = useAuth();
  const { language, copy, marketCopy, palette, isTablet } = useHomeLook();
  // The cart is undefined until the read has an answer, and it is handed to basketCount in that
  // state too.
  const { data: cart } = useCustomerBackendCart();
  // The notifications shortcut lower on the home uses the same hook, so both places take their
  // number from one source.
  const unread = useUnreadCount();
  // Arabic has its own comma character. The space after it is part of the string, because the
  // heading is joined without any other separator.
  const comma = language === 'ar' ? '، ' : ', ';

  return (
    <View style={styles.hero}>
      <View style={[styles.topBar, leftToRight]}>
        <HeroButton
          icon="cart-outline"
          label={marketCopy.cartAction}
          count={basketCount(cart)}
          onPress={() => openScreen('/(customer)/cart')}
        />
        <HeroButton
          icon="notifications-outline"
          label={copy.shortcuts.notifications}
          count={unread}
          onPress={() => openScreen('/(customer)/notifications')}
        />
        <View style={[styles.greeting, localeView(language)]}>
          <Text fits role="heading" style={[styles.welcome, { color: palette.text }]}>
            {copy.welcome + comma + greetingName(user)}
          </Text>
          <Text numberOfLines={2} style={[styles.subtitle, { color: palette.muted }]}>
            {copy.heroSubtitle}
          </Text>
        </View>
        <ActionPressable
          label={avatarInitial(user?.name, user?.email)}
          onPress={() => openScreen('/(customer)/profile')}
          style={[styles.avatar, { borderColor: palette.border }]}
        >
          <UserAvatar size={44} />
        </ActionPressable>
      </View>
      <View style={[styles.settings, isTablet && [styles.sideBySide, leftToRight]]}>
        <View style={localeView(language)}>
          <HomeThemeControl compact />
        </View>
        <AddressPill />
      </View>
    </View>
  );
}

/**
 * The count is the raw number. HeroButton formats it and decides whether it is shown.
 */
type HeroButtonProps = { icon: IconName; label: string; count: number; onPress: () => void };

/**
 * Used for the basket and the notifications, so a change to the badge affects both.
 */
function HeroButton({ icon, label, count, onPress }: HeroButtonProps) {
  const { language, palette } = useHomeLook();
  // For a count of 0 this is undefined, so the label stays bare and no badge is drawn. With 3 the
  // formatted number follows the label after a comma and also fills the badge. Testing the string
  // instead of the number matters: a bare 0 before && would be rendered as text outside a Text
  // element, which React Native rejects.
  const badge = count > 0 ? formatCount(count, language) : undefined;
  return (
    <ActionPressable
      label={badge ? `${label}, ${badge}` : label}
      onPress={onPress}
      style={[styles.button, { backgroundColor: palette.cardElevated, borderColor: palette.border }]}
    >
      <Ionicons name={icon} size={22} color={palette.text} />
      {badge && (
        <View style={[styles.badge, { backgroundColor: palette.blue, borderColor: palette.background }]}>
          <Text style={styles.badgeText}>{badge}</Text>
        </View>
      )}
    </ActionPressable>
  );
}

/**
 * The badge hangs 7 points over the button's corner, so the button must not hide its overflow as
 * the avatar does. Its height of 21 less two borders of 2 leaves 17, the line height of its text.
 * The minimum width makes a short count round, and longer ones widen it. The border has the page's
 * background colour and so looks like a gap between badge and button. In the avatar a 44-point
 * picture sits inside a 1-point border, and the overflow is clipped to the circle.
 */
const styles = StyleSheet.create({
  hero: { gap: spacing.md, paddingHorizontal: spacing.xl },
  topBar: { minHeight: 54, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  greeting: { flex: 1, marginHorizontal: spacing.xs },
  welcome: { ...font.bold, fontSize: 16, lineHeight: 26 },
  subtitle: { ...font.regular, fontSize: 12, lineHeight: 18 },
  avatar: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: borderRadius.full,
    overflow: 'hidden',
  },
  settings: { gap: spacing.sm },
  sideBySide: { flexDirection: 'row', alignItems: 'center' },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: borderRadius.md,
  },
  badge: {
    position: 'absolute',
    top: -7,
    right: -7,
    minWidth: 21,
    height: 21,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderWidth: 2,
    borderRadius: borderRadius.full,
  },
  badgeText: { ...font.bold, color: '#FFFFFF', fontSize: 11, lineHeight: 17 },
});
