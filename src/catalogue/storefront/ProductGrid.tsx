/*
 * Lays out a page of product cards and supplies what stands in their place while products load,
 * when they could not be read, and when there are none. The grid decides which cards can be added
 * from and binds each card to its product. The three substitutes share `Plate`, so they look
 * alike. Which of them is shown is up to the caller.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Language } from '@/core/market';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import type { FailureNoticeProps } from '@/ui/reads/FailureNotice';
import { commerceBrand } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { ActionPressable } from '@/ui/widgets/ActionPressable';
import type { CustomerProduct } from '../marketplace';
import { CommerceProductCard } from './CommerceProductCard';
import { storefrontCopy } from './storefront.copy';

type ProductGridProps = {
  language: Language;
  /**
   * Must be at least 1, as the width of a cell is 100 divided by it: 2 gives 50%, 4 gives 25%.
   */
  columns: number;
  products: CustomerProduct[];
  /**
   * Applies to the whole store. A card's plus button also needs its own product to be available,
   * but the details open either way.
   */
  canAdd: boolean;
  busy: boolean;
  actionLabel: string;
  onOpen: (product: CustomerProduct) => void;
};

/** One page of products, twelve at most. */
export function ProductGrid({ language, columns, products, canAdd, busy, actionLabel, onOpen }: ProductGridProps) {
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

/** Placeholder as high as the screen, so that the page does not jump when the products arrive. */
export function LoadingProducts() {
  const { height } = useWindowDimensions();
  return (
    <View style={{ minHeight: height }}>
      <Plate>
        <ActivityIndicator color={commerceBrand.primary} />
      </Plate>
    </View>
  );
}

/**
 * Takes the props of a general failure notice but uses only the title and the retry. The whole
 * plate is the button, so the title has to tell the customer to tap.
 */
export function ProductsFailure({ title, onRetry }: FailureNoticeProps) {
  return (
    <ActionPressable label={title} onPress={onRetry}>
      <Plate text={title} />
    </ActionPressable>
  );
}

export function NoProducts() {
  const { language } = useI18n();
  return <Plate text={storefrontCopy[language].noProducts} />;
}

/**
 * Bordered box around a message, other content, or both. Without `text` the message is left out,
 * as for the loading indicator.
 */
function Plate({ text, children }: { text?: string; children?: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={[styles.plate, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}>
      {text && <Text style={[styles.message, { color: theme.textSecondary }]}>{text}</Text>}
      {children}
    </View>
  );
}

/**
 * The grid's padding of 10 and the cell's of 4 put the outer cards 14 from the edge, in line with
 * the plates' margin of 14.
 */
const styles = StyleSheet.create({
  // Half a gap around each card makes a whole one between two.
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 10 },
  cell: { padding: 4 },
  plate: { marginHorizontal: 14, padding: 28, borderWidth: 1, borderRadius: 22 },
  message: { ...font.medium, fontSize: 14, lineHeight: 23, textAlign: 'center' },
});
