/*
 * Gives an operator the orders of its stores, takes orders by phone, assigns drivers and opens or
 * closes steps of the workflow. The handlers get the operator from `tenantIdOf`, naming the right
 * they need where there is one, and compare it with the owner of the order, store or driver.
 * Assignments go through `move`, so a step closed in the workflow stops them. An order by phone
 * skips `move`, and its handler does by hand what `move` would otherwise do. Orders are answered
 * with `tenantRecord`, which extends `orderRecord`.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { tenantRoles } from '../../src/tenant/team/roles.ts';
import type { Driver } from '../accounts/people.ts';
import { distanceKm } from '../accounts/places.ts';
import { requireStore } from '../accounts/relationships.routes.ts';
import { isInService } from '../catalogue/stores.routes.ts';
import type { Product, Store } from '../catalogue/stores.ts';
import { createOrders, goodsOf, priceGoods } from '../checkout/checkout.ts';
import { addressNamed } from '../checkout/deliveryAddress.ts';
import { usualFeeOf } from '../checkout/deliveryPolicies.ts';
import { configure, type Line, usualConfiguration } from '../checkout/lines.ts';
import { retailPrice } from '../checkout/pricing.ts';
import { noteOwnDriver } from '../driver/memberships.ts';
import { offer, offerRest, offerWhatIsReady, quarterOf, unansweredOrders } from '../driver/missions.ts';
import { availabilityOf } from '../driver/presence.routes.ts';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf, type Viewer, viewerOf } from '../server/viewer.ts';
import { words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { orderRecord, timelineOf } from './orderRecord.ts';
import { newestFirst, type Order, storeDecision } from './orders.ts';
import { move, orderSteps, stepId } from './steps.ts';

/**
 * A field left out becomes an empty text, so the handler needs no case for `undefined`.
 */
const text = z.string().default('');
// Whoever orders for a wedding phones.
const quantity = z.int().min(1).max(9_999);
/**
 * The union takes the first form that fits. An item with a valid `productId` is therefore read as
 * a product, and a name or price sent along with it is dropped. `priceCents` is for one piece, in
 * hundredths, and may be zero.
 */
const newOrder = z.object({
  merchantId: z.string().min(1),
  customerName: z.string().trim().min(1),
  customerPhone: text,
  customerEmail: z.email().or(z.literal('')).default(''),
  address: z.string().trim().min(1),
  addressLine2: text,
  addressCity: text,
  addressZip: text,
  addressCountry: text,
  priority: z.enum(['low', 'medium', 'high']),
  notes: text,
  items: z
    .array(
      z.union([
        z.object({ productId: z.string().min(1), quantity }),
        z.object({ name: z.string().trim().min(1), quantity, priceCents: z.int().nonnegative() }),
      ]),
    )
    .min(1),
});
const inactiveStore = words(
  'المتجر غير نشط، ولا يمكن إدخال طلب له.',
  'The store is not active, so no order can be entered for it.',
);
const assignment = z.object({ driverId: z.string(), expectedUpdatedAt: z.string() });
/**
 * The `id` is one made by `stepId`.
 */
const stepSwitch = z.object({ id: z.string(), isActive: z.boolean() });

/** All orders of an operator's stores, and their assignment to drivers. */
export const tenantOrders = new Hono<SandboxEnv>()
  .get('/api/tenant/orders', (c) => {
    const tenantId = tenantIdOf(c, 'view:orders');
    const orders = c.var.world.orders.filter((order) => order.tenantId === tenantId);
    return c.json(newestFirst(orders).map((order) => tenantRecord(order, c.var.world, viewerOf(c))));
  })
  .get('/api/tenant/orders/catalog', (c) => {
    const store = ownStore(c, c.req.query('merchantId') ?? '');
    // Inactive products are left out here and refused by `lineOf`, so the operator is not offered
    // what an order would reject.
    return c.json({
      products: store.products.filter(({ isActive }) => isActive).map((product) => productRecord(product, store, c)),
    });
  })
  .post('/api/tenant/orders', async (c) => {
    // Needed although `ownStore` asks for a right as well, because that one is only for viewing
    // orders.
    tenantIdOf(c, 'manage:orders');
    const { world } = c.var;
    const body = await readBody(c, newOrder);
    const store = ownStore(c, body.merchantId);
    if (!isInService(store, world)) refuse(422, inactiveStore[viewerOf(c).language]);
    const inBasket = { id: '', storeId: store.id, updatedAt: '' };
    // `lineOf` gives no id, store or time, so they are added to each line here.
    const lines = body.items.map((item) => ({ ...lineOf(item, store, world), ...inBasket }));
    // The fee may be a percentage of the goods, so the lines must be priced first.
    const delivery = { feeMinor: feeOf(usualFeeOf(store, world), goodsOf(lines)) };
    // Tax and offers belong to the checkout. An order by phone costs what the operator has told the customer.
    const asTold = { discountMinor: 0, deliveryDiscountMinor: 0, isFreeByOffers: false, taxMinor: 0 };
    // `asTold` is spread last so that its zeros win over any discount or tax that `priceGoods`
    // returns.
    const part = { store, lines, ...priceGoods(store, lines, delivery, world), ...asTold };
    // The recipient needs no account.
    const recipient = { id: '', name: body.customerName, phone: body.customerPhone };
    const address = addressNamed(
      {
        street: body.address,
        houseNumber: '',
        addressLine2: body.addressLine2,
        notes: body.notes,
        cityName: body.addressCity,
        regionName: '',
        postalCode: body.addressZip,
        countryCode: body.addressCountry,
      },
      '',
    );
    // One part goes in, so only the first order is taken out.
    const [order] = createOrders(world, recipient, [part], address, body.notes, 'COD');
    if (!order) return refuse(422, 'The order is empty.');
    // Replaces the steps from `createOrders`, so that the history begins with the operator. It has
    // to match the entry of `orderSteps` with an empty `from`, or `stepTaken` would not find it.
    // The store has nothing to decide, since `storeDecision` counts `READY` as accepted.
    order.steps = [{ status: 'READY', at: order.updatedAt, by: 'OPERATOR' }];
    // `move` would set `awakeSince` with the first change, but it is not called here.
    Object.assign(order, { priority: body.priority, customerEmail: body.customerEmail, awakeSince: world.clock.now() });
    // Added only after every check has passed, so a refused request leaves no order behind.
    world.orders.push(order);
    offerWhatIsReady(world, order);
    return c.json(tenantRecord(order, world, viewerOf(c)));
  })
  .get('/api/tenant/orders/:id', (c) => {
    const order = ownOrder(c);
    return c.json({ ...tenantRecord(order, c.var.world, viewerOf(c)), timeline: timelineOf(order) });
  })

  .get('/api/tenant/orders/:id/eligible-drivers', (c) => {
    const { world } = c.var;
    const order = ownOrder(c);
    const store = quarterOf(order, world);
    // `filter` makes a new array, so the sorting below does not reorder the drivers of the world.
    const free = world.drivers.filter((driver) => driver.tenantId === order.tenantId && canBeAsked(driver, world));
    // Nearest to the store first. A driver without a known position is measured from the store
    // itself and so comes to the front.
    return c.json({
      drivers: free
        .sort((one, other) => distanceKm(one.position ?? store, store) - distanceKm(other.position ?? store, store))
        .map(({ id, name, vehicle }) => ({ id, name, vehicleType: vehicle, employmentType: 'CONTRACTOR' })),
    });
  })
  .post('/api/tenant/orders/:id/assign-driver', async (c) => {
    // `ownOrder` asks only for the right to view, so the right to dispatch needs its own check.
    tenantIdOf(c, 'manage:dispatch');
    const { world } = c.var;
    const order = ownOrder(c);
    const { driverId, expectedUpdatedAt } = await readBody(c, assignment);
    // If two dispatchers have the same version open, the first assignment renews `updatedAt` and
    // the second gets 409 instead of replacing the driver unseen. Nothing is awaited from here to
    // the end, so no other request can change the order in between.
    if (order.updatedAt !== expectedUpdatedAt) refuse(409, 'The order has changed.', 'ORDER_REVISION_CONFLICT');
    const own = world.drivers.filter(({ tenantId }) => tenantId === order.tenantId);
    // Searches only the operator's own drivers, so the id of another operator's driver gives 404.
    const driver = own.find(({ id }) => id === driverId) ?? refuse(404, 'There is no such driver.');
    if (!canBeAsked(driver, world)) refuse(409, 'The driver is not available.', 'DRIVER_ASSIGNMENT_CONFLICT');
    // Kept now, because the assignment below overwrites it.
    const { driverId: formerId } = order;
    // Allowed from `READY` and again from `ASSIGNED`, but not once the order is collected. It
    // comes before the driver's fields change, so a refusal leaves the former driver in place.
    move(world, order, 'ASSIGNED', 'OPERATOR');
    // Giving the order to the same driver again adds no former driver. `until` is the time that
    // `move` has just set, so it equals the time of the new step.
    if (formerId && formerId !== driverId) {
      order.formerDrivers = [...(order.formerDrivers ?? []), { driverId: formerId, until: order.updatedAt }];
    }
    // The acceptance belonged to the former driver and must not count for the new one. A driver
    // without a payout rule leaves `driverRate` undefined, and `shares` then uses the usual 80
    // percent: 4,000 of a fee of 5,000.
    Object.assign(order, { driverId, driverAcceptedAt: null, driverRate: driver.terms?.payoutRule });
    // Receives only the order, so the new driver must already be written there.
    noteOwnDriver(world, order);
    offerRest(world, [order]);
    offer(world, [order]);
    return c.json({ success: true, order: tenantRecord(order, world, viewerOf(c)) });
  })

  .get('/api/tenant/workflow', (c) => {
    tenantIdOf(c);
    const { closedSteps } = c.var.world;
    const { language } = viewerOf(c);
    // One row for each starting status, because each can be closed by itself. Entries with an
    // empty `from` give no row.
    return c.json({
      transitions: orderSteps.flatMap((step) =>
        step.from.map((from) => ({
          id: stepId(from, step),
          fromStatusCode: from,
          toStatusCode: step.to,
          description: step.description[language],
          allowedRoles: step.by === 'OPERATOR' ? tenantRoles.filter((role) => role !== 'TENANT_FINANCE') : [],
          isSystem: step.by !== 'OPERATOR',
          isActive: !closedSteps.has(stepId(from, step)),
        })),
      ),
    });
  })
  .patch('/api/tenant/workflow', async (c) => {
    tenantIdOf(c, 'manage:tenant');
    const { id, isActive } = await readBody(c, stepSwitch);
    // Only the two assignments by the dispatcher pass: from `READY` and from `ASSIGNED`. The
    // operator's entry for a new order has no starting status and so no id to match. An unknown id
    // is refused in the same way.
    const isOwn = orderSteps.some(
      (step) => step.by === 'OPERATOR' && step.from.some((from) => stepId(from, step) === id),
    );
    if (!isOwn) refuse(409, 'This step belongs to the system.');
    // A step is active unless its id is in the set, and repeating a switch changes nothing.
    if (isActive) c.var.world.closedSteps.delete(id);
    else c.var.world.closedSteps.add(id);
    return c.json({ success: true });
  });

/**
 * Returns the stored order itself and not a copy, so what a handler changes in it is kept. An
 * unknown id gives 404, another operator's order 403.
 */
function ownOrder(c: Context<SandboxEnv>): Order {
  const tenantId = tenantIdOf(c, 'view:orders');
  const order = c.var.world.orders.find(({ id }) => id === c.req.param('id')) ?? refuse(404, 'There is no such order.');
  return order.tenantId === tenantId ? order : refuse(403, 'This is the order of another operator.');
}

/** Whether a driver can be assigned an order. One who has not answered about the last order cannot. */
function canBeAsked(driver: Driver, world: World): boolean {
  return availabilityOf(driver, world) === 'AVAILABLE' && unansweredOrders(driver, world).length === 0;
}

const ownStore = (c: Context<SandboxEnv>, id: string) => requireStore(c.var.world, tenantIdOf(c, 'view:orders'), id);

/**
 * A fixed fee ignores the goods. At 10 percent, goods of 25,555 give 2,555.5, which is rounded to
 * 2,556 to keep whole hundredths.
 */
function feeOf(delivery: Store['delivery'], goodsMinor: number): number {
  return delivery.type === 'FIXED' ? delivery.feeMinor : Math.round((goodsMinor * delivery.percent) / 100);
}

function productRecord(product: Product, store: Store, c: Context<SandboxEnv>) {
  const { id, name } = product;
  // Priced by the same function as a line of a new order, so the catalogue shows what one piece
  // will cost there.
  const { unitMinor: priceCents } = usualLine(product, store, 1, c.var.world);
  return { id, name: name[viewerOf(c).language], priceCents, price: priceCents / 100 };
}

/** A product with its usual choices, at the price without offers. */
function usualLine(product: Product, store: Store, quantity: number, world: World): Line {
  return configure(product, retailPrice(product.priceMinor, store, world), quantity, usualConfiguration(product));
}

/** A line for a product of the store, or for an item that the operator has typed in. */
function lineOf(item: z.infer<typeof newOrder>['items'][number], store: Store, world: World): Line {
  if ('productId' in item) {
    const product = store.products.find(({ id }) => id === item.productId);
    // Covers both a product that the store does not have and one that is inactive.
    if (!product?.isActive) return refuse(422, 'The store has no such product.', 'PRODUCT_UNAVAILABLE');
    return usualLine(product, store, item.quantity, world);
  }
  // The typed price is taken as it is, without `retailPrice`, and the one typed name serves both
  // languages.
  return {
    productId: '',
    name: words(item.name, item.name),
    image: null,
    quantity: item.quantity,
    unitMinor: item.priceCents,
    variantId: null,
    variantName: null,
    selections: [],
  };
}

function tenantRecord(order: Order, world: World, viewer: Viewer) {
  const record = orderRecord(order, world, viewer);
  // An order without a customer must not match an account that has none either, hence the check
  // before the comparison.
  const account = world.accounts.find(({ customerId }) => customerId && customerId === order.customerId);
  // The record is spread first so that `items` can be replaced by the extended ones. An email in
  // the order wins over that of the account. `deliveryFeeAppliedCents` is the fee after its
  // discount, but `deliveryConfig` has the full one: a fee of 2,000 with 400 off gives 1,600 and a
  // value of 20.
  return {
    ...record,
    items: record.items.map((item) => ({ ...item, priceCents: item.unitPriceMinor })),
    customer: {
      name: order.customerName,
      phone: order.customerPhone,
      email: order.customerEmail ?? account?.email ?? null,
    },
    totalAmount: record.totalCents / 100,
    deliveryFeeAppliedCents: record.deliveryFeeCents,
    address: [order.address.street, order.address.houseNumber].filter(Boolean).join(' '),
    addressLine2: order.address.addressLine2,
    addressCity: order.address.city,
    addressZip: order.address.postalCode,
    addressCountry: order.address.countryCode,
    priority: order.priority ?? 'medium',
    storeDecision: storeDecision(order, world.clock.now()).state,
    driverName: record.driverContactSnapshot?.name,
    driverSnapshot: record.driverContactSnapshot,
    // The fee at which the order was priced: the store's rate may have changed since.
    deliveryConfig: { type: 'FIXED', value: order.deliveryFeeMinor / 100, currency: 'SYP' },
  };
}
