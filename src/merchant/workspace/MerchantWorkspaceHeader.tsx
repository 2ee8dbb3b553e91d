/*
 * Draws the bar above the merchant screens, with the menu button, the title of the current page,
 * and shortcuts to notifications and products. Whether the sidebar is open is shared state from
 * `useMerchantWorkspace`, which the menu button toggles and the bar merely reflects. The width
 * left for the content decides which extras appear, and the flag for a low tablet trades the line
 * above the title for the operator. The title follows from the path, so screens do not pass one
 * in.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { usePathname } from 'expo-router';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, commerceBrand, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { HomeThemeControl } from '@/ui/widgets/HomeThemeControl';
import { useShieldedLayer } from '@/ui/widgets/PressShield';
import { CountBadge } from './CountBadge';
import { CurrentOperator } from './MerchantWorkspaceIdentity';
import { useMerchantResponsive, useMerchantWorkspace } from './merchantFrame';
import { merchantPageTitle, merchantPageTitles } from './merchantPages';

/**
 * The English name of the workspace is written in capitals here, because the style of that line
 * does not transform it.
 */
const copy = copyByLanguage({
  workspace: { ar: 'مساحة التاجر', en: 'MERCHANT WORKSPACE' },
  open: { ar: 'فتح القائمة', en: 'Open menu' },
  hide: { ar: 'إخفاء القائمة', en: 'Hide menu' },
  products: { ar: 'إدارة المنتجات', en: 'Manage products' },
});

/**
 * The type of `operator` is taken from the component that shows it, so the two cannot drift apart.
 */
type MerchantWorkspaceHeaderProps = Pick<ComponentProps<typeof CurrentOperator>, 'operator'> & { newOrders: number };

/**
 * Header above all merchant screens on tablets. Some actions are hidden when the open sidebar leaves too little width. While
 * the sidebar is closed, its button counts the new orders. On a low tablet it is slim, and names the operator.
 */
export function MerchantWorkspaceHeader({ newOrders, operator }: MerchantWorkspaceHeaderProps) {
  const { language } = useI18n();
  const { theme } = useTheme('merchant');
  const { top } = useSafeAreaInsets();
  const { expanded, toggle } = useMerchantWorkspace();
  // Called on every render with the state as its argument, since a hook must not be put behind a
  // condition.
  useShieldedLayer(expanded);
  // This is the width of the content, so opening the sidebar can hide an extra without the window
  // changing. The theme control needs 850 and the products button 700: at 800 the products button
  // is left, and at 650 neither is. The bell stays at any width, and the theme can still be
  // changed in the sidebar.
  const { contentWidth, isLowTablet } = useMerchantResponsive();
  const path = usePathname();
  const text = copy[language];
  // Names what a press will do, and not the present state, which `aria-expanded` tells.
  const menu = expanded ? text.hide : text.open;
  // With 0 the badge draws nothing and the label leaves the number out. Three new orders give
  // 'Open menu, 3' while the sidebar is closed and 'Hide menu' once it is open. For 120 orders the
  // label says 120, although the badge stops at 99.
  const hidden = expanded ? 0 : newOrders;
  // Used both above and below the content, so a low tablet gains 20 points of height for the page.
  const padding = isLowTablet ? 4 : 14;

  return (
    <View
      style={[
        styles.header,
        { paddingTop: top + padding, paddingBottom: padding },
        { backgroundColor: theme.surface, borderBottomColor: theme.border },
      ]}
    >
      <ActionPressable
        label={hidden > 0 ? `${menu}, ${hidden}` : menu}
        aria-expanded={expanded}
        onPress={toggle}
        style={[styles.menu, { backgroundColor: theme.surfaceSecondary }]}
      >
        <Ionicons name={expanded ? 'close' : 'menu'} size={24} color={theme.text} />
        <CountBadge count={hidden} style={styles.hidden} />
      </ActionPressable>
      <View style={styles.titles}>
        {!isLowTablet && (
          <Text
            numberOfLines={1}
            style={[styles.eyebrow, language === 'en' && styles.spaced, { color: theme.textSecondary }]}
          >
            {`NOLTO DEVID · ${text.workspace}`}
          </Text>
        )}
        <Text role="heading" numberOfLines={1} style={[styles.title, { color: theme.text }]}>
          {merchantPageTitle(path, language)}
        </Text>
      </View>
      {isLowTablet && <CurrentOperator operator={operator} style={styles.operator} />}
      {contentWidth >= 850 && <HomeThemeControl compact />}
      <ActionPressable
        label={merchantPageTitles[language].notifications}
        onPress={() => openScreen('/(merchant)/notifications')}
        style={[styles.bell, { backgroundColor: theme.card, borderColor: theme.border }]}
      >
        <Ionicons name="notifications-outline" size={21} color={theme.text} />
      </ActionPressable>
      {contentWidth >= 700 && (
        <ActionPressable label={text.products} onPress={() => openScreen('/(merchant)/store')} style={styles.products}>
          <Ionicons name="storefront-outline" size={18} color="#7CB7FF" />
          <Text style={styles.productsLabel}>{text.products}</Text>
        </ActionPressable>
      )}
    </View>
  );
}

/**
 * `hidden` lifts the badge out of the layout and lets it overhang the corner of the menu button,
 * which keeps its size of 46. It uses `end` and not `right`, so the corner follows the reading
 * direction. `titles` takes the free width and thereby pushes the rest to the end. The operator
 * may grow to 220 and shrinks before it would force the buttons out.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.xl,
    borderBottomWidth: 1,
  },
  menu: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderRadius: 15 },
  hidden: { position: 'absolute', top: -6, end: -8 },
  titles: { flex: 1 },
  eyebrow: { ...font.semibold, fontSize: 11, lineHeight: 18 },
  // Letter spacing only for English, since Arabic letters are joined.
  spaced: { letterSpacing: 0.8 },
  title: { ...font.bold, fontSize: 21, lineHeight: 33 },
  operator: { flexShrink: 1, maxWidth: 220 },
  bell: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 23 },
  products: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    borderRadius: borderRadius.full,
    backgroundColor: commerceBrand.night,
  },
  productsLabel: { ...font.semibold, color: '#FFFFFF', fontSize: 14, lineHeight: 22 },
});
