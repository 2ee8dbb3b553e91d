/*
 * Shows the facts about a product: its photos, a row with category and price, the description and
 * the rating. It takes everything from its props and the theme and reports nothing back. Missing
 * photos or a missing rating are left out, while a missing description is replaced by a standard
 * text.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { baseColors } from '@/ui/theme/palettes';
import { useTheme } from '@/ui/theme/useTheme';
import { customerProductCategoryName } from '../categories/categoryNames';
import type { CustomerProduct } from '../marketplace';
import { CustomerProductPrice } from '../storefront/CustomerProductPrice';
import { productPhotos } from './configuration';
import { configuratorCopy } from './configurator.copy';
import type { ConfiguratorColors } from './configuratorLook';
import { ProductPhotos } from './ProductPhotos';

type ProductFactsProps = {
  product: CustomerProduct;
  language: Language;
  colors: ConfiguratorColors;
};

/** Photos, category, price, description and rating of a product. */
export function ProductFacts({ product, language, colors }: ProductFactsProps) {
  // Needed for the price alone, which has one brand colour for light and one for dark.
  const { isDark } = useTheme();
  const text = configuratorCopy[language];
  const photos = productPhotos(product);
  // A description of blanks is trimmed to nothing and gives way to `noDescription`. The rating is
  // tested with Number.isFinite because 0 is a valid value and appears as "0.0"; undefined and NaN
  // show no star.
  const { name, description, rating } = product;

  // The fragment makes each part a direct child of the parent, whose gap then spaces them. `1C`
  // after the primary colour is an alpha of 28 in 255, about 11%, which works only if that colour
  // is a six-digit hex value.
  return (
    <>
      {photos.length > 0 && <ProductPhotos photos={photos} name={name} colors={colors} />}
      <View style={styles.row}>
        <View style={[styles.category, { backgroundColor: `${colors.primary}1C` }]}>
          <Text numberOfLines={1} style={[styles.categoryText, { color: colors.text }]}>
            {customerProductCategoryName(product, language)}
          </Text>
        </View>
        <CustomerProductPrice
          product={product}
          language={language}
          color={isDark ? commerceBrand.priceDark : commerceBrand.price}
          muted={colors.muted}
          large
        />
      </View>
      <Text style={[styles.text, { color: colors.muted }]}>{description?.trim() || text.noDescription}</Text>
      {Number.isFinite(rating) && (
        <View style={styles.fact}>
          <Ionicons name="star" size={17} color={baseColors.warning} />
          <Text style={[styles.rating, { color: colors.text }]}>{rating?.toFixed(1)}</Text>
        </View>
      )}
    </>
  );
}

/**
 * The category may shrink and is cut to one line, so a long name gives way to the price. Its
 * radius is far more than half its height, which rounds the ends fully.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  category: { flexShrink: 1, paddingHorizontal: 12, paddingVertical: 5, borderRadius: 999 },
  categoryText: { ...font.medium, fontSize: 12, lineHeight: 19 },
  text: { ...font.regular, fontSize: 14, lineHeight: 23 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  rating: { ...font.semibold, fontSize: 14, lineHeight: 22 },
});
