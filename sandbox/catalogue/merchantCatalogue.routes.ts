/*
 * Lets a merchant read and change the products and categories of its own store, and preview what
 * customers pay for a price. Each route gets the store from the request through merchantStoreOf,
 * and records are changed only if found in that store. A write reads its body, compares the
 * versions the client last saw with the stored ones, changes the store in memory and answers with
 * a fresh catalogVersion, which the client needs for its next write. No await stands between the
 * version check and the change, so two requests cannot both succeed on the same version.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { CategoryCatalog, WrittenCategory } from '../../src/business/catalogue/categories.api.ts';
import type { MerchantCatalog } from '../../src/business/catalogue/merchantProducts.ts';
import { storesOfTenant } from '../accounts/relationships.routes.ts';
import { retailPrice } from '../checkout/pricing.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf, urlOf, type Viewer, viewerOf, workspaceTenantId } from '../server/viewer.ts';
import { rewrite } from '../server/words.ts';
import type { Category, Product, Store } from './stores.ts';

/**
 * Null is compared like any other version: it matches only while the store's catalogVersion is
 * itself null, which ends with the first write, because renewCatalogue puts a UUID there.
 */
const catalogueVersion = { expectedCatalogVersion: z.string().nullable() };
const recordVersion = { ...catalogueVersion, expectedUpdatedAt: z.string() };
const product = {
  name: z.string().trim().min(1),
  price: z.string().regex(/^\d+(\.\d{1,2})?$/),
  categoryId: z.string().nullish(),
  description: z.string(),
  imageUrl: z.string().nullish(),
  imageUrls: z.array(z.string()).max(12).optional(),
  isActive: z.boolean(),
};
const productFields = z.object(product);
const newProduct = productFields.extend(catalogueVersion);
const changedProduct = productFields.extend(recordVersion);
const pricedProduct = z.strictObject({ productId: z.string().optional(), priceMinor: z.int().min(0).max(1e12) });
const category = { name: z.string().trim().min(1), status: z.enum(['ACTIVE', 'ARCHIVED']) };
const newCategory = z.strictObject({ name: category.name, ...catalogueVersion });
/**
 * The order matters: partial() comes before extend(), so name and status may be left out while
 * both versions stay required. A key outside these four fails the parse.
 */
const changedCategory = z.strictObject(category).partial().extend(recordVersion);

export const merchantCatalogue = new Hono<SandboxEnv>()
  .get('/api/merchant/products', (c) => {
    const store = merchantStoreOf(c);
    return c.json({
      generatedAt: c.var.world.clock.text(),
      catalogVersion: store.catalogVersion,
      currencyCode: 'SYP',
      products: store.products.map((entry) => productRecord(entry, viewerOf(c))),
    } satisfies MerchantCatalog);
  })
  .post('/api/merchant/products', async (c) => {
    const store = merchantStoreOf(c);
    const body = await readBody(c, newProduct);
    expectCatalogue(store, body);
    const createdAt = c.var.world.clock.text();
    // productMembers may refuse the category. That happens while this object is being built, so a
    // refused product never reaches the store.
    const added: Product = {
      id: `product-${crypto.randomUUID()}`,
      ...productMembers(c, store, body),
      extras: {},
      createdAt,
      updatedAt: createdAt,
    };
    store.products.push(added);
    return productAnswer(c, store, added);
  })
  .post('/api/merchant/products/price-preview', async (c) => {
    const store = merchantStoreOf(c);
    const { priceMinor } = await readBody(c, pricedProduct);
    const { world } = c.var;
    // The store is priced as storesOfTenant presents it for the workspace's tenant, and as it
    // stands if that list does not contain it.
    const forOperator = storesOfTenant(world, workspaceTenantId(c)).find(({ id }) => id === store.id) ?? store;
    // The markup is worked out backwards from the retail price: if 10000 becomes 12000 for
    // customers, the answer shows a markup of 2000.
    const customerPriceMinor = retailPrice(priceMinor, forOperator, world);
    return c.json({
      merchantPriceMinor: priceMinor,
      tenantMarkupMinor: customerPriceMinor - priceMinor,
      customerPriceMinor,
      currency: 'SYP',
    });
  })
  .patch('/api/merchant/products/:id', async (c) => {
    const store = merchantStoreOf(c);
    const body = await readBody(c, changedProduct);
    const current = findRecord(c, store, store.products, body);
    // Both sources are evaluated before anything is assigned, so a refusal leaves the product as
    // it was, and the new updatedAt is derived from the old one. The id, createdAt and extras are
    // not among the members and survive the change.
    Object.assign(current, productMembers(c, store, body, current), {
      updatedAt: c.var.world.clock.version(current.updatedAt),
    });
    return productAnswer(c, store, current);
  })
  .delete('/api/merchant/products/:id', async (c) => {
    const store = merchantStoreOf(c);
    const current = findRecord(c, store, store.products, await readBody(c, z.object(recordVersion)));
    // The product is dropped by identity and the store gets a new array, so code still holding the
    // old array keeps seeing the product. The answer below carries the record of the deleted
    // product.
    store.products = store.products.filter((other) => other !== current);
    return productAnswer(c, store, current);
  })

  .get('/api/merchant/catalog', (c) => {
    const { catalogVersion, categories } = merchantStoreOf(c);
    return c.json({ catalogVersion, categories } satisfies CategoryCatalog);
  })
  .post('/api/merchant/catalog/categories', async (c) => {
    const store = merchantStoreOf(c);
    const { name, ...versions } = await readBody(c, newCategory);
    expectCatalogue(store, versions);
    const added: Category = {
      id: `category-${crypto.randomUUID()}`,
      name,
      status: 'ACTIVE',
      updatedAt: c.var.world.clock.text(),
    };
    store.categories.push(added);
    return categoryAnswer(c, store, added);
  })
  .patch('/api/merchant/catalog/categories/:id', async (c) => {
    const store = merchantStoreOf(c);
    // The versions are split off so that only the name and status that were sent are assigned to
    // the category; a field left out keeps its value.
    const { expectedCatalogVersion, expectedUpdatedAt, ...changes } = await readBody(c, changedCategory);
    const versions = { expectedCatalogVersion, expectedUpdatedAt };
    const current = findRecord(c, store, store.categories, versions);
    Object.assign(current, changes, { updatedAt: c.var.world.clock.version(current.updatedAt) });
    return categoryAnswer(c, store, current);
  });

/**
 * Flattens a stored product for one viewer: texts in the viewer's language, images as URLs with
 * the first one repeated as imageUrl, or null without images. The decimal price is not padded, so
 * 1250 becomes "12.5".
 */
function productRecord(entry: Product, viewer: Viewer): MerchantCatalog['products'][number] {
  const imageUrls = entry.images.map((image) => urlOf(image, viewer));
  return {
    id: entry.id,
    name: entry.name[viewer.language],
    priceMinor: entry.priceMinor,
    priceDecimal: String(entry.priceMinor / 100),
    currencyCode: 'SYP',
    categoryId: entry.categoryId,
    isActive: entry.isActive,
    imageUrl: imageUrls[0] ?? null,
    imageUrls,
    description: entry.description[viewer.language],
    createdAt: entry.createdAt,
    updatedAt: entry.updatedAt,
  };
}

/**
 * Turns a parsed body into the stored fields shared by creating and changing. The current product
 * is passed on a change so that rewrite can start from its existing texts; the body's texts are
 * written for the viewer's language.
 */
function productMembers(c: Context<SandboxEnv>, store: Store, body: z.infer<typeof productFields>, current?: Product) {
  const { language, origin } = viewerOf(c);
  const categoryId = body.categoryId || null;
  if (categoryId && !store.categories.some(({ id }) => id === categoryId))
    refuse(422, 'The store has no such category.');
  // A given imageUrls wins even when it is empty, which removes all images; the single imageUrl
  // counts only when the list is absent.
  const images = body.imageUrls ?? (body.imageUrl ? [body.imageUrl] : []);
  // The price is rounded because the product of floats can fall short: 1.15 * 100 gives
  // 114.99999999999999, which must be stored as 115. Image URLs under the viewer's own origin are
  // stored as the part after it, and others stay whole.
  return {
    name: rewrite(current?.name, language, body.name),
    description: rewrite(current?.description, language, body.description),
    priceMinor: Math.round(Number(body.price) * 100),
    categoryId,
    isActive: body.isActive,
    images: images.map((image) => (image.startsWith(origin) ? image.slice(origin.length) : image)),
  };
}

type Versions = { expectedCatalogVersion: string | null; expectedUpdatedAt: string };

function expectCatalogue(store: Store, { expectedCatalogVersion }: Pick<Versions, 'expectedCatalogVersion'>): void {
  if (expectedCatalogVersion !== store.catalogVersion) refuse(409, 'The catalogue has changed.', 'CATALOG_CONFLICT');
}

/**
 * Finds the entry named in the path and lets it through only if the client has seen its latest
 * state. Existence is checked first, then the catalogue's version, then the entry's own updatedAt,
 * so an unknown id is reported as such even when the versions are stale too.
 */
function findRecord<Entry extends { id: string; updatedAt: string }>(
  c: Context<SandboxEnv>,
  store: Store,
  entries: Entry[],
  versions: Versions,
): Entry {
  const id = c.req.param('id');
  const entry = entries.find((candidate) => candidate.id === id);
  if (!entry) {
    // The wider search runs only after a miss, to tell an id that exists elsewhere in the world
    // (403) from one that exists nowhere (404).
    const all = c.var.world.stores.flatMap(({ products, categories }) => [...products, ...categories]);
    return all.some((other) => other.id === id)
      ? refuse(403, 'This belongs to another store.')
      : refuse(404, 'The store has no such entry.');
  }
  expectCatalogue(store, versions);
  if (entry.updatedAt !== versions.expectedUpdatedAt) refuse(409, 'The entry has changed.', 'CATALOG_CONFLICT');
  return entry;
}

/**
 * Must run once for each successful write, after the change. Without it, a client holding the old
 * version could still write over a catalogue it has not seen.
 */
function renewCatalogue(store: Store): string {
  store.catalogVersion = crypto.randomUUID();
  return store.catalogVersion;
}

function productAnswer(c: Context<SandboxEnv>, store: Store, entry: Product): Response {
  return c.json({ ok: true, catalogVersion: renewCatalogue(store), product: productRecord(entry, viewerOf(c)) });
}

function categoryAnswer(c: Context<SandboxEnv>, store: Store, category: Category): Response {
  return c.json({ ok: true, catalogVersion: renewCatalogue(store), category } satisfies WrittenCategory);
}
