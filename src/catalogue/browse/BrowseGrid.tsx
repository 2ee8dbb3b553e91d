import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useI18n } from '@/ui/language/I18nProvider';
import { SteadyScroll } from '@/ui/page/SteadyScroll';
import { useScreenEnd } from '@/ui/screenEnd';
import { borderRadius, spacing } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { Skeleton } from '@/ui/widgets/Skeleton';

type BrowseGridProps<Item> = {
  items: readonly Item[];
  columns: number;
  keyOf: (item: Item) => string;
  renderItem: (item: Item) => ReactElement;
  /** Stays above the list while it scrolls. */
  bar?: ReactElement;
  /** Scrolls with the items. */
  header: ReactElement;
  /** Stands below the header when there is no item. */
  placeholder: ReactElement;
  refreshing?: boolean;
  onRefresh?: () => void;
};

/** A whole screen of equal cells. Those of the last row share its width, however many they are. */
export function BrowseGrid<Item>(props: BrowseGridProps<Item>) {
  const { items, columns, keyOf, renderItem, bar, header, placeholder, refreshing, onRefresh } = props;
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const end = useScreenEnd();
  // Rows that scroll out of view are used again for others: a cell that keeps its place is changed, not made anew.
  const places = Array.from({ length: columns }, (_, place) => place);

  return (
    <View style={[styles.screen, { backgroundColor: theme.background, paddingTop: top }]}>
      {bar}
      <FlashList
        renderScrollComponent={SteadyScroll}
        key={columns}
        data={rowsOf(items, columns)}
        keyExtractor={(row) => row.map(keyOf).join(' ')}
        renderItem={({ item: row }) => (
          <View style={styles.row}>
            {places.map((place) => {
              const item = row[place];
              return item && <Cell key={place} item={item} renderItem={renderItem} />;
            })}
          </View>
        )}
        ItemSeparatorComponent={Gap}
        ListHeaderComponent={header}
        ListHeaderComponentStyle={styles.header}
        ListEmptyComponent={placeholder}
        // What is filtered out above must not move the header under the finger.
        maintainVisibleContentPosition={{ disabled: true }}
        contentContainerStyle={{ paddingHorizontal: spacing.lg, paddingBottom: end }}
        refreshing={refreshing}
        onRefresh={onRefresh}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        showsVerticalScrollIndicator={false}
      />
    </View>
  );
}

/** Draws its item again only when that has changed: after a poll, every row is a new one, but few items are. */
function Cell<Item>({ item, renderItem }: { item: Item; renderItem: (item: Item) => ReactElement }) {
  return <View style={styles.cell}>{renderItem(item)}</View>;
}

function rowsOf<Item>(items: readonly Item[], columns: number): Item[][] {
  const count = Math.ceil(items.length / columns);
  return Array.from({ length: count }, (_, row) => items.slice(row * columns, (row + 1) * columns));
}

function Gap() {
  return <View style={styles.gap} />;
}

/** Cells that are on their way. */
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
  screen: { flex: 1 },
  header: { paddingTop: spacing.md, paddingBottom: spacing.lg },
  row: { flexDirection: 'row', gap: spacing.lg },
  cell: { flex: 1, minWidth: 0 },
  gap: { height: spacing.lg },
  loading: { gap: spacing.lg },
  loadingCard: { borderWidth: 1, borderRadius: borderRadius.lg, overflow: 'hidden' },
});
