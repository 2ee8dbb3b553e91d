/*
 * Lets a store list, create, change and delete its own promotions, which live as offers in one
 * list shared by all stores of the world. The schemas turn the flat request body into terms and a
 * benefit with amounts in minor units; membersOf then maps these to the fields of an offer, and
 * promotionRecord maps an offer back to the flat form. Every write must name the store's current
 * promotionVersion, and a change or deletion also the offer's updatedAt. A successful write renews
 * the promotionVersion, so a client has to take it from the latest answer before writing again.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type {
  MerchantPromotionRecord,
  MerchantPromotionSnapshotRecord,
} from '../../src/merchant/promotions/promotion.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, urlOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { rewrite } from '../server/words.ts';
import { type Benefit, imageOf, type Offer } from './offers.ts';
import type { Store } from './stores.ts';

/**
 * Reads decimal text into whole minor units: "50.00" becomes 5000. Rounding is needed because 0.29
 * * 100 gives 28.999999999999996. With at most twelve digits before the point, the result stays
 * well within the exact integers of a number.
 */
const amount = z
  .string()
  .regex(/^(0|[1-9]\d{0,11})(\.\d{1,2})?$/)
  .transform((text) => Math.round(Number(text) * 100));
/**
 * Unlike an amount, a price may not be zero, so "0.00" passes as a minimum subtotal but not as a
 * sum taken off or a bundle's price.
 */
const price = amount.refine((minor) => minor > 0);
const percent = z.number().gt(0).max(100);
const pieces = z.int().min(1).max(1000);
const moment = z.iso.datetime({ offset: true }).nullable();

/**
 * The type selects the schema, and keys that do not belong to it are dropped. The two transforms
 * rename the parsed sums to their Minor names, since the values are minor units by then.
 */
const benefit: z.ZodType<Benefit> = z.discriminatedUnion('type', [
  z.object({ type: z.literal('PERCENT'), percentOff: percent }),
  z.object({ type: z.literal('COUPON'), percentOff: percent, couponCode: z.string().regex(/^[A-Z0-9][A-Z0-9_-]*$/) }),
  z
    .object({ type: z.literal('FIXED'), amountOff: price })
    .transform(({ type, amountOff }) => ({ type, amountOffMinor: amountOff })),
  z.object({ type: z.literal('FREE_DELIVERY') }),
  z.object({ type: z.literal('BUY_X_GET_Y'), buyQty: pieces, getQty: pieces }),
  z.object({ type: z.literal('SECOND_ITEM_PERCENT'), secondItemPercentOff: percent }),
  z
    .object({ type: z.literal('BUNDLE_N_FOR_PRICE'), bundleQty: pieces, bundlePrice: price })
    .transform(({ type, bundleQty, bundlePrice }) => ({ type, bundleQty, bundlePriceMinor: bundlePrice })),
]);

const storeVersion = { expectedPromotionVersion: z.string().nullable() };
const versions = z.object({ ...storeVersion, expectedUpdatedAt: z.string() });
/**
 * The first refinement ties the lists to the scope: productIds is filled exactly when the
 * promotion applies to products, categoryIds exactly when it applies to categories, and both are
 * empty for the whole store. The second compares parsed instants, not text, because offsets may
 * differ: 01:00+02:00 is earlier than 00:00Z on the same day although its text sorts later. Equal
 * moments are refused, and an open end on either side is allowed.
 */
const terms = z
  .object({
    name: z.string().trim().min(1).max(160),
    description: z.string().max(2000),
    imageUrl: z.string().optional(),
    appliesTo: z.enum(['STORE_WIDE', 'CATEGORY', 'PRODUCT']),
    productIds: z.array(z.string()).max(500),
    categoryIds: z.array(z.string()).max(500),
    minSubtotal: amount,
    startAt: moment,
    endAt: moment,
    stackingRule: z.enum(['ALLOW', 'DISALLOW']),
    isActive: z.boolean(),
  })
  .refine(
    ({ appliesTo, productIds, categoryIds }) =>
      productIds.length > 0 === (appliesTo === 'PRODUCT') && categoryIds.length > 0 === (appliesTo === 'CATEGORY'),
  )
  .refine(({ startAt, endAt }) => !startAt || !endAt || Date.parse(startAt) < Date.parse(endAt));
const written = z.object({ terms, benefit });
type Written = z.infer<typeof written>;

/** Splits the body, which holds terms and benefit side by side, for the schemas of both. */
const inParts = (body: unknown) => ({ terms: body, benefit: body });
/**
 * The version is read from the flat body and the rest from its two copies, so the parsed result
 * has expectedPromotionVersion beside terms and benefit.
 */
const newPromotion = z.object(storeVersion).and(z.preprocess(inParts, written));
/**
 * A STATUS change carries only isActive, while a REPLACE must bring complete terms and a benefit.
 * Only the latter has a terms key after parsing, and the PATCH route tells them apart by that.
 */
const changedPromotion = versions.and(
  z.union([
    z.object({ operation: z.literal('STATUS'), isActive: z.boolean() }),
    z.object({ operation: z.literal('REPLACE') }).and(z.preprocess(inParts, written)),
  ]),
);

/** The promotions of a store, as the store itself manages them. */
export const merchantPromotions = new Hono<SandboxEnv>()
  .get('/api/merchant/promotions', (c) => {
    const store = merchantStoreOf(c);
    const viewer = viewerOf(c);
    return c.json({
      generatedAt: c.var.world.clock.text(),
      promotionVersion: store.promotionVersion,
      currencyCode: 'SYP',
      promotions: ownOffers(c, store).map((offer) => promotionRecord(offer, store, viewer)),
      catalog: catalogOf(store, viewer),
    } satisfies MerchantPromotionSnapshotRecord);
  })
  .get('/api/merchant/promotions/:id', (c) => {
    const store = merchantStoreOf(c);
    return c.json({ promotion: promotionRecord(findOffer(c, store), store, viewerOf(c)) });
  })
  .post('/api/merchant/promotions', async (c) => {
    const { world } = c.var;
    const store = merchantStoreOf(c);
    const body = await readBody(c, newPromotion);
    expectStore(store, body.expectedPromotionVersion);
    const now = world.clock.text();
    const added: Offer = {
      id: `offer-${crypto.randomUUID()}`,
      storeId: store.id,
      ...membersOf(c, body),
      isFeatured: false,
      createdAt: now,
      updatedAt: now,
    };
    // New offers go to the front, and ownOffers keeps the order of the list, so a store sees its
    // latest promotion first.
    world.offers.unshift(added);
    return answer(c, store, added);
  })
  .patch('/api/merchant/promotions/:id', async (c) => {
    const store = merchantStoreOf(c);
    const offer = findOffer(c, store);
    const body = await readBody(c, changedPromotion);
    expectOffer(store, offer, body);
    // A replacement swaps the benefit as a whole, so no field of the former benefit type is left
    // behind. The id, storeId, isFeatured and createdAt are not among the changes and stay.
    const changes = 'terms' in body ? membersOf(c, body, offer) : { isActive: body.isActive };
    Object.assign(offer, changes, { updatedAt: c.var.world.clock.version(offer.updatedAt) });
    return answer(c, store, offer);
  })
  .delete('/api/merchant/promotions/:id', async (c) => {
    const { world } = c.var;
    const store = merchantStoreOf(c);
    const offer = findOffer(c, store);
    expectOffer(store, offer, await readBody(c, versions));
    world.offers = world.offers.filter((other) => other !== offer);
    return c.json({ ok: true, promotionVersion: renew(store), deletedId: offer.id });
  });

function ownOffers(c: Context<SandboxEnv>, store: Store): Offer[] {
  return c.var.world.offers.filter(({ storeId }) => storeId === store.id);
}

/**
 * Searches only the store's own offers, so another store's promotion gives the same 404 as an id
 * that does not exist.
 */
function findOffer(c: Context<SandboxEnv>, store: Store): Offer {
  const id = c.req.param('id');
  return ownOffers(c, store).find((offer) => offer.id === id) ?? refuse(404, 'The store has no such promotion.');
}

function expectStore(store: Store, expected: string | null): void {
  if (expected !== store.promotionVersion) {
    refuse(409, 'The promotions have changed.', 'MERCHANT_PROMOTION_CONFLICT');
  }
}

/**
 * Any write to the store's promotions makes the first check fail for clients with an older
 * version, even if this offer was not touched. The second check ties the request to this offer's
 * latest state.
 */
function expectOffer(store: Store, offer: Offer, expected: z.infer<typeof versions>): void {
  expectStore(store, expected.expectedPromotionVersion);
  if (offer.updatedAt !== expected.expectedUpdatedAt) {
    refuse(409, 'The promotion has changed.', 'MERCHANT_PROMOTION_CONFLICT');
  }
}

function renew(store: Store): string {
  store.promotionVersion = crypto.randomUUID();
  return store.promotionVersion;
}

function answer(c: Context<SandboxEnv>, store: Store, offer: Offer): Response {
  return c.json({ ok: true, promotionVersion: renew(store), promotion: promotionRecord(offer, store, viewerOf(c)) });
}

/**
 * Maps parsed terms to the names an offer uses; the scope, its id lists and isActive pass through
 * unchanged in others. Without an imageUrl the image becomes null, so a replacement has to send
 * the image again to keep it. The viewer's origin is taken out of the URL before it is stored.
 */
function membersOf(c: Context<SandboxEnv>, { terms: given, benefit: gives }: Written, current?: Offer) {
  const { language, origin } = viewerOf(c);
  const { name, description, imageUrl, minSubtotal, startAt, endAt, stackingRule, ...others } = given;
  return {
    ...others,
    title: rewrite(current?.title, language, name),
    body: rewrite(current?.body, language, description),
    image: imageUrl?.replace(origin, '') || null,
    benefit: gives,
    minSubtotalMinor: minSubtotal,
    startsAt: startAt,
    endsAt: endAt,
    stacks: stackingRule === 'ALLOW',
  };
}

const decimalText = (minor: number) => (minor / 100).toFixed(2);

/**
 * The spread order carries meaning: couponCode starts as null and is overwritten only by a benefit
 * that has a code. The decimal texts are added only for benefits with the matching sum, since
 * spreading false adds nothing; an amountOffMinor of 2500 gives "25.00".
 */
function promotionRecord(offer: Offer, store: Store, viewer: Viewer): MerchantPromotionRecord {
  const { id, appliesTo, productIds, categoryIds, isActive, createdAt, updatedAt, benefit: gives } = offer;
  return {
    couponCode: null,
    ...gives,
    ...('amountOffMinor' in gives && { amountOffDecimal: decimalText(gives.amountOffMinor) }),
    ...('bundlePriceMinor' in gives && { bundlePriceDecimal: decimalText(gives.bundlePriceMinor) }),
    id,
    appliesTo,
    productIds,
    categoryIds,
    isActive,
    createdAt,
    updatedAt,
    name: offer.title[viewer.language],
    description: offer.body[viewer.language],
    imageUrl: urlOf(imageOf(offer, store), viewer),
    currencyCode: 'SYP',
    minSubtotalMinor: offer.minSubtotalMinor,
    minSubtotalDecimal: decimalText(offer.minSubtotalMinor),
    startAt: offer.startsAt,
    endAt: offer.endsAt,
    stackingRule: offer.stacks ? 'ALLOW' : 'DISALLOW',
  };
}

/** Products and categories to which a promotion can apply. */
function catalogOf({ products, categories }: Store, { language }: Viewer): MerchantPromotionSnapshotRecord['catalog'] {
  // A product whose category is not found gets an empty categoryName instead of failing. The
  // productCount includes inactive products.
  return {
    products: products.map(({ id, name, categoryId, priceMinor, isActive, updatedAt }) => ({
      id,
      categoryId,
      priceMinor,
      isActive,
      updatedAt,
      name: name[language],
      categoryName: categories.find((category) => category.id === categoryId)?.name ?? '',
      priceDecimal: decimalText(priceMinor),
      currencyCode: 'SYP',
    })),
    categories: categories.map((category) => ({
      ...category,
      productCount: products.filter(({ categoryId }) => categoryId === category.id).length,
    })),
  };
}
