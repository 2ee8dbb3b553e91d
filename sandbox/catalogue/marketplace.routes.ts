/*
 * Answers the customer's browsing requests: store categories, the products of one store and
 * current deals. Each route starts from openStores, so a store left out there appears nowhere
 * here. Whether a store can serve the customer is decided by whyUnavailable, where null means that
 * it can. The record functions at the end turn stored objects into the shapes that the app reads,
 * choosing the viewer's language and making picture addresses. Nothing in these routes writes to
 * the world.
 */
import { Hono } from 'hono';
import type { Language } from '../../src/core/market.ts';
import { addressOf } from '../checkout/addresses.routes.ts';
import type { Address } from '../checkout/addresses.ts';
import { tripTo } from '../checkout/deliveryTrip.ts';
import { variantPrice } from '../checkout/lines.ts';
import { refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, urlOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { categories, categoryOf } from './categories.ts';
import type { ChoiceGroup } from './extras.ts';
import { imageOf, type Offer, offersOf, priceOf, productsOf } from './offers.ts';
import { coverOf } from './storefront.ts';
import { openStores, whyUnavailable } from './stores.routes.ts';
import type { Product, Store } from './stores.ts';

/** Categories, products and offers, as customers browse them. */
export const marketplace = new Hono<SandboxEnv>()
  .get('/api/customer/categories', (c) => {
    const { world } = c.var;
    const viewer = viewerOf(c);
    const address = addressOf(world, customerOf(c).id);
    const { available, includeEmpty } = c.req.query();
    // Without the available flag the stores count wherever the customer is, and whyUnavailable is
    // not asked at all.
    const stores = openStores(world).filter(
      (store) => !available || whyUnavailable(store, world, address, viewer) === null,
    );
    const records = storeCategories(stores, viewer.language);
    return c.json(includeEmpty ? records : records.filter(({ count }) => count > 0));
  })
  .get('/api/customer/categories/full', (c) => {
    customerOf(c);
    const { language } = viewerOf(c);
    const stores = openStores(c.var.world);
    const productCategories = stores.flatMap((store) =>
      store.categories
        .filter(({ status }) => status === 'ACTIVE')
        .map(({ id, name }) => {
          // This counts inactive products too, as productRecord also lists those, marked by
          // isAvailable. The category's name is sent as stored, without a choice of language.
          const count = store.products.filter(({ categoryId }) => categoryId === id).length;
          return {
            id,
            key: id,
            label: name,
            kind: 'PRODUCT',
            scope: 'MERCHANT',
            merchantId: store.id,
            productCount: count,
          };
        }),
    );
    return c.json([...storeCategories(stores, language), ...productCategories]);
  })

  .get('/api/customer/merchants/:id/products', (c) => {
    customerOf(c);
    const { world } = c.var;
    const viewer = viewerOf(c);
    const store = findStore(world, c.req.param('id'));
    const { page, pageSize, categoryId, promotionId } = c.req.query();
    // Without a page the answer is a bare array of all products, and the category and promotion
    // filters are not applied. With one, it is an object with items and totals.
    if (!page) return c.json(store.products.map((product) => productRecord(product, store, world, viewer)));

    // Once a page is asked for, pageSize is required: a missing one becomes NaN and is refused
    // with 422.
    const size = wholeNumber(pageSize, 'pageSize');
    // An id that matches no offer of this store leaves the products unfiltered, and promotionTitle
    // then drops out of the JSON.
    const promotion = promotionId ? offersOf(world, store).find(({ id }) => id === promotionId) : undefined;
    const found = store.products
      .filter((product) => !categoryId || product.categoryId === categoryId)
      .filter((product) => !promotion || productsOf(promotion, store).includes(product));
    const totalPages = Math.max(1, Math.ceil(found.length / size));
    // A page past the end shows the last one. With 45 products and a size of 20 there are 3 pages,
    // so page 9 becomes 3 and slice(40, 60) gives the last 5. An empty result still has one page,
    // which keeps the start of the slice from going negative.
    const shown = Math.min(wholeNumber(page, 'page'), totalPages);
    return c.json({
      items: found
        .slice((shown - 1) * size, shown * size)
        .map((product) => productRecord(product, store, world, viewer)),
      categories: store.categories.filter(({ status }) => status === 'ACTIVE').map(({ id, name }) => ({ id, name })),
      promotionTitle: promotion?.title[viewer.language],
      page: shown,
      pageSize: size,
      totalItems: found.length,
      totalPages,
    });
  })

  .get('/api/customer/deals', (c) => {
    const { world } = c.var;
    const viewer = viewerOf(c);
    const address = addressOf(world, customerOf(c).id);
    // A store needs at least one offer to be listed. With explore, stores that cannot serve the
    // customer stay in and carry their reason; otherwise they are dropped. A featured offer is
    // sent twice, in featuredDeals and under its store.
    const groups = openStores(world)
      .map((store) => ({
        store,
        offers: promisedOffers(world, store, address),
        reason: whyUnavailable(store, world, address, viewer),
      }))
      .filter(({ offers, reason }) => offers.length > 0 && (c.req.query('explore') || reason === null));
    return c.json({
      generatedAt: world.clock.text(),
      featuredDeals: groups.flatMap(({ store, offers, reason }) =>
        offers
          .filter(({ isFeatured }) => isFeatured)
          .map((offer) => offerRecord(offer, store, reason === null, viewer)),
      ),
      deals: groups.map(({ store, offers, reason }) => ({
        merchantId: store.id,
        merchantName: store.name[viewer.language],
        merchantImageUrl: coverOf(store, viewer),
        activePromotionsCount: offers.length,
        isInRange: reason === null,
        outOfRangeReason: reason,
        promotions: offers.map((offer) => offerRecord(offer, store, reason === null, viewer)),
      })),
    });
  });

/** The offers of which a customer at this address can make use: the operator may have forbidden free delivery there. */
export function promisedOffers(world: World, store: Store, address: Address | undefined): Offer[] {
  // If there is no trip to judge by, free delivery offers are kept. They are dropped when the trip
  // says that isFreeByOffers is false.
  const isFreeByOffers = tripTo(world, [store], address)?.isFreeByOffers ?? true;
  return offersOf(world, store).filter(({ benefit }) => isFreeByOffers || benefit.type !== 'FREE_DELIVERY');
}

/**
 * Looks among the open stores, so one that openStores leaves out gives the same 404 as an unknown
 * id.
 */
export function findStore(world: World, id: string): Store {
  return openStores(world).find((store) => store.id === id) ?? refuse(404, 'There is no such store.');
}

function storeCategories(stores: Store[], language: Language) {
  return categories.map(({ key, name }, sortOrder) => {
    // The one count goes out under three names. A store whose category key is not in the list is
    // counted nowhere.
    const count = stores.filter((store) => categoryOf(store).key === key).length;
    return {
      id: `category-${key}`,
      key,
      label: name[language],
      kind: 'STORE',
      scope: 'GLOBAL',
      count,
      storeCount: count,
      merchantCount: count,
      sortOrder,
    };
  });
}

function productRecord(product: Product, store: Store, world: World, viewer: Viewer) {
  const { language } = viewer;
  // With a fullMinor of 3_800_000, a priceMinor of 3_040_000 and a percentOff of 20, price is
  // 30_400 in pounds, priceCents 3_040_000 and discountLabel 20%. Variant prices below start from
  // the reduced price, so the discount carries over to each size.
  const { fullMinor, priceMinor, percentOff } = priceOf(product, store, world);
  const category = store.categories.find(({ id }) => id === product.categoryId);
  const images = product.images.map((image) => urlOf(image, viewer));
  // The defaults let a product without extras give empty lists, and variantRequired is then false.
  const { variants = [], options = [], addOns = [] } = product.extras;
  return {
    id: product.id,
    name: product.name[language],
    description: product.description[language],
    price: priceMinor / 100,
    priceCents: priceMinor,
    originalPriceCents: fullMinor,
    hasDiscount: percentOff > 0,
    discountLabel: percentOff > 0 ? `${percentOff}%` : undefined,
    currency: 'SYP',
    imageUrl: images[0],
    imageUrls: images,
    isAvailable: product.isActive,
    categoryId: product.categoryId,
    categoryName: category?.name,
    variantRequired: variants.length > 0,
    variants: variants.map(({ id, name, factor }) => ({
      id,
      name: name[language],
      unitPriceMinor: variantPrice(priceMinor, factor),
    })),
    optionGroups: options.map((group) => groupRecord(group, language)),
    addOnGroups: addOns.map((group) => groupRecord(group, language)),
  };
}

/**
 * The prices of choices are passed on as they stand, so a discount on the product does not lower
 * them.
 */
function groupRecord({ id, name, min, max, choices }: ChoiceGroup, language: Language) {
  return {
    id,
    name: name[language],
    minSelections: min,
    maxSelections: max,
    choices: choices.map((choice) => ({
      id: choice.id,
      name: choice.name[language],
      priceDeltaMinor: choice.priceMinor,
    })),
  };
}

function offerRecord(offer: Offer, store: Store, isInRange: boolean, viewer: Viewer) {
  // The fields of the benefit are spread into the record, and its amount is then repeated under a
  // second name: a percentOff of 20 is also sent as value 20. A store-wide offer has an empty
  // productIds, so appliesTo must be read first.
  const { benefit } = offer;
  return {
    id: offer.id,
    title: offer.title[viewer.language],
    body: offer.body[viewer.language],
    merchantId: store.id,
    merchantName: store.name[viewer.language],
    imageUrl: urlOf(imageOf(offer, store), viewer),
    startsAt: offer.startsAt,
    endsAt: offer.endsAt,
    isActive: offer.isActive,
    isInRange,
    currency: 'SYP',
    ...benefit,
    minSubtotalMinor: offer.minSubtotalMinor,
    // The app's home reads the first name of each amount, its search the second.
    ...('amountOffMinor' in benefit && { amountOffCents: benefit.amountOffMinor }),
    ...('percentOff' in benefit && { value: benefit.percentOff }),
    appliesTo: offer.appliesTo === 'STORE_WIDE' ? 'STORE' : 'PRODUCTS',
    productIds: offer.appliesTo === 'STORE_WIDE' ? [] : productsOf(offer, store).map(({ id }) => id),
    categoryCodes: [categoryOf(store).key],
  };
}

function wholeNumber(text: string | undefined, name: string): number {
  const number = Number(text);
  // Number turns an empty text into 0 and other words into NaN, and both are refused, as are 2.5
  // and -1. The upper bound of safe integers keeps the page arithmetic exact.
  return Number.isSafeInteger(number) && number > 0 ? number : refuse(422, `${name} must be a whole number from 1.`);
}
