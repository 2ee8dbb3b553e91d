/*
 * Creates stores for an operator, changes their terms and takes uploads of their pictures. Each
 * route first gets the operator from tenantIdOf, and the routes for an existing store pass it on
 * to requireStore. Creating and changing share apply for the terms and agreeOnFee for the delivery
 * fee, which is kept apart because not every save sets a fee. A new store joins the shared world
 * together with its relationships and an account for its owner.
 */
import { isDeepStrictEqual } from 'node:util';
import { Hono } from 'hono';
import { z } from 'zod';
import { categories, categoryOf } from '../catalogue/categories.ts';
import { menus, type StoreKind } from '../catalogue/menus.ts';
import type { Store } from '../catalogue/stores.ts';
import { markupOf, markupSelection } from '../checkout/pricing.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { readUpload } from '../server/uploads.ts';
import { tenantIdOf, urlOf, viewerOf } from '../server/viewer.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { editorRecord } from './network.routes.ts';
import { cityQuarters, type QuarterId, quarters } from './places.ts';
import { createRelationships, requireStore, saveTerms } from './relationships.routes.ts';

const ids = z.array(z.string()).default([]);
const terms = z.object({
  status: z.enum(['ACTIVE', 'INACTIVE']),
  inactiveReason: z.string().default(''),
  codEnabled: z.boolean().default(true),
  cityIds: ids,
  zoneIds: ids,
  coveredZipCodes: ids,
  deliveryRate: z.object({ type: z.enum(['FIXED', 'PERCENT']), value: z.number().nonnegative() }),
  merchantRevenueShareOverride: z
    .object({ type: z.literal('PERCENTAGE'), value: z.number().min(0).max(100) })
    .nullable()
    .default(null),
});
/**
 * A change replaces all terms, not only those sent: a left-out zoneIds becomes an empty list and a
 * left-out codEnabled becomes true. The sender therefore has to give the whole set.
 */
const change = terms.extend({ expectedVersion: z.string().optional() });
const creation = terms.extend({
  name: z.string().trim().min(1),
  description: z.string().default(''),
  phone: z.string().default(''),
  address: z.string().default(''),
  storeCategoryId: z.string(),
  newCategoryName: z.string().trim().optional(),
  ownerName: z.string().trim().min(1),
  ownerEmail: z.email(),
  ownerPhone: z.string().default(''),
  preferredLanguage: z.enum(['ar', 'en']).default('ar'),
  markupSelection: markupSelection.default({ mode: 'DEFAULT' }),
});

type NewStore = Pick<
  z.infer<typeof creation>,
  'name' | 'description' | 'phone' | 'address' | 'storeCategoryId' | 'newCategoryName' | 'zoneIds'
>;

/** An operator's terms for one of its stores. `version` changes with every save. */
export type StoreTerms = Omit<z.infer<typeof terms>, 'status' | 'deliveryRate' | 'codEnabled'> & { version: string };

/** Routes with which an operator creates stores and changes their terms. */
export const merchantEditor = new Hono<SandboxEnv>()
  .post('/api/tenant/merchants', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:merchants');
    const { world } = c.var;
    const body = await readBody(c, creation);
    const email = body.ownerEmail.toLowerCase();
    // Stands before anything is added, as does the check of the category in createStore, so either
    // refusal leaves the lists of the world as they were.
    if (world.accounts.some((account) => account.email === email)) {
      refuse(409, 'The owner’s email has an account already.', 'EMAIL_TAKEN');
    }
    const store = createStore(body, tenantId, world.stores);
    apply(store, body, world);
    // The form begins with 0, so 0 is no agreement yet. A later change to 0 is one.
    if (body.deliveryRate.value > 0) agreeOnFee(store, body.deliveryRate);
    store.markup = markupOf(body.markupSelection);
    world.stores.push(store);
    world.relationships.push(...createRelationships([store]));
    // The invited owner can sign in at once, with the password of all sample accounts.
    world.accounts.push({
      id: `owner-${store.id}`,
      role: 'MERCHANT',
      email,
      name: body.ownerName,
      phone: body.ownerPhone,
      locale: body.preferredLanguage,
      isActive: true,
      approvalStatus: 'APPROVED',
      merchantId: store.id,
      tenantId,
    });
    return c.json({ merchant: { id: store.id } });
  })
  .patch('/api/tenant/merchants/:id', async (c) => {
    const store = requireStore(c.var.world, tenantIdOf(c, 'manage:merchants'), c.req.param('id'));
    const { expectedVersion, ...body } = await readBody(c, change);
    // Read before apply, because the comparisons below need the version and the fee from before
    // this change.
    const { version, deliveryRate } = editorRecord(store, c.var.world);
    if (expectedVersion !== version) refuse(409, 'The store has changed.');
    apply(store, body, c.var.world);
    // agreeOnFee marks the fee as the store's own. Calling it on every save would set that mark
    // even where the form came back with the fee unchanged.
    if (!isDeepStrictEqual(body.deliveryRate, deliveryRate)) agreeOnFee(store, body.deliveryRate);
    saveTerms(c.var.world, store);
    return c.json({ merchant: { id: store.id } });
  })
  .post('/api/tenant/uploads/store-image', async (c) => {
    const tenantId = tenantIdOf(c, 'manage:merchants');
    // The id of the store comes with the form fields, so the upload has to be read before
    // requireStore can look at it.
    const { url, fields } = await readUpload(c);
    requireStore(c.var.world, tenantId, String(fields.merchantId));
    return c.json({ success: true, url: urlOf(url, viewerOf(c)) });
  });

/**
 * deliveryRate is taken out and left to the callers, which decide whether it counts. The rest
 * replaces store.terms as a whole, and the new version is made from the last one, or from null at
 * the first save.
 */
function apply(
  store: Store,
  { status, deliveryRate: _, codEnabled, ...rest }: z.infer<typeof terms>,
  world: World,
): void {
  store.isListed = status === 'ACTIVE';
  store.codEnabled = codEnabled;
  store.terms = { ...rest, version: world.clock.version(store.terms?.version ?? null) };
}

/** Sets the delivery fee that customers of this store pay from now on. A fee of 0 is free delivery. */
export function agreeOnFee(store: Store, { type, value }: z.infer<typeof terms>['deliveryRate']): void {
  store.hasOwnFee = true;
  // Fixed fees are stored in hundredths. Rounding is needed because 19.99 * 100 gives
  // 1998.9999999999998, which becomes 1999. A percentage stays as it is.
  store.delivery = type === 'FIXED' ? { type, feeMinor: Math.round(value * 100) } : { type, percent: value };
}

/** The chosen category: a usual one, that of another store, or a new one. */
function chosenCategory({ storeCategoryId, newCategoryName }: NewStore, stores: Store[]) {
  // A new category without a name falls through to the search below, which refuses it unless the
  // key is known. The new key is random, so the same name entered twice makes two categories.
  if (storeCategoryId === '__new__' && newCategoryName) {
    return { key: crypto.randomUUID(), name: words(newCategoryName, newCategoryName) };
  }
  const known = [...categories, ...stores.map(categoryOf)].find(({ key }) => key === storeCategoryId);
  return known ?? refuse(422, 'No category.');
}

/** A new store, without products. */
export function createStore(body: NewStore, tenantId: string, stores: Store[]): Store {
  const category = chosenCategory(body, stores);
  // A category that no menu has, such as a new one, gives the kind grocery.
  const kind = (Object.keys(menus) as StoreKind[]).find((one) => menus[one].category === category.key) ?? 'grocery';
  const quarter = cityQuarters.find(({ id }) => body.zoneIds.includes(`zone-${id}`));
  // Finds the key of the quarter by identity, so cityQuarters has to hold the same objects as
  // quarters. If no zone matches, the list is empty and the store is placed in mezzeh.
  const [place = 'mezzeh'] = (Object.keys(quarters) as QuarterId[]).filter((one) => quarters[one] === quarter);
  // Starts unlisted and with a fee of 0; the route then sets the listing from status, and the fee
  // if it is above 0. An empty address spreads to nothing, so own is missing then.
  return {
    id: `store-${crypto.randomUUID()}`,
    kind,
    category,
    tenantId,
    quarter: place,
    phone: body.phone,
    name: words(body.name, body.name),
    description: words(body.description, body.description),
    ...(body.address && { own: { address: words(body.address, body.address) } }),
    isListed: false,
    isOpen: false,
    featuredRank: null,
    hasPictures: false,
    prepMinutes: [15, 30],
    delivery: { type: 'FIXED', feeMinor: 0 },
    categories: [],
    products: [],
    catalogVersion: crypto.randomUUID(),
    promotionVersion: null,
  };
}
