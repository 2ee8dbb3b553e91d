import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { localeText } from '@/ui/locale/locale';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import type { CustomerProduct } from '../marketplace';

const specialOffer: Record<Language, string> = { ar: 'عرض خاص', en: 'Special offer' };

type CustomerProductPriceProps = {
  product: Pick<CustomerProduct, 'price' | 'priceBefore' | 'discountLabel'>;
  language: Language;
  /** Of the price and of what is said about its discount. */
  color: string;
  /** Of the price before the discount. */
  muted: string;
  /** For a product that stands alone, not for one among many. */
  large?: boolean;
};

export function CustomerProductPrice({ product, language, color, muted, large = false }: CustomerProductPriceProps) {
  const { price, priceBefore, discountLabel } = product;
  const text = localeText(language);

  return (
    <View style={styles.column}>
      {priceBefore && (
        <Text fits style={[text, styles.before, large && styles.largeBefore, { color: muted }]}>
          {formatMoney(priceBefore, language)}
        </Text>
      )}
      <Text fits style={[text, styles.price, large && styles.largePrice, { color }]}>
        {formatMoney(price, language)}
      </Text>
      {priceBefore && <Text style={[text, styles.discount, { color }]}>{discountLabel || specialOffer[language]}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexShrink: 1, gap: 2 },
  before: { ...font.regular, fontSize: 10, lineHeight: 15, textDecorationLine: 'line-through' },
  largeBefore: { fontSize: 13, lineHeight: 20 },
  price: { ...font.bold, fontSize: 12, lineHeight: 18 },
  largePrice: { fontSize: 23, lineHeight: 35 },
  discount: { ...font.regular, fontSize: 10, lineHeight: 15 },
});
