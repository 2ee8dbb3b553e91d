import { StyleSheet, View } from 'react-native';
import { sortCustomerStoresForBrowse } from '@/catalogue/browse/storeBrowse';
import type { CustomerStore } from '@/catalogue/marketplace';
import { useCustomerStores } from '@/catalogue/stores.queries';
import { hasFailed } from '@/core/queryCache';
import { openScreen } from '@/ui/openScreen';
import { spacing } from '@/ui/theme/commerceTokens';
import { SkeletonCard } from '@/ui/widgets/Skeleton';
import { HomeFailure, HomeNotice } from './HomeNotice';
import { HomeSection } from './HomeSection';
import { HomeSectionAction } from './HomeSectionAction';
import { useHomeLook } from './homeLook';
import { MiniStoreCard } from './MiniStoreCard';

export function FeaturedStores() {
  const { copy } = useHomeLook();
  const stores = useCustomerStores({ featured: true, availableOnly: true });
  return (
    <HomeSection
      title={copy.storesTitle}
      action={<HomeSectionAction label={copy.storesAction} onPress={() => openStores('featured')} />}
    >
      <StoreRow
        stores={stores.data}
        failed={hasFailed(stores)}
        retry={stores.refetch}
        emptyTitle={copy.featuredStoresEmptyTitle}
        emptyBody={copy.featuredStoresEmptyBody}
      />
    </HomeSection>
  );
}

export function AvailableStores() {
  const { copy } = useHomeLook();
  const stores = useCustomerStores({ availableOnly: true });
  return (
    <HomeSection
      title={copy.availableStoresTitle}
      subtitle={copy.availableStoresSubtitle}
      action={<HomeSectionAction label={copy.allStoresAction} onPress={() => openStores('available')} />}
    >
      <StoreRow
        stores={stores.data && sortCustomerStoresForBrowse(stores.data)}
        failed={hasFailed(stores)}
        retry={stores.refetch}
        emptyTitle={copy.unavailableStoresTitle}
        emptyBody={copy.unavailableStoresBody}
      />
    </HomeSection>
  );
}

function openStores(collection: 'featured' | 'available'): void {
  openScreen({ pathname: '/(customer)/stores/[collection]', params: { collection } });
}

type StoreRowProps = {
  /** Absent until they are known. */
  stores: CustomerStore[] | undefined;
  failed: boolean;
  retry: () => unknown;
  emptyTitle: string;
  emptyBody: string;
};

function StoreRow({ stores, failed, retry, emptyTitle, emptyBody }: StoreRowProps) {
  const { copy, isCompact, isTablet, gridSize } = useHomeLook();
  if (failed) return <HomeFailure title={copy.storesFailed} onRetry={retry} />;
  if (stores?.length === 0) return <HomeNotice icon="storefront-outline" title={emptyTitle} body={emptyBody} />;

  const tiles =
    stores?.slice(0, gridSize).map((store) => <MiniStoreCard key={store.id} store={store} />) ??
    ['one', 'two', 'three'].map((place) => <TilePlaceholder key={place} />);
  if (isCompact) return <View style={styles.column}>{tiles}</View>;
  return (
    <View style={[styles.row, isTablet && styles.tabletRow]}>
      {tiles.map((tile) => (
        <View key={tile.key} style={[styles.share, isTablet && styles.tabletShare]}>
          {tile}
        </View>
      ))}
    </View>
  );
}

/** As high as the store that takes its place. */
function TilePlaceholder() {
  return (
    <View style={styles.placeholder}>
      <SkeletonCard />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.sm },
  row: { flexDirection: 'row', gap: spacing.sm },
  tabletRow: { gap: spacing.md },
  // A single store keeps the shape of a card.
  share: { flex: 1, maxWidth: '50%' },
  tabletShare: { maxWidth: '33%' },
  placeholder: { height: 170, overflow: 'hidden' },
});
