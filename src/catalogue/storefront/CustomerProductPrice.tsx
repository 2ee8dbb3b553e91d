import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { formatMoney } from '@/ui/money/formatMoney';
import { font } from '@/ui/theme/fonts';
import type { CustomerProduct } from '../marketplace';

const specialOffer: Record<Language, string> = { ar: 'عرض خاص', en: 'Special offer' };

/**
 * Spoken text of a reduced price. Screen readers do not announce strikethrough, so both prices would seem to be valid.
 */
const spokenReduction: Record<Language, (now: string, before: string) => string> = {
  ar: (now, before) => `${now} بدلًا من ${before}`,
  en: (now, before) => `${now} instead of ${before}`,
};

type CustomerProductPriceProps = {
  product: Pick<CustomerProduct, 'price' | 'priceBefore' | 'discountLabel'>;
  language: Language;
  /** Colour of the price and of the discount label. */
  color: string;
  /** Colour of the price before the discount. */
  muted: string;
  /** Larger type, for a product shown on its own. */
  large?: boolean;
};

export function CustomerProductPrice({ product, language, color, muted, large = false }: CustomerProductPriceProps) {
  const { price, priceBefore, discountLabel } = product;
  const now = formatMoney(price, language);
  const shown = (
    <Text fits style={[styles.price, large && styles.largePrice, { color }]}>
      {now}
    </Text>
  );
  if (!priceBefore) return <View style={styles.column}>{shown}</View>;

  const before = formatMoney(priceBefore, language);
  const offer = discountLabel || specialOffer[language];
  return (
    <View
      accessible
      role="group"
      aria-label={`${spokenReduction[language](now, before)}, ${offer}`}
      style={styles.column}
    >
      <Text fits style={[styles.before, large && styles.largeBefore, { color: muted }]}>
        {before}
      </Text>
      {shown}
      <Text style={[styles.discount, { color }]}>{offer}</Text>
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
