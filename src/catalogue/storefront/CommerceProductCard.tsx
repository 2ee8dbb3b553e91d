/*
 * Shows one product of a store as a card with two places to press: the body with picture, category
 * and name, and the plus button beside the price. Both call the same `onOpen`, so the plus button
 * adds nothing by itself and differs only in its label and in when it is blocked. `disabled`
 * blocks the plus button alone, while `busy` blocks both.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { leftToRight } from '@/ui/locale/locale';
import { commerceBrand, commerceShadows } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import { Picture } from '@/ui/widgets/Picture';
import { customerProductCategoryName, UNCATEGORIZED } from '../categories/categoryNames';
import type { CustomerProduct } from '../marketplace';
import { CustomerProductPrice } from './CustomerProductPrice';

/**
 * `Record<Language, string>` makes the compiler ask for a text here when a language is added.
 */
const unavailable: Record<Language, string> = { ar: 'غير متاح', en: 'Unavailable' };

type CommerceProductCardProps = {
  product: CustomerProduct;
  language: Language;
  /** The product cannot be added now, but its details can still be opened. */
  disabled: boolean;
  /** A product is being added, so nothing can be opened. */
  busy: boolean;
  /**
   * Spoken before the product's name on the plus button, as in "Add to cart: Kebab".
   */
  actionLabel: string;
  onOpen: () => void;
};

export function CommerceProductCard(props: CommerceProductCardProps) {
  const { product, language, disabled, busy, actionLabel, onOpen } = props;
  const { theme, isDark } = useTheme();
  // A product without a category gets a general name in the customer's language. The card compares
  // with that same text and leaves the line out, so both must be taken for one `language`.
  const category = customerProductCategoryName(product, language);

  // In the dark theme the shadow entry is `false`, which style arrays skip. The note on
  // availability depends on the product alone, so a card that is `disabled` for another reason
  // does not call its product unavailable.
  return (
    <View
      style={[
        styles.card,
        !isDark && commerceShadows.card,
        { backgroundColor: theme.card, borderColor: theme.cardBorder },
      ]}
    >
      <ActionPressable label={product.name} onPress={onOpen} disabled={busy} style={styles.body}>
        <Picture
          uri={product.imageUrl}
          fallback={<Ionicons name="image-outline" size={26} color={theme.textTertiary} />}
          style={[styles.picture, { backgroundColor: theme.surfaceSecondary }]}
        />
        {category !== UNCATEGORIZED[language] && (
          <Text numberOfLines={1} style={[styles.small, { color: theme.textSecondary }]}>
            {category}
          </Text>
        )}
        <Text numberOfLines={2} style={[styles.name, { color: theme.text }]}>
          {product.name}
        </Text>
      </ActionPressable>
      <View style={[leftToRight, styles.bottom]}>
        <View style={styles.price}>
          <CustomerProductPrice
            product={product}
            language={language}
            color={isDark ? commerceBrand.priceDark : commerceBrand.price}
            muted={theme.textSecondary}
          />
        </View>
        <ActionPressable
          label={`${actionLabel}: ${product.name}`}
          onPress={onOpen}
          disabled={disabled || busy}
          hitSlop={4}
          style={styles.add}
          pressedStyle={styles.pressed}
          blockedStyle={styles.blocked}
        >
          <Ionicons name="add" size={23} color={commerceBrand.onPrimary} />
        </ActionPressable>
      </View>
      {!product.isAvailable && (
        <Text style={[styles.small, { color: theme.textSecondary }]}>{unavailable[language]}</Text>
      )}
    </View>
  );
}

/**
 * Height of one line of the name. The name keeps room for two, 2 * 20 = 40, so cards with short
 * and long names have their prices at the same height.
 */
const NAME_LINE = 20;

/**
 * The price and the button stay side by side while the bottom row has at least 66 + 3 + 36 = 105
 * of width; below that the button wraps. `marginTop: 'auto'` pushes the row down when the card is
 * stretched to the height of a taller neighbour.
 */
const styles = StyleSheet.create({
  card: { flex: 1, gap: 6, padding: 6, borderWidth: 1, borderRadius: 22 },
  body: { gap: 3 },
  picture: { width: '100%', aspectRatio: 1.3, borderRadius: 17 },
  small: { ...font.regular, fontSize: 10, lineHeight: 15 },
  name: { ...font.semibold, minHeight: 2 * NAME_LINE, fontSize: 13, lineHeight: NAME_LINE },
  bottom: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    gap: 3,
    marginTop: 'auto',
  },
  // On a small phone, the button moves below the price, which could not be read in the room beside it.
  price: { flexGrow: 1, flexShrink: 1, flexBasis: 66 },
  add: {
    width: 36,
    minWidth: 36,
    height: 40,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    backgroundColor: commerceBrand.primary,
  },
  pressed: { opacity: 0.8 },
  blocked: { opacity: 0.45 },
});
