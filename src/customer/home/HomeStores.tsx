/*
 * Shows two sections of stores on the home, featured and available, each with a link to its full
 * collection. Both hand their read to StoreRow, which covers loading, failure, an empty result and
 * the cards themselves. Tiles then arranges either real cards or placeholders, so both follow the
 * same layout. The sections differ in their hook, their texts and their order: only the available
 * stores are sorted here.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { sortCustomerStoresForBrowse } from '@/catalogue/browse/storeBrowse';
import type { CustomerStore } from '@/catalogue/marketplace';
import { openScreen } from '@/ui/openScreen';
import { type Read, ReadView } from '@/ui/reads/ReadView';
import { spacing } from '@/ui/theme/commerceTokens';
import { SkeletonCard } from '@/ui/widgets/Skeleton';
import { HomeFailure, HomeNotice } from './HomeNotice';
import { HomeSection } from './HomeSection';
import { HomeSectionAction } from './HomeSectionAction';
import { useHomeLook } from './homeLook';
import { useAvailableStores, useFeaturedStores } from './homeReads';
import { MiniStoreCard } from './MiniStoreCard';

/**
 * Passes no order, so the stores appear as the read returns them.
 */
export function FeaturedStores() {
  const { copy } = useHomeLook();
  const stores = useFeaturedStores();
  return (
    <HomeSection
      title={copy.storesTitle}
      action={<HomeSectionAction label={copy.storesAction} onPress={() => openStores('featured')} />}
    >
      <StoreRow read={stores} emptyTitle={copy.featuredStoresEmptyTitle} emptyBody={copy.featuredStoresEmptyBody} />
    </HomeSection>
  );
}

/**
 * Sorts for browsing before the row is cut to size, so the sort also decides which stores are seen
 * on the home at all.
 */
export function AvailableStores() {
  const { copy } = useHomeLook();
  const stores = useAvailableStores();
  return (
    <HomeSection
      title={copy.availableStoresTitle}
      subtitle={copy.availableStoresSubtitle}
      action={<HomeSectionAction label={copy.allStoresAction} onPress={() => openStores('available')} />}
    >
      <StoreRow
        read={stores}
        order={sortCustomerStoresForBrowse}
        emptyTitle={copy.unavailableStoresTitle}
        emptyBody={copy.unavailableStoresBody}
      />
    </HomeSection>
  );
}

/**
 * The collection fills the [collection] segment of the route. The union type keeps other names
 * out.
 */
function openStores(collection: 'featured' | 'available'): void {
  openScreen({ pathname: '/(customer)/stores/[collection]', params: { collection } });
}

type StoreRowProps = {
  /**
   * The whole read is passed, not just its data, because ReadView has to tell loading, failure and
   * an empty list apart.
   */
  read: Read<CustomerStore[]>;
  /** Sorts the stores. By default they keep the server's order. */
  order?: (stores: CustomerStore[]) => CustomerStore[];
  /**
   * The empty texts differ per section, while the failure title is the same for both and is taken
   * from the copy inside StoreRow.
   */
  emptyTitle: string;
  emptyBody: string;
};

/**
 * Ordering comes before slicing. With ten stores and a gridSize of 3, all ten are sorted and the
 * first three shown; slicing first would merely sort whichever three the server put in front. An
 * order function should return a new array, as sorting in place would change the data held by the
 * read.
 */
function StoreRow({ read, order = (stores) => stores, emptyTitle, emptyBody }: StoreRowProps) {
  const { copy, gridSize } = useHomeLook();
  return (
    <ReadView
      read={read}
      failure={{ title: copy.storesFailed, Notice: HomeFailure }}
      loading={
        <Tiles>
          {['one', 'two', 'three'].map((place) => (
            <TilePlaceholder key={place} />
          ))}
        </Tiles>
      }
      empty={<HomeNotice icon="storefront-outline" title={emptyTitle} body={emptyBody} />}
    >
      {(stores) => (
        <Tiles>
          {order(stores)
            .slice(0, gridSize)
            .map((store) => (
              <MiniStoreCard key={store.id} store={store} />
            ))}
        </Tiles>
      )}
    </ReadView>
  );
}

/** Arranges the stores side by side in equal widths, or one below the other on the smallest phones. */
function Tiles({ children }: { children: ReactElement[] }) {
  // Each child needs a key, since the row copies it to the wrapper that gives the tile its width.
  // The children are typed as an array because the row maps over them.
  const { isCompact, isTablet } = useHomeLook();
  if (isCompact) return <View style={styles.column}>{children}</View>;
  return (
    <View style={[styles.row, isTablet && styles.tabletRow]}>
      {children.map((tile) => (
        <View key={tile.key} style={[styles.share, isTablet && styles.tabletShare]}>
          {tile}
        </View>
      ))}
    </View>
  );
}

/** Placeholder with the height of a store card. */
function TilePlaceholder() {
  // Uses the same test as MiniStoreCard for a wide card. If one changes, the other must follow, or
  // the page will jump when the stores arrive.
  const { isCompact, isTablet } = useHomeLook();
  return (
    <View style={[styles.placeholder, (isCompact || isTablet) && styles.widePlaceholder]}>
      <SkeletonCard />
    </View>
  );
}

/**
 * The caps act only when a row is not full. On a phone two tiles are each half the row less part
 * of the gap, so 50% limits just a lone tile: in a row of 360 points it stays at 180. On a tablet
 * 33% holds back one or two tiles in the same way. The wide placeholder's 184 equals the minimum
 * height of a wide store card.
 */
const styles = StyleSheet.create({
  column: { gap: spacing.sm },
  row: { flexDirection: 'row', gap: spacing.sm },
  tabletRow: { gap: spacing.md },
  // A single store keeps the width of a card.
  share: { flex: 1, maxWidth: '50%' },
  tabletShare: { maxWidth: '33%' },
  placeholder: { height: 180, overflow: 'hidden' },
  widePlaceholder: { height: 184 },
});
