/*
 * Lets customers read, revise, cancel and confirm their own orders. Each route for a single order
 * finds it through ownOrder, which refuses unknown and foreign ones, and answers with a record
 * built by customerRecord. A revision passes its checks first, then is priced and put to the
 * payment, and is written to the order last, so a refusal on the way leaves the order as it was.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { type DirectoryPlace, placesNamed } from '../accounts/directory.ts';
import { DAMASCUS } from '../accounts/places.ts';
import { findStore } from '../catalogue/marketplace.routes.ts';
import type { Address } from '../checkout/addresses.ts';
import { priceGoods } from '../checkout/checkout.ts';
import { addressText } from '../checkout/deliveryAddress.ts';
import { fingerprint, lineAtPresentPrice } from '../checkout/lines.ts';
import { removeFromPayment, revisePayment } from '../payments/wallet.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { groupOf } from './groups.ts';
import { orderRecord, timelineOf } from './orderRecord.ts';
import { isOver, isUndecided, newestFirst, type Order } from './orders.ts';
import { move } from './steps.ts';

const chosen = z.array(z.object({ groupId: z.string(), id: z.string() }));
/**
 * Fields left out keep their present value. A list of items, if sent, replaces all lines and
 * cannot be empty. The street cannot be blank, but the other address fields and the notes may be
 * empty strings, which clear the old value.
 */
const revision = z.looseObject({
  expectedUpdatedAt: z.string(),
  items: z
    .array(
      z.object({
        productId: z.string(),
        quantity: z.int().min(1).max(99),
        variantId: z.string().nullable(),
        options: chosen,
        addOns: chosen,
      }),
    )
    .min(1)
    .optional(),
  address: z.string().trim().min(1).optional(),
  addressHouseNumber: z.string().optional(),
  addressLine2: z.string().optional(),
  addressCity: z.string().optional(),
  addressRegion: z.string().optional(),
  addressZip: z.string().optional(),
  addressCountry: z.string().optional(),
  addressNotes: z.string().optional(),
});

export const customerOrders = new Hono<SandboxEnv>()
  .get('/api/customer/orders', (c) => {
    const orders = ordersOf(c.var.world, customerOf(c).id);
    return c.json(orders.map((order) => customerRecord(order, c.var.world, viewerOf(c))));
  })
  .get('/api/customer/orders/:id', (c) => answer(c, ownOrder(c)))

  .patch('/api/customer/orders/:id', async (c) => {
    const order = ownOrder(c);
    const body = await readBody(c, revision);
    // A change with items must not carry x-idempotency-key, and a change without items must not
    // carry idempotency-key.
    const headerOfOther = body.items ? 'x-idempotency-key' : 'idempotency-key';
    if (c.req.header(headerOfOther)) refuse(422, 'This header belongs to another change of the order.');
    // The customer must have seen the latest version. Otherwise a change based on an old screen
    // would overwrite a newer one.
    if (body.expectedUpdatedAt !== order.updatedAt) refuse(409, 'The order has changed.', 'ORDER_REVISION_CONFLICT');
    if (!isUndecided(order)) refuse(409, 'The store has already decided.', 'ORDER_NOT_MODIFIABLE');
    if (isOtherCity(body.addressCity ?? '', order.address)) refuse(422, otherCity[viewerOf(c).language]);
    const changes = body.items ? priceAnew(order, body.items, c.var.world, viewerOf(c)) : {};
    // The payment gets the old order and a merged copy, as the order itself must not change before
    // the outcome is known.
    const payment = revisePayment(order, { ...order, ...changes }, c.var.world, viewerOf(c).language);
    // While a payment is awaited, this route writes neither lines nor address: the answer shows
    // the unchanged order beside the payment. Without a payment, the change applies at once.
    if (payment?.status !== 'AWAITING_PAYMENT') {
      Object.assign(order, changes, { updatedAt: c.var.world.clock.version(order.updatedAt) });
      readdress(order, body, c.var.world);
    }
    return c.json({ ...customerRecord(order, c.var.world, viewerOf(c)), revision: payment });
  })
  .post('/api/customer/orders/:id/cancel', (c) => {
    const order = ownOrder(c);
    // The move comes first, so if it throws, the payment keeps the order.
    move(c.var.world, order, 'CANCELLED', 'CUSTOMER');
    removeFromPayment(order, c.var.world);
    return answer(c, order);
  })
  .post('/api/orders/:id/confirm-received', (c) => {
    const order = ownOrder(c);
    move(c.var.world, order, 'DELIVERED', 'CUSTOMER');
    return answer(c, order);
  });

/**
 * Unpaid orders are held apart from the others, so both lists are joined here and in ownOrder.
 * Without that, customers could not see or cancel an order they have yet to pay.
 */
function ordersOf({ orders, payments }: World, customerId: string): Order[] {
  return newestFirst([...orders, ...payments.unpaidOrders].filter((order) => order.customerId === customerId));
}

/**
 * Tells an unknown order (404) from one of another customer (403). Both calls of refuse stand
 * where an order is expected, so they must throw rather than return.
 */
export function ownOrder(c: Context<SandboxEnv>): Order {
  const { id: customerId } = customerOf(c);
  const { orders, payments } = c.var.world;
  const order =
    [...orders, ...payments.unpaidOrders].find(({ id }) => id === c.req.param('id')) ??
    refuse(404, 'There is no such order.');
  return order.customerId === customerId ? order : refuse(403, 'This is the order of somebody else.');
}

function answer(c: Context<SandboxEnv>, order: Order): Response {
  return c.json(customerRecord(order, c.var.world, viewerOf(c)));
}

function customerRecord(order: Order, world: World, viewer: Viewer) {
  const record = orderRecord(order, world, viewer);
  return {
    ...record,
    items: record.items.map((item, index) => {
      // Items and lines are matched by position, so orderRecord has to keep the order of the
      // lines. An item without a line gets an undefined fingerprint, which JSON leaves out.
      const line = order.lines[index];
      return { ...item, selectionFingerprint: line && fingerprint(line) };
    }),
    timeline: timelineOf(order),
  };
}

type Revision = z.infer<typeof revision>;

/** Prices the changed lines at the store's present prices and offers. The delivery keeps its price, the markup its rule. */
function priceAnew(
  order: Order,
  items: NonNullable<Revision['items']>,
  world: World,
  { language }: Viewer,
): Partial<Order> {
  const sells = findStore(world, order.storeId);
  // A copy of the store carries the markup agreed with the order. An order without one takes the
  // store's present markup.
  const store = { ...sells, markup: order.markup ?? sells.markup };
  // Line ids count from 1 again with each revision: two items of ORD-7 become ORD-7-1 and ORD-7-2,
  // whatever those ids stood for before.
  const lines = items.map((item, index) => ({
    id: `${order.id}-${index + 1}`,
    ...lineAtPresentPrice(store, item, world, language),
  }));
  const { deliveryFeeMinor: feeMinor, isFreeByOffers } = order;
  // The rest of the prices is assigned to the order as it is, so goodsMinor is taken out here to
  // keep it off the order.
  const { goodsMinor: _, ...prices } = priceGoods(store, lines, { feeMinor, isFreeByOffers }, world);
  return { lines, ...prices };
}

const otherCity = words('لا يمكن نقل هذا الطلب إلى مدينة أخرى.', 'This order cannot go to another city.');

/** Whether a typed city is known, and another one than that of the address. People write their own in many ways. */
function isOtherCity(typed: string, { city }: Address): boolean {
  const here = placesNamed(city);
  // An address whose city is not in the directory counts as Damascus.
  const own = here.length > 0 ? here : placesNamed(DAMASCUS.name.en);
  const found = placesNamed(typed);
  // Whoever lives in a small town may name its governorate.
  const isIn = (place: DirectoryPlace, other: DirectoryPlace) => [place.id, ...place.ancestorIds].includes(other.id);
  // A name that matches no place is let through. One name can match several places, and a single
  // related pair is enough: a town fits its governorate, and the governorate fits the town.
  return found.length > 0 && !found.some((place) => own.some((one) => isIn(place, one) || isIn(one, place)));
}

/** Sends an order elsewhere, and with it the others of its basket, as they come to one door. */
function readdress(order: Order, body: Revision, world: World): void {
  const { address } = order;
  // House number, second line, postal code and country do not count as a move. Going from number
  // 12 to 14 in the same street keeps the position on the map.
  const isElsewhere =
    (body.address ?? address.street) !== address.street ||
    (body.addressCity ?? address.city) !== address.city ||
    (body.addressRegion ?? address.region) !== address.region;
  const changed: Address = {
    ...address,
    // Area and position belong to the old address and would send the driver there.
    ...(isElsewhere && { geography: null, latitude: null, longitude: null }),
    street: body.address ?? address.street,
    houseNumber: body.addressHouseNumber ?? address.houseNumber,
    addressLine2: body.addressLine2 ?? address.addressLine2,
    city: body.addressCity ?? address.city,
    region: body.addressRegion ?? address.region,
    postalCode: body.addressZip ?? address.postalCode,
    countryCode: body.addressCountry ?? address.countryCode,
  };
  const notes = body.addressNotes ?? order.notes;
  // A request that changes just the items stops here, so the other orders of the basket keep their
  // version.
  if (notes === order.notes && addressText(changed) === addressText(address)) return;
  const basket = order.groupId ? groupOf(world, order.groupId).orders : [order];
  // Orders that are over keep the address they ended with. The others need not be undecided,
  // unlike the order that was asked for.
  for (const other of basket.filter((one) => !isOver(one))) {
    // The orders share one new address object, so a later change has to replace it, not edit it.
    // Each gets a new version from its own updatedAt, and a revision based on the old one is then
    // refused.
    Object.assign(other, { address: changed, notes, updatedAt: world.clock.version(other.updatedAt) });
  }
}
