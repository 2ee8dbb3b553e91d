/*
 * Draws the side navigation: the brand, the signed-in account, the pages in their sections, and
 * the controls for theme, language and signing out. The current path is turned into one active
 * page, and each item compares its own route with it. Sections, icons and titles come from
 * `merchantPages`, and the counts are looked up by route. The height of the window decides whether
 * the controls stand below the scrolling list or at its end.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { Image } from 'expo-image';
import { type Href, usePathname } from 'expo-router';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth/AuthProvider';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeChevron } from '@/ui/locale/locale';
import { openScreen } from '@/ui/openScreen';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { UserAvatar } from '@/ui/widgets/UserAvatar';
import { useMerchantNotifications } from '../merchantNotifications.queries';
import { MerchantSidebarControls } from './MerchantSidebarControls';
import { colorWithAlpha, merchantAccent } from './merchantColors';
import { activeMerchantPage, merchantPageTitles, merchantSections } from './merchantPages';
import { SidebarItem } from './SidebarItem';

/**
 * The bundler resolves the image while building, so the path has to be a literal string.
 */
const brandIcon = require('../../../assets/icon.png');

const copy = copyByLanguage({
  brand: { ar: 'نولتو', en: 'NOLTO Devid' },
  workspace: { ar: 'حساب التاجر', en: 'Merchant account' },
});

/**
 * Window height from which the controls at the end stay in place. On a lower window they scroll with the pages, which
 * would otherwise have no room.
 */
const ROOM_FOR_CONTROLS = 680;

/** Navigation of the merchant workspace on tablets, which have no tab bar. */
export function MerchantSidebar({ width, newOrders }: { width: number; newOrders: number }) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  // Follows the window as it changes, so turning the tablet can move the controls into the list or
  // out of it.
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const active = activeMerchantPage(usePathname());
  // The keys are page routes. A page without an entry here gets 0 below, so giving another page a
  // count takes one more line with its route. The order count is handed in by the parent, while
  // the unread notifications are read here.
  const counts: Partial<Record<string, number>> = {
    orders: newOrders,
    notifications: useMerchantNotifications().unreadCount,
  };
  // At a height of 680 the controls stay in place, and at 679 they scroll. The two conditions
  // below are opposites, so the controls are drawn exactly once.
  const controlsStay = height >= ROOM_FOR_CONTROLS;

  // The top padding adds 14 to the inset, while the bottom takes the larger of the two: insets of
  // 24 and 20 give 38 and 20, and a bottom inset of 0 gives 14. The page 'index' is the root of
  // the workspace and opens '/(merchant)', whereas 'orders' opens '/(merchant)/orders'. The cast
  // to `Href` means that the compiler does not check these built paths. Sections use their English
  // title as key, so it has to be unique, and it stays the same when the language changes.
  return (
    <View
      role="navigation"
      style={[
        styles.rail,
        { width, paddingTop: top + 14, paddingBottom: Math.max(bottom, 14) },
        { backgroundColor: theme.surface, borderColor: theme.border },
      ]}
    >
      <View style={styles.row}>
        <View style={styles.mark}>
          <Image source={brandIcon} style={styles.brandIcon} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={[styles.brand, { color: theme.text }]}>
            {copy[language].brand}
          </Text>
          <Text numberOfLines={1} style={[styles.small, { color: theme.textSecondary }]}>
            {copy[language].workspace}
          </Text>
        </View>
      </View>
      <Account />
      <SteadyScroll showsVerticalScrollIndicator={false} style={styles.list}>
        {merchantSections.map(({ title, pages }) => (
          <View key={title.en} style={styles.section}>
            <Text role="heading" style={[styles.heading, { color: theme.textTertiary }]}>
              {title[language]}
            </Text>
            {pages.map(({ route, icon }) => (
              <SidebarItem
                key={route}
                label={merchantPageTitles[language][route]}
                icon={icon}
                active={route === active}
                count={counts[route] ?? 0}
                onPress={() => openScreen((route === 'index' ? '/(merchant)' : `/(merchant)/${route}`) as Href)}
              />
            ))}
          </View>
        ))}
        {!controlsStay && <MerchantSidebarControls />}
      </SteadyScroll>
      {controlsStay && <MerchantSidebarControls />}
    </View>
  );
}

/**
 * The row leads to the profile, so its label is the title of that page and not the name of the
 * user. `||` replaces an empty name as well as a missing one by 'Merchant', and without a user the
 * line for the email stays blank.
 */
function Account() {
  const { user } = useAuth();
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  return (
    <ActionPressable
      label={merchantPageTitles[language].profile}
      onPress={() => openScreen('/(merchant)/profile')}
      style={[styles.row, styles.account, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}
    >
      <UserAvatar size={42} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[styles.name, { color: theme.text }]}>
          {user?.name || 'Merchant'}
        </Text>
        <Text numberOfLines={1} style={[styles.small, styles.email, { color: theme.textSecondary }]}>
          {user?.email}
        </Text>
      </View>
      <Ionicons name={localeChevron(language)} size={16} color={theme.textTertiary} />
    </ActionPressable>
  );
}

/**
 * `texts` takes the width that is left beside the picture, so a long name is cut off instead of
 * pushing the chevron out of the row. `list` takes the height that is left, which keeps the
 * controls at the bottom when they stand outside it.
 */
const styles = StyleSheet.create({
  rail: { gap: spacing.md, paddingHorizontal: spacing.md, borderStartWidth: 1, borderEndWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  mark: {
    padding: 2,
    borderRadius: borderRadius.md,
    backgroundColor: colorWithAlpha(merchantAccent, '18'),
  },
  brandIcon: { width: 42, height: 42, borderRadius: borderRadius.md },
  texts: { flex: 1 },
  brand: { ...font.bold, fontSize: 16, lineHeight: 26 },
  small: { ...font.regular, fontSize: 12, lineHeight: 19 },
  // An email address is always left-to-right. In Arabic, a long one would otherwise be cut off at its start.
  email: { alignSelf: 'flex-start', maxWidth: '100%', writingDirection: 'ltr' },
  account: { padding: spacing.sm, borderWidth: 1, borderRadius: borderRadius.lg },
  name: { ...font.semibold, fontSize: 14, lineHeight: 23 },
  list: { flex: 1 },
  section: { gap: 2, paddingBottom: spacing.md },
  heading: { ...font.semibold, paddingHorizontal: spacing.sm, fontSize: 11, lineHeight: 20 },
});
