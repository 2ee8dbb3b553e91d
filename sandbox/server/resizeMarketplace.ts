import type { Store } from '../catalogue/stores.ts';
import type { Market } from './market.ts';

/**
 * Sets the number of stores in the marketplace, to see screens with none, one or hundreds. Additional stores are
 * copies.
 */
export function resizeMarketplace(market: Market, count: number): void {
  const { stores } = market;
  market.stores = Array.from({ length: count }, (_, index) => {
    const round = Math.floor(index / stores.length);
    const store = stores[index % stores.length];
    return store && round > 0 ? branchOf(store, round + 1) : store;
  }).filter((store) => store !== undefined);
}

function branchOf(store: Store, number: number): Store {
  return {
    ...store,
    id: `${store.id}-${number}`,
    name: { ar: `${store.name.ar} ${number}`, en: `${store.name.en} ${number}` },
    featuredRank: null,
    products: store.products.map((product) => ({ ...product, id: `${product.id}-${number}` })),
  };
}
