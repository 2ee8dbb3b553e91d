/*
 * Fits store cards into `BrowseGrid`: the window width sets the number of columns, and that number
 * sets the card layout. The caller's head stays on top, followed by an address notice when
 * `useAddressObstacle` returns an obstacle. `LoadingStores` uses the same column rule, so the
 * placeholders stand where the cards will.
 */
import type { ComponentProps } from 'react';
import { useWindowDimensions } from 'react-native';
import { AddressNotice } from '@/checkout/address/AddressNotice';
import { useAddressObstacle } from '@/checkout/address/addressObstacle';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import type { CustomerStore } from '../marketplace';
import { BrowseGrid, LoadingCells } from './BrowseGrid';
import { CustomerStoreCard } from './StoreCard';
import { availabilityOf } from './storeCardTexts';

/**
 * Checked from wide to narrow: 1100 gives 4 columns, 1099 and 760 give 3, 759 and 341 give 2, and
 * 340 gives 1.
 */
function storeGridColumns(width: number): number {
  if (width >= 1100) return 4;
  if (width >= 760) return 3;
  return width <= 340 ? 1 : 2;
}

type StoreGridProps = Omit<
  ComponentProps<typeof BrowseGrid<CustomerStore>>,
  'items' | 'columns' | 'keyOf' | 'renderItem'
> & { stores: readonly CustomerStore[] };

/** A scrolling grid of store cards. A press on one opens its store. */
export function StoreGrid({ stores, head, ...page }: StoreGridProps) {
  const { language } = useI18n();
  // The length check is needed because `every` is true for an empty list. A single open store
  // makes the flag false.
  const obstacle = useAddressObstacle(stores.length > 0 && stores.every((store) => availabilityOf(store) !== 'open'));
  const columns = storeGridColumns(useWindowDimensions().width);
  return (
    <BrowseGrid
      {...page}
      head={
        <>
          {head}
          {obstacle && <AddressNotice obstacle={obstacle} />}
        </>
      }
      items={stores}
      columns={columns}
      keyOf={({ id }) => id}
      renderItem={(store) => (
        <CustomerStoreCard
          store={store}
          language={language}
          layout={columns > 1 ? 'tile' : 'featured'}
          onPress={() => openScreen({ pathname: '/(customer)/store/[storeId]', params: { storeId: store.id } })}
        />
      )}
    />
  );
}

export function LoadingStores() {
  const columns = storeGridColumns(useWindowDimensions().width);
  // The minimum heights of a tile and of a featured card in `StoreCard`.
  return <LoadingCells columns={columns} height={columns > 1 ? 238 : 332} />;
}
