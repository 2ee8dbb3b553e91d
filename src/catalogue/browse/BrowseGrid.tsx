import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { ListPage, type ListPageProps } from '@/ui/page/ListPage';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { Skeleton } from '@/ui/widgets/Skeleton';

type BrowseGridProps<Item> = Omit<ListPageProps<Item[]>, 'ref' | 'rows' | 'keyOf' | 'renderRow'> & {
  items: readonly Item[];
  columns: number;
  keyOf: (item: Item) => string;
  renderItem: (item: Item) => ReactElement;
};

/** A scrolling grid of equal cells, also in a last row that is not full. */
export function BrowseGrid<Item>({ items, columns, keyOf, renderItem, ...page }: BrowseGridProps<Item>) {
  // The list reuses rows that scroll out of view. Cells are keyed by their place, so that a reused row updates its
  // cells instead of replacing them.
  const places = Array.from({ length: columns }, (_, place) => place);
  return (
    <ListPage
      {...page}
      key={columns}
      width="wide"
      rows={rowsOf(items, columns)}
      keyOf={(row) => row.map(keyOf).join(' ')}
      renderRow={(row) => (
        <View style={styles.row}>
          {places.map((place) => {
            const item = row[place];
            return item ? (
              <Cell key={place} item={item} renderItem={renderItem} />
            ) : (
              <View key={place} style={styles.cell} />
            );
          })}
        </View>
      )}
      gap={spacing.lg}
    />
  );
}

/**
 * A component of its own, so that an unchanged item is not rendered again: after a poll every row is a new array, but
 * few items have changed.
 */
function Cell<Item>({ item, renderItem }: { item: Item; renderItem: (item: Item) => ReactElement }) {
  return <View style={styles.cell}>{renderItem(item)}</View>;
}

function rowsOf<Item>(items: readonly Item[], columns: number): Item[][] {
  const count = Math.ceil(items.length / columns);
  return Array.from({ length: count }, (_, row) => items.slice(row * columns, (row + 1) * columns));
}

/** Placeholder cells while the items are loading. */
export function LoadingCells({ columns, height }: { columns: number; height: number }) {
  const { t } = useI18n();
  const { theme } = useTheme();
  const card = { height, backgroundColor: theme.card, borderColor: theme.cardBorder };
  return (
    <View role="status" aria-label={t('common.loading')} style={styles.loading}>
      {['first', 'second', 'third'].map((row) => (
        <View key={row} style={styles.row}>
          {Array.from({ length: columns }, (_, column) => `${row} ${column}`).map((cell) => (
            <View key={cell} style={[styles.cell, styles.loadingCard, card]}>
              <Skeleton height={height} radius={0} />
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.lg },
  cell: { flex: 1, minWidth: 0 },
  loading: { gap: spacing.lg },
  loadingCard: { borderWidth: 1, borderRadius: borderRadius.lg, overflow: 'hidden' },
});
