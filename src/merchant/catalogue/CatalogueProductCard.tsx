/*
 * Draws one product as a card with two separate touch areas: the upper part opens the editor, and
 * the row below it holds the on/off switch and the delete button. The card holds no copy of the
 * product, so after a switch it changes only when the parent passes in the updated product. Until
 * then the pressable's `busy` state decides between spinner and power icon.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { MerchantCatalogProduct } from '@/business/catalogue/merchantProducts';
import { money } from '@/core/money';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { formatMoney } from '@/ui/money/formatMoney';
import { commerceBrand, commerceShadows } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import { catalogScreenCopy } from './catalogue.copy';

type CatalogueProductCardProps = {
  product: MerchantCatalogProduct;
  /**
   * Undefined if no category name is known for the product. The card then shows a general text in
   * its place.
   */
  category: string | undefined;
  /**
   * Position of the card, if switching the product on or off removes it from the filtered list. The switch then blocks
   * for a moment when another product moves up under the finger.
   */
  place: string | undefined;
  onEdit: () => void;
  /** Resolves when the server has answered. */
  onSwitch: () => Promise<unknown>;
  /**
   * The card asks no question before it calls this, so any confirmation is up to the parent.
   */
  onDelete: () => unknown;
};

export function CatalogueProductCard({
  product,
  category,
  place,
  onEdit,
  onSwitch,
  onDelete,
}: CatalogueProductCardProps) {
  const { language } = useI18n();
  const { theme, isDark, colors } = useTheme();
  const copy = catalogScreenCopy[language];
  const { name, isActive } = product;
  // One colour for both the dot beside the status text and the power icon, so that the two cannot
  // disagree.
  const state = isActive ? commerceBrand.success : theme.textTertiary;

  // The action row is a sibling of the pressable body, not a child, so a tap on the switch or the
  // bin does not also open the editor. The labels carry the product's name because the same
  // buttons repeat on each card and would otherwise sound alike in a screen reader. `priceCents`
  // must be a whole number: `BigInt` throws for a fraction such as 12.5, and the card would fail
  // to render.
  return (
    <View
      style={[
        styles.card,
        !isDark && commerceShadows.card,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
      ]}
    >
      <ActionPressable label={`${copy.editProduct}: ${name}`} onPress={onEdit} style={styles.body}>
        <Picture
          uri={product.imageUrl}
          fallback={<Ionicons name="image-outline" size={26} color={theme.textTertiary} />}
          style={[styles.picture, { backgroundColor: theme.surfaceSecondary }, !isActive && styles.soldOut]}
        />
        <Text numberOfLines={2} style={[styles.name, { color: theme.text }]}>
          {name}
        </Text>
        <Text numberOfLines={1} style={[styles.small, { color: theme.textSecondary }]}>
          {category ?? copy.unnamedCategory}
        </Text>
        <Text fits style={[styles.price, { color: isDark ? commerceBrand.priceDark : commerceBrand.price }]}>
          {formatMoney(money(BigInt(product.priceCents), product.currency), language)}
        </Text>
        <View style={styles.state}>
          <View style={[styles.dot, { backgroundColor: state }]} />
          <Text style={[styles.small, { color: theme.textSecondary }]}>{isActive ? copy.active : copy.inactive}</Text>
        </View>
      </ActionPressable>
      <View style={[styles.actions, { borderColor: theme.border }]}>
        <ActionPressable
          role="switch"
          checked={isActive}
          agreesTo={place}
          label={`${isActive ? copy.deactivateProduct : copy.activateProduct}: ${name}`}
          onPress={onSwitch}
          style={styles.action}
        >
          {({ busy }) =>
            busy ? (
              <ActivityIndicator size="small" color={theme.tint} />
            ) : (
              <Ionicons name="power" size={20} color={state} />
            )
          }
        </ActionPressable>
        <ActionPressable label={`${copy.deleteProduct}: ${name}`} onPress={onDelete} style={styles.action}>
          <Ionicons name="trash-outline" size={19} color={colors.error} />
        </ActionPressable>
      </View>
    </View>
  );
}

/**
 * Shared by the line height and the minimum height of the name. Two lines of 20 reserve 40, so a
 * short name takes as much room as a long one and the prices of neighbouring cards stay level.
 */
const NAME_LINE = 20;

/**
 * `flex: 1` on the body lets it take up the spare height when a card is stretched to match a
 * taller neighbour, which keeps the action row at the bottom edge.
 */
const styles = StyleSheet.create({
  card: { flex: 1, padding: 6, borderWidth: 1, borderRadius: 22 },
  body: { flex: 1, gap: 3 },
  picture: { width: '100%', aspectRatio: 1.3, borderRadius: 17 },
  soldOut: { opacity: 0.5 },
  name: { ...font.semibold, minHeight: 2 * NAME_LINE, fontSize: 13, lineHeight: NAME_LINE },
  small: { ...font.regular, fontSize: 11, lineHeight: 18 },
  price: { ...font.bold, fontSize: 13, lineHeight: 21 },
  state: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  actions: { flexDirection: 'row', justifyContent: 'space-around', marginTop: 4, borderTopWidth: 1 },
  action: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
});
