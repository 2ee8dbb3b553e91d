import { Hono } from 'hono';
import { isServed, zoneOf } from '../accounts/areas.ts';
import { defaultTerms } from '../accounts/network.routes.ts';
import { DELIVERY_RADIUS_KM, distanceKm, quarters } from '../accounts/places.ts';
import { addressOf } from '../checkout/addresses.routes.ts';
import { type Address, pointForStores } from '../checkout/addresses.ts';
import { agreedFeeOf } from '../checkout/deliveryPolicies.ts';
import { tripTo, whyNoTrip } from '../checkout/deliveryTrip.ts';
import type { SandboxEnv } from '../server/requests.ts';
import { customerOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { categoryOf } from './categories.ts';
import { summarise } from './reviews.ts';
import { coverOf, logoOf } from './storefront.ts';
import type { Store } from './stores.ts';

export const customerStores = new Hono<SandboxEnv>().get('/api/customer/stores', (c) => {
  const { world } = c.var;
  const viewer = viewerOf(c);
  const { available, featured, search = '', categoryId } = c.req.query();
  const address = addressOf(world, customerOf(c).id);
  const wanted = search.trim().toLowerCase();

  const stores = openStores(world)
    .filter((store) => !featured || store.featuredRank !== null)
    // The app sends the category's key or its id.
    .filter((store) => !categoryId || categoryId.replace(/^category-/, '') === categoryOf(store).key)
    .filter((store) => !wanted || `${store.name.ar} ${store.name.en}`.toLowerCase().includes(wanted))
    .map((store) => storeRecord(store, world, address, viewer))
    // Closed stores stay in the list, so that customers see that they exist. Stores that never deliver to the address
    // do not.
    .filter((store) => !available || store.outOfRangeReason === null);
  return c.json(stores);
});

/** Stores that customers can see. */
export function openStores(world: World): Store[] {
  return world.stores.filter((store) => isInService(store, world));
}

/** Whether a store is approved, and not suspended by its operator. */
export function isInService({ id, tenantId, isListed }: Store, { relationships }: World): boolean {
  const link = relationships.find((one) => one.storeId === id && one.tenantId === tenantId);
  return isListed && link?.status !== 'SUSPENDED';
}

/** Why a store does not deliver to an address. Null when it does. */
export function outOfRange(
  store: Store,
  { areas }: World,
  address: Address | undefined,
  { language }: Viewer,
): string | null {
  if (!address) return language === 'ar' ? 'أضف عنوان التوصيل أولًا.' : 'Add your delivery address first.';
  const point = pointForStores(address);
  const { areaId, streetId } = address.geography ?? {};
  const chosen = areas.filter(({ id }) => id === areaId || id === streetId);
  const { cityIds, zoneIds } = store.terms ?? defaultTerms;
  // A city without chosen zones counts whole. Areas that the operator's form does not offer are never left out.
  const leftOut = zoneIds.length === 0 ? [] : defaultTerms.zoneIds.filter((id) => !zoneIds.includes(id));
  const isCovered =
    cityIds.length + zoneIds.length > 0 &&
    chosen.every((area) => isServed(area, areas) && !leftOut.includes(zoneOf(area, areas)));
  if (isCovered && point && distanceKm(quarters[store.quarter], point) <= DELIVERY_RADIUS_KM) return null;
  return language === 'ar' ? 'المتجر لا يوصل إلى عنوانك.' : 'The store does not deliver to your address.';
}

/** Why nothing can be ordered from a store at this address, as the checkout would say it. Null when it can. */
export function whyUnavailable(
  store: Store,
  world: World,
  address: Address | undefined,
  viewer: Viewer,
): string | null {
  const isDelivered = () => tripTo(world, [store], address) !== null;
  return outOfRange(store, world, address, viewer) ?? (isDelivered() ? null : whyNoTrip(world, [store], viewer));
}

function storeRecord(store: Store, world: World, address: Address | undefined, viewer: Viewer) {
  const { language } = viewer;
  const category = categoryOf(store);
  const outOfRangeReason = whyUnavailable(store, world, address, viewer);
  const point = pointForStores(address);
  const { average, count } = summarise(world.reviews.filter(({ targetId }) => targetId === store.id));
  const trip = tripTo(world, [store], address);
  const agreed = agreedFeeOf(store, world);
  const percent = agreed?.type === 'PERCENT' ? agreed.percent : undefined;
  return {
    id: store.id,
    name: store.name[language],
    description: store.description[language],
    isOpen: store.isOpen,
    canOrder: store.isOpen && outOfRangeReason === null,
    outOfRangeReason,
    storeCategoryId: category.key,
    storeCategoryLabel: category.name[language],
    imageUrl: coverOf(store, viewer),
    coverImageUrl: coverOf(store, viewer),
    logoUrl: logoOf(store, viewer),
    ...(trip && {
      // A fee in percent of the goods has no amount before there are goods.
      deliveryFee: percent === undefined ? trip.totalMinor / 100 : undefined,
      deliveryRate:
        percent === undefined
          ? { type: 'FIXED', value: trip.totalMinor / 100, currency: 'SYP' }
          : { type: 'PERCENT', value: percent },
    }),
    distanceKm: point ? Math.round(distanceKm(quarters[store.quarter], point) * 10) / 10 : null,
    isFeatured: store.featuredRank !== null,
    featuredRank: store.featuredRank,
    rating: average,
    reviewCount: count,
    prepMinMinutes: store.prepMinutes[0],
    prepMaxMinutes: store.prepMinutes[1],
  };
}
