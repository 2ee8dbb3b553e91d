/*
 * Keeps one basket per customer in `world.carts` and changes it in place. A change names the
 * basket version that the client last saw, and `currentCart` refuses it with 409 if the basket has
 * moved on. The handlers await the body first, then check, change and `touch` the basket without a
 * further await, so no other request comes between check and change. Prices are not fixed when a
 * line is added: `cartOf` sets them anew whenever it fetches the basket, and `answer` sends the
 * result.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { priceOf } from '../catalogue/offers.ts';
import { openStores } from '../catalogue/stores.routes.ts';
import { ownOrder } from '../orders/customerOrders.routes.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, urlOf, type Viewer, viewerOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';
import { addLine, type Cart, type CartLine, touch } from './carts.ts';
import { configurationOf, fingerprint, lineAtPresentPrice, type Selection, unitPrice } from './lines.ts';

/**
 * The upper bound equals `MAX_QUANTITY` in `addLine`, which caps the sum: 60 in the basket and 60
 * more make 99.
 */
const quantity = z.int().min(1).max(99);
const chosen = z.array(z.object({ groupId: z.string(), id: z.string() })).optional();
/**
 * `expectedCartUpdatedAt` has to be sent, as null for a basket that was never changed.
 */
const newLine = z.looseObject({
  productId: z.string(),
  quantity,
  expectedCartUpdatedAt: z.string().nullable(),
  variantId: z.string().nullish(),
  options: chosen,
  addOns: chosen,
});
const changedLine = z.object({ quantity, expectedUpdatedAt: z.string(), expectedCartUpdatedAt: z.string() });
const reorderBody = z.object({ expectedCartUpdatedAt: z.string().nullable() });

export const customerCart = new Hono<SandboxEnv>()
  .get('/api/customer/cart', (c) => answer(c, cartOf(c.var.world, customerOf(c).id)))
  .delete('/api/customer/cart', (c) => {
    const cart = currentCart(c, c.req.query('expectedUpdatedAt'));
    cart.lines = [];
    touch(cart, c.var.world.clock);
    return answer(c, cart);
  })

  .post('/api/customer/cart/items', async (c) => {
    customerOf(c);
    const body = await readBody(c, newLine);
    const cart = currentCart(c, body.expectedCartUpdatedAt);
    const { world } = c.var;
    const store = openStores(world).find(({ products }) => products.some(({ id }) => id === body.productId));
    if (!store) return refuse(404, 'There is no such product.');
    if (!store.isOpen) refuse(422, 'The store is closed.', 'STORE_CLOSED');
    addLine(cart, store.id, lineAtPresentPrice(store, body, world, viewerOf(c).language), world.clock);
    return answer(c, cart);
  })
  .patch('/api/customer/cart/items/:id', async (c) => {
    const body = await readBody(c, changedLine);
    const cart = currentCart(c, body.expectedCartUpdatedAt);
    const line = currentLine(c, cart, body.expectedUpdatedAt);
    // The quantity is set, not added. `touch` runs inside the literal, so that the line and the
    // basket get the same new version.
    Object.assign(line, { quantity: body.quantity, updatedAt: touch(cart, c.var.world.clock) });
    return answer(c, cart);
  })
  .delete('/api/customer/cart/items/:id', (c) => {
    const cart = currentCart(c, c.req.query('expectedCartUpdatedAt'));
    const line = currentLine(c, cart, c.req.query('expectedUpdatedAt'));
    cart.lines = cart.lines.filter((other) => other !== line);
    touch(cart, c.var.world.clock);
    return answer(c, cart);
  })

  .post('/api/customer/orders/:id/reorder', async (c) => {
    const { expectedCartUpdatedAt } = await readBody(c, reorderBody);
    const cart = currentCart(c, expectedCartUpdatedAt);
    const { world } = c.var;
    const order = ownOrder(c);
    const store = openStores(world).find(({ id }) => id === order.storeId);
    if (!store?.isOpen) return refuse(422, 'The store is closed.', 'STORE_CLOSED');
    // The lines are priced before the basket is touched. If a product can no longer be sold, the
    // refusal comes here, and the basket keeps its lines and its version.
    const lines = order.lines.map((line) =>
      lineAtPresentPrice(store, { ...line, ...configurationOf(line) }, world, viewerOf(c).language),
    );
    // Products of another store are replaced. The app has asked the customer before.
    if (cart.lines[0]?.storeId !== order.storeId) cart.lines = [];
    // A line equal to one in the basket raises its quantity, so ordering 2 pieces again twice
    // gives 4.
    for (const line of lines) addLine(cart, order.storeId, line, world.clock);
    return answer(c, cart);
  });

/** The customer's basket, at the products' present prices. */
export function cartOf(world: World, customerId: string): Cart {
  // The first access creates the basket. Its version stays null until the first `touch`, so
  // reading it does not conflict with the first change.
  const cart = world.carts.get(customerId) ?? { id: `cart-${customerId}`, updatedAt: null, lines: [] };
  world.carts.set(customerId, cart);
  // The prices change without `touch`, so a new price does not make the client's version stale; at
  // checkout the quote guards the price instead. A line whose store or product is gone keeps its
  // last price.
  for (const line of cart.lines) {
    const store = world.stores.find(({ id }) => id === line.storeId);
    const product = store?.products.find(({ id }) => id === line.productId);
    if (store && product) line.unitMinor = unitPrice(product, priceOf(product, store, world).priceMinor, line);
  }
  return cart;
}

/** The basket, or a refusal if the client has not seen its latest version. */
function currentCart(c: Context<SandboxEnv>, seen: string | null | undefined): Cart {
  const cart = cartOf(c.var.world, customerOf(c).id);
  // An absent version and null mean the same: the client saw a basket that was never changed.
  return (seen ?? null) === cart.updatedAt ? cart : refuse(409, 'The basket has changed.', 'CART_CONFLICT');
}

function currentLine(c: Context<SandboxEnv>, cart: Cart, seen: string | undefined): CartLine {
  const line = cart.lines.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'The basket has no such line.');
  return line.updatedAt === seen ? line : refuse(409, 'The line has changed.', 'CART_CONFLICT');
}

function answer(c: Context<SandboxEnv>, cart: Cart): Response {
  return c.json(cartRecord(cart, c.var.world, viewerOf(c)));
}

/**
 * Amounts are multiplied and summed in minor units and divided by 100 last, so rounding errors do
 * not add up: 3 pieces at 1999 give 5997, sent as 59.97. A product that is gone or inactive stays
 * in the list with `available` false.
 */
export function cartRecord({ id, updatedAt, lines }: Cart, { stores }: World, viewer: Viewer) {
  const { language } = viewer;
  const items = lines.map((line) => {
    const store = stores.find((candidate) => candidate.id === line.storeId);
    const imageUrl = line.image ? urlOf(line.image, viewer) : undefined;
    return {
      id: line.id,
      cartItemId: line.id,
      productId: line.productId,
      merchantId: line.storeId,
      merchantName: store?.name[language],
      productName: line.name[language],
      quantity: line.quantity,
      unitPrice: line.unitMinor / 100,
      unitPriceCents: line.unitMinor,
      lineTotal: (line.unitMinor * line.quantity) / 100,
      imageUrl,
      available: store?.products.find((product) => product.id === line.productId)?.isActive ?? false,
      currency: 'SYP',
      updatedAt: line.updatedAt,
      variantId: line.variantId,
      selections: { options: idsOf(line.selections, 'OPTION'), addOns: idsOf(line.selections, 'ADD_ON') },
      selectionFingerprint: fingerprint(line),
    };
  });
  return {
    id,
    updatedAt,
    currency: 'SYP',
    items,
    itemCount: lines.reduce((sum, line) => sum + line.quantity, 0),
    subtotal: lines.reduce((sum, line) => sum + line.unitMinor * line.quantity, 0) / 100,
    checkoutAvailable: lines.length > 0,
    checkoutUnavailableReason: '',
  };
}

/**
 * A line keeps its options and add-ons in one list, told apart by `kind`; the client gets two
 * lists of bare ids.
 */
function idsOf(selections: Selection[], kind: Selection['kind']) {
  return selections.filter((selection) => selection.kind === kind).map(({ groupId, id }) => ({ groupId, id }));
}
