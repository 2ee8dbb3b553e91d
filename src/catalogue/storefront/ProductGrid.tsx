import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Language } from '@/core/market';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { CustomerProduct } from '../marketplace';
import { CommerceProductCard } from './CommerceProductCard';
import { storefrontCopy } from './storefront.copy';

type ProductGridProps = {
  language: Language;
  columns: number;
  products: CustomerProduct[];
  /** The page has not been read yet. */
  loading: boolean;
  failed: boolean;
  onRetry: () => unknown;
  canAdd: boolean;
  busy: boolean;
  actionLabel: string;
  onOpen: (product: CustomerProduct) => void;
};

/** One page of products: a dozen at most, however long the menu is. */
export function ProductGrid(props: ProductGridProps) {
  const { language, columns, products, loading, failed, onRetry, canAdd, busy, actionLabel, onOpen } = props;
  const { height } = useWindowDimensions();
  const { theme } = useTheme();
  const text = storefrontCopy[language];
  const plate = [styles.plate, { backgroundColor: theme.card, borderColor: theme.cardBorder }];
  const message = [styles.message, { color: theme.textSecondary }];

  if (products.length > 0) {
    return (
      <View style={styles.grid}>
        {products.map((product) => (
          <View key={product.id} style={[styles.cell, { width: `${100 / columns}%` }]}>
            <CommerceProductCard
              product={product}
              language={language}
              disabled={!canAdd || !product.isAvailable}
              busy={busy}
              actionLabel={actionLabel}
              onOpen={() => onOpen(product)}
            />
          </View>
        ))}
      </View>
    );
  }
  if (loading) {
    // Takes the room of the products that are on their way, or the list would jump up and down again.
    return (
      <View style={{ minHeight: height }}>
        <View style={plate}>
          <ActivityIndicator color={commerceBrand.primary} />
        </View>
      </View>
    );
  }
  if (failed) {
    return (
      <ActionPressable label={text.productsFailed} onPress={onRetry} style={plate}>
        <Text style={message}>{text.productsFailed}</Text>
      </ActionPressable>
    );
  }
  return (
    <View style={plate}>
      <Text style={message}>{text.noProducts}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  // Half a gap around every card makes a whole one between two.
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 10 },
  cell: { padding: 4 },
  plate: { marginHorizontal: 14, padding: 28, borderWidth: 1, borderRadius: 22 },
  message: { ...font.medium, fontSize: 14, lineHeight: 23, textAlign: 'center' },
});
