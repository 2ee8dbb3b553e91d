/*
 * Draws the tablet's navigation as a column of links beside the home. The labels come from two
 * sources: the rail's own small table and the shortcut texts that the home shares. One list of
 * links drives the whole column, and its order decides both the place of a link and which one is
 * marked as current. The rail is positioned absolutely, so it takes no room in the layout and the
 * screen has to keep its content clear of it.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { openScreen } from '@/ui/openScreen';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { useHomeLook } from './homeLook';

/**
 * Only texts that this component does not take from the home's shared copy. Both languages are
 * given for each entry, as the lookup below picks one by language.
 */
const ownCopy = copyByLanguage({
  subtitle: { ar: 'تسوّق واطلب بسهولة', en: 'Shopping made simple' },
  home: { ar: 'الرئيسية', en: 'Home' },
  stores: { ar: 'المتاجر', en: 'Stores' },
  offers: { ar: 'العروض', en: 'Offers' },
});

/** Navigation beside the home's content on a tablet. It scrolls with the page. */
export function HomeSideRail() {
  const { language, copy, palette } = useHomeLook();
  // An absolute view ignores its parent's padding, so the rail adds the safe area and spacing
  // itself. The sum is the same as the screen's top padding, which lines the rail up with the
  // content.
  const { top } = useSafeAreaInsets();
  const text = ownCopy[language];
  const { orders, support, profile } = copy.shortcuts;
  // Home has to stay first, because position 0 is marked as current. Each route also serves as the
  // React key, so no route may appear twice. The const assertion keeps icons and routes as literal
  // types, which the icon and router props can check.
  const links = [
    { icon: 'home-outline', label: text.home, route: '/(customer)' },
    { icon: 'storefront-outline', label: text.stores, route: '/(customer)/explore' },
    { icon: 'pricetag-outline', label: text.offers, route: '/(customer)/offers' },
    { icon: 'receipt-outline', label: orders, route: '/(customer)/orders' },
    { icon: 'headset-outline', label: support, route: '/(customer)/customer-support' },
    { icon: 'person-outline', label: profile, route: '/(customer)/profile' },
  ] as const;

  return (
    <View style={[styles.rail, { top: top + spacing.md, backgroundColor: palette.rail, borderColor: palette.border }]}>
      <View style={styles.brand}>
        <Text style={[styles.wordmark, { color: palette.blue }]}>NOLTO Devid</Text>
        <Text style={[styles.subtitle, { color: palette.muted }]}>{text.subtitle}</Text>
      </View>
      {links.map(({ icon, label, route }, position) => {
        // Only the home shows this navigation, so its first link is always the current one.
        const isCurrent = position === 0;
        // The current link is marked in three ways: by its background, by its icon and text
        // colours, and by aria-selected for assistive technology. Pressing it still calls
        // openScreen.
        return (
          <ActionPressable
            key={route}
            role="link"
            label={label}
            aria-selected={isCurrent}
            onPress={() => openScreen(route)}
            style={[styles.link, isCurrent && { backgroundColor: palette.blueSoft }]}
          >
            <Ionicons name={icon} size={18} color={isCurrent ? palette.blue : palette.muted} />
            <Text fits style={[styles.label, { color: isCurrent ? palette.text : palette.muted }]}>
              {label}
            </Text>
          </ActionPressable>
        );
      })}
    </View>
  );
}

/**
 * The rail covers spacing.xl plus 176 points from the start edge, so widening it calls for a
 * matching change to BESIDE_RAIL, the margin of the content. Using start instead of left moves it
 * to the other side when the layout is mirrored. Being absolute, its minimum height of 720 does
 * not lengthen the page. The wordmark is fixed to left-to-right writing in both languages.
 */
const styles = StyleSheet.create({
  rail: {
    position: 'absolute',
    start: spacing.xl,
    width: 176,
    minHeight: 720,
    gap: 6,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: borderRadius.xl,
  },
  brand: { alignItems: 'center', paddingVertical: spacing.lg },
  wordmark: { ...font.bold, fontSize: 16, lineHeight: 26, letterSpacing: 1, writingDirection: 'ltr' },
  subtitle: { ...font.regular, fontSize: 12, lineHeight: 20, textAlign: 'center' },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.md,
  },
  label: { ...font.semibold, flex: 1, fontSize: 14, lineHeight: 22 },
});
