/*
 * Draws the top of the storefront: the offer in force, if there is one, then the title with the
 * back button, then the store's name beside the refresh and cart buttons. It keeps no state, and
 * each press is passed to the parent through a callback. What the back and cart buttons lead to is
 * therefore decided by the parent; isRevision changes only the icon here.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { repairText } from '@/ui/language/repairText';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { BackButton } from '@/ui/widgets/BackButton';
import { storefrontCopy } from './storefront.copy';

type StorefrontHeaderProps = {
  language: Language;
  storeName: string;
  /** Title of the offer by which the products are filtered. */
  promotionTitle: string | undefined;
  /** Removes the filter and shows all products of the store. */
  onWholeMenu: () => void;
  /** Products are added to an order that is being changed, not to the basket. */
  isRevision: boolean;
  /** Disables the ways out while a product is being added. */
  locked: boolean;
  onBack: () => void;
  onInfo: () => void;
  /**
   * May return a promise, as the screen's refresh does; the other callbacks return nothing.
   */
  onRefresh: () => unknown;
  onCart: () => void;
};

export function StorefrontHeader(props: StorefrontHeaderProps) {
  const { language, storeName, promotionTitle, isRevision, locked, onBack, onInfo, onRefresh, onCart } = props;
  const { theme } = useTheme();
  const text = storefrontCopy[language];

  // An undefined or empty promotionTitle leaves out the whole offer block, its note included. The
  // lock reaches the back and cart buttons only, so refreshing and opening the store's information
  // stay possible while a product is being added.
  return (
    <View style={styles.header}>
      {promotionTitle && (
        <View>
          <View style={styles.promotionRow}>
            <Text style={[styles.promotion, { color: theme.text }]}>{repairText(promotionTitle)}</Text>
            <ActionPressable label={text.wholeMenu} onPress={props.onWholeMenu} style={styles.wholeMenu}>
              <Text style={[styles.wholeMenuText, { color: theme.tint }]}>{text.wholeMenu}</Text>
            </ActionPressable>
          </View>
          <Text style={[styles.small, { color: theme.textSecondary }]}>{text.promotionNote}</Text>
        </View>
      )}
      <View style={styles.titleRow}>
        <BackButton glyph="chevron" disabled={locked} onPress={onBack} style={styles.back} />
        <View>
          <Text accessibilityRole="header" style={[styles.title, { color: theme.text }]}>
            {text.products}
          </Text>
          <View style={styles.underline} />
        </View>
      </View>
      <View style={styles.storeRow}>
        <ActionPressable label={storeName} onPress={onInfo} style={styles.store}>
          <Text numberOfLines={1} style={[styles.small, styles.storeName, { color: theme.textSecondary }]}>
            {storeName}
          </Text>
          <Ionicons name="information-circle-outline" size={16} color={theme.textSecondary} />
        </ActionPressable>
        <HeaderButton label={text.refresh} icon="refresh" onPress={onRefresh} />
        <HeaderButton
          label={text.browseCart}
          icon={isRevision ? 'create-outline' : 'cart-outline'}
          onPress={onCart}
          disabled={locked}
        />
      </View>
    </View>
  );
}

/**
 * The button shows just an icon, so label is its only wording and has to name the action.
 */
type HeaderButtonProps = { label: string; icon: IconName; onPress: () => unknown; disabled?: boolean };

/**
 * Takes out the icon and hands label, onPress and disabled on to ActionPressable unchanged.
 * Without disabled, as on the refresh button, the control is not locked.
 */
function HeaderButton({ icon, ...control }: HeaderButtonProps) {
  const { theme } = useTheme();
  return (
    <ActionPressable {...control} style={styles.icon} blockedStyle={styles.blocked}>
      <Ionicons name={icon} size={21} color={theme.text} />
    </ActionPressable>
  );
}

/**
 * The store's name takes the free width of its row and may shrink, so a long name is cut to one
 * line and the information icon and both buttons keep their places. The back button is round
 * because its radius of 21 is half of its 42 points.
 */
const styles = StyleSheet.create({
  header: { gap: 6, paddingHorizontal: 14, paddingTop: 12 },
  promotionRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  promotion: { ...font.bold, flexGrow: 1, flexShrink: 1, fontSize: 18, lineHeight: 28 },
  wholeMenu: { justifyContent: 'center' },
  wholeMenuText: { ...font.semibold, fontSize: 14, lineHeight: 22 },
  small: { ...font.regular, fontSize: 12, lineHeight: 19 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  back: { width: 42, height: 42, borderRadius: 21 },
  title: { ...font.bold, fontSize: 30, lineHeight: 45 },
  underline: { width: 46, height: 3, borderRadius: 2, backgroundColor: commerceBrand.primary },
  storeRow: { flexDirection: 'row', alignItems: 'center' },
  store: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  storeName: { flexShrink: 1 },
  icon: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  blocked: { opacity: 0.45 },
});
