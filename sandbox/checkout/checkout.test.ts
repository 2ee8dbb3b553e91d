/** @jest-environment node */
import { customerCheckoutDeliveryAddressPayload, savedLocationSchema } from '../../src/checkout/addresses.ts';
import { normalizeCheckoutConfirm } from '../../src/checkout/confirmation.ts';
import { normalizeCheckoutQuote, originalShamCashReady } from '../../src/checkout/quote.ts';
import { ownedCollectionSchema } from '../../src/payments/ownedCollection.ts';
import { shares } from '../orders/orders.ts';
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';
import { configurationOf, usualConfiguration } from './lines.ts';

/** A customer with products of these stores in the basket, and functions that send what the app would send. */
async function shopping(...storeIds: string[]) {
  // Each call builds a sandbox of its own, so what one test changes in `world` does not reach
  // another.
  const sandbox = createSandbox();
  const { world } = sandbox;
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  // The products go in one after the other, because each request has to carry the version that the
  // one before has left.
  for (const storeId of storeIds) {
    const { products = [] } = world.stores.find(({ id }) => id === storeId) ?? {};
    const sold = products.filter(({ isActive }) => isActive);
    // A product without variants and options is preferred, as its line needs no such choices;
    // otherwise the first one on sale is taken with its usual configuration.
    const product = sold.find(({ extras }) => !extras.variants && !extras.options) ?? sold[0];
    if (!product) throw new Error(`${storeId} sells nothing.`);
    const expectedCartUpdatedAt = (await customer('GET /api/customer/cart')).body.updatedAt;
    const line = { ...usualConfiguration(product), productId: product.id, quantity: 2, expectedCartUpdatedAt };
    await customer('POST /api/customer/cart/items', line);
  }
  // Set before the location is read, because the notes travel from there into `deliveryAddress`
  // and on into the order.
  for (const address of world.addresses) address.deliveryInstructions = 'الجرس لا يعمل';
  const { body: place } = await customer('GET /api/customer/location');
  // The app's own schema and payload function build the address, so a mismatch between the app and
  // the sandbox shows up here.
  const deliveryAddress = customerCheckoutDeliveryAddressPayload(savedLocationSchema.parse(place));
  const deliveryAddressId = place.savedAddressId;
  const quote = async (wish: object = {}): Promise<Json> =>
    (await customer('POST /api/customer/checkout/quote', { addressId: deliveryAddressId, ...wish })).body;
  // The key is fixed, so two confirmations with the same quote are one request. A test that places
  // a second order in the same world has to replace it.
  const cash = ({ deliveryQuoteToken }: Json) => {
    const idempotencyKey = 'customer-checkout:cod:1';
    return { methodId: 'COD', idempotencyKey, deliveryAddress, deliveryAddressId, deliveryQuoteToken };
  };
  // Takes over everything from `cash`, also its key. It reads `quoted.shamCash`, so its callers
  // ask for the quote with a wallet `methodId` or with `includeShamCash`.
  const wallet = (quoted: Json) => {
    const shamCashQuoteToken = quoted.shamCash.quoteToken;
    return { ...cash(quoted), methodId: 'SHAM_CASH', shamCashQuoteToken };
  };
  const confirm = (body: object) => customer('POST /api/customer/checkout/confirm', body);
  return { sandbox, world, customer, quote, cash, wallet, confirm };
}

test('a confirmation makes one order, at the quoted price, to the door that it names', async () => {
  const { world, quote, cash, confirm } = await shopping('store-yasmin');
  const quoted = await quote();
  const before = world.orders.length;
  // Both are sent before either is answered. The one that comes second finds the outcome of the
  // first and adds `idempotentReplay`, so the answers are compared with `toMatchObject` and not
  // for equality.
  const [first, again] = await Promise.all([confirm(cash(quoted)), confirm(cash(quoted))]);
  expect(again).toMatchObject(first);
  expect(world.orders).toHaveLength(before + 1);
  const order = world.orders.at(-1);
  expect(order).toMatchObject({ id: first.body.orderId, notes: 'الجرس لا يعمل' });
  expect(order && shares(order).total).toBe(quoted.pricing.totalMinor);

  // The key is the same but the note is new, so the stored request text differs, and the answer is
  // a refusal instead of the first order.
  const other = { ...cash(quoted), customerNote: 'x' };
  expect(await confirm(other)).toMatchObject({ status: 409, body: { code: 'IDEMPOTENCY_KEY_REUSED' } });
});

test('an order that is changed pays for its delivery as before, where no offer may take that off', async () => {
  const { world, customer, quote, cash, confirm } = await shopping('store-nawfara');
  // Changed before the quote, so that the quote and the later change of the order are priced under
  // the same rule.
  for (const { policy } of world.deliveryPolicies) policy.freeDeliveryPromotionsAllowed = false;
  const quoted = await quote();
  await confirm(cash(quoted));
  const order = world.orders.at(-1);
  if (!order) throw new Error('There is no order.');
  // The lines are sent back as they are, so a different total could come only from the delivery or
  // a discount.
  const items = order.lines.map((line) => ({
    productId: line.productId,
    quantity: line.quantity,
    ...configurationOf(line),
  }));
  const change = { expectedUpdatedAt: order.updatedAt, items };
  expect((await customer(`PATCH /api/customer/orders/${order.id}`, change)).status).toBe(200);
  expect(shares(order).total).toBe(quoted.pricing.totalMinor);
});

/**
 * Joins status and code, as in `409 DELIVERY_QUOTE_CHANGED`, so that one comparison covers both.
 */
const codeOf = ({ status, body }: { status: number; body: Json }) => `${status} ${body.code}`;

test('a confirmation is held to the price, the time and the door of its quote', async () => {
  const { world, customer, quote, cash, confirm } = await shopping('store-yasmin');
  const before = world.orders.length;
  const quoted = await quote();
  const { deliveryQuoteToken: _, ...unpriced } = cash(quoted);
  expect(codeOf(await confirm(unpriced))).toBe('409 DELIVERY_QUOTE_REQUIRED');
  expect(codeOf(await confirm({ ...cash(quoted), deliveryQuoteToken: 'x' }))).toBe('409 DELIVERY_QUOTE_INVALID');
  expect(codeOf(await confirm({ ...cash(quoted), methodId: 'CARD' }))).toBe('400 CHECKOUT_REQUEST_INVALID');
  // The saved address id stays the same and only the house number differs, so the quote has to be
  // bound to the address as written and not just to its id.
  const nextDoor = { ...cash(quoted).deliveryAddress, houseNumber: '99' };
  expect(codeOf(await confirm({ ...cash(quoted), deliveryAddress: nextDoor }))).toBe('409 DELIVERY_QUOTE_CHANGED');

  const { body: cart } = await customer('GET /api/customer/cart');
  const product = world.stores.flatMap(({ products }) => products).find(({ id }) => id === cart.items[0].productId);
  if (!product) throw new Error('The basket is empty.');
  // Prices are in minor units, so this adds 1,000 pounds. The first quote is now too low, and its
  // token no longer matches.
  product.priceMinor += 1_000_00;
  expect(codeOf(await confirm(cash(quoted)))).toBe('409 DELIVERY_QUOTE_CHANGED');
  const dearer = await quote();
  expect(dearer.pricing.totalMinor).toBeGreaterThan(quoted.pricing.totalMinor);

  // The basket keeps a product that is off sale, so the new quote can name it as the reason why
  // checkout is not available.
  product.isActive = false;
  expect(codeOf(await confirm(cash(dearer)))).toBe('409 DELIVERY_QUOTE_CHANGED');
  expect(await quote()).toMatchObject({ checkoutAvailable: false, reason: expect.stringContaining(product.name.ar) });
  // The product is back on sale at the price of `dearer`, so the 11 minutes are the only thing
  // wrong with that quote.
  product.isActive = true;
  world.clock.moveBy(11 * 60_000);
  expect(codeOf(await confirm(cash(dearer)))).toBe('409 DELIVERY_QUOTE_EXPIRED');
  expect(world.orders).toHaveLength(before);
  // The refused attempts above used this same key. It works now because a refusal stores no
  // outcome under it.
  expect(await confirm(cash(await quote()))).toMatchObject({ status: 200 });
});

test('the stores learn of an order by wallet when it is paid, and the basket is empty then', async () => {
  const { world, customer, quote, wallet, confirm } = await shopping('store-yasmin', 'store-qasioun');
  // The goods are paid by wallet and the delivery at the door, which is why `cashMinor` below
  // equals the delivery fee. It is a string there and a number in the quote.
  const mode = { methodId: 'SHAM_CASH', shamCashMode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' };
  const quoted = await quote(mode);
  const before = world.orders.length;
  expect(originalShamCashReady(normalizeCheckoutQuote(quoted))).toBe(true);
  const { body: waiting } = await confirm(wallet(quoted));
  expect(normalizeCheckoutConfirm(waiting).shamCash?.collectionId).toBeDefined();
  expect(waiting).toMatchObject({
    orderCreated: true,
    orderConfirmed: false,
    shamCash: { status: 'AWAITING_PAYMENT' },
  });
  expect(waiting.shamCash.requestBinding).toBe(quoted.shamCash.requestBinding);
  expect(waiting.shamCash.cashMinor).toBe(String(quoted.pricing.deliveryFeeMinor));
  // Unpaid orders are kept out of `world.orders`, yet the customer can already read them by id.
  expect(world.orders).toHaveLength(before);
  const { body: order } = await customer(`GET /api/customer/orders/${waiting.orderId}`);
  expect(order.paymentStatus).toBe('UNPAID');

  const payment = `/api/customer/checkout/central/${waiting.shamCash.collectionId}`;
  // A report alone pays nothing: the status stays and `reportedAt` is set. The payment shows as
  // verified at the read after the clock has moved on by five seconds.
  const { body: reported } = await customer(`POST ${payment}`, { action: 'REPORT_SENT' });
  expect(reported.collection).toMatchObject({ status: 'AWAITING_PAYMENT', reportedAt: expect.any(String) });
  world.clock.moveBy(5_000);
  const { body: paid } = await customer(`GET ${payment}`);
  expect(ownedCollectionSchema.parse(paid).collection?.orders).toHaveLength(2);
  expect(paid.collection).toMatchObject({ status: 'VERIFIED_PAID', remainingMinor: '0' });
  expect(world.orders).toHaveLength(before + 2);
  expect((await customer('GET /api/customer/cart')).body.items).toEqual([]);
  // The confirmation is repeated with its old key. The order is the same, but the receipt is built
  // anew from the collection, so it now says confirmed.
  expect((await confirm(wallet(quoted))).body).toMatchObject({ orderId: waiting.orderId, orderConfirmed: true });
});

test('what is ordered again or changed costs what it costs now, with its own discount and the delivery it had', async () => {
  const { world, customer, quote, cash, confirm } = await shopping('store-ghouta');
  const { orderId } = (await confirm(cash(await quote()))).body;
  const read = async () => (await customer(`GET /api/customer/orders/${orderId}`)).body;
  // Read before the prices change: `deliveryFeeCents` is the fee that the changed order has to
  // keep, although the base fee is raised below.
  const { items, updatedAt, discountCents, deliveryFeeCents } = await read();
  expect(discountCents).toBe(0);
  const store = world.stores.find(({ id }) => id === 'store-ghouta');
  const product = store?.products.find(({ id }) => id === items[0].productId);
  if (!store || !product) throw new Error('The order holds no product.');
  // This is 90,000 pounds in minor units. Two pieces come to 180,000, above the 150,000 from which
  // the store's offer applies.
  product.priceMinor = 90_000_00;
  for (const { policy } of world.deliveryPolicies) policy.baseFeeMinor = 50_000_00;

  const { body: cart } = await customer('GET /api/customer/cart');
  const refill = { expectedCartUpdatedAt: cart.updatedAt };
  const { body: refilled } = await customer(`POST /api/customer/orders/${orderId}/reorder`, refill);
  // The order had emptied the basket, so its two pieces are all that it holds now. `unitPrice` is
  // in pounds, not in minor units.
  expect(refilled.items).toMatchObject([{ productId: product.id, unitPrice: 90_000, quantity: 2 }]);

  // This store's offer takes 15,000 pounds off an order of 150,000 or more. The operator's new markup is for new orders.
  store.markup = { type: 'PERCENTAGE', value: 50 };
  const line = { productId: product.id, quantity: 2, variantId: null, options: [], addOns: [] };
  const change = { expectedUpdatedAt: updatedAt, items: [line] };
  const { body: changed } = await customer(`PATCH /api/customer/orders/${orderId}`, change);
  // Two pieces at 90,000 make 180,000. With the new markup of 50 percent they would make 270,000,
  // so the markup has not reached this order.
  expect(changed).toMatchObject({ subtotalCents: 180_000_00, deliveryFeeCents, discountCents: 15_000_00 });

  product.isActive = false;
  const again = { expectedCartUpdatedAt: refilled.updatedAt };
  expect(codeOf(await customer(`POST /api/customer/orders/${orderId}/reorder`, again))).toBe('422 PRODUCT_UNAVAILABLE');
});

test('a basket from two stores goes to one door, also when its address is changed', async () => {
  const { world, customer, quote, cash, confirm } = await shopping('store-yasmin', 'store-qasioun');
  await confirm(cash(await quote()));
  const [one, other] = world.orders.slice(-2);
  if (!one || !other) throw new Error('There are too few orders.');
  // The version is copied out first, because orders are changed in place and `other` itself will
  // show the new one.
  const { updatedAt } = other;
  // The request names only the first order. The second has to follow it, as both are brought to
  // one door.
  const change = { expectedUpdatedAt: one.updatedAt, address: 'شارع الحمرا', addressNotes: 'عند الجيران' };
  expect((await customer(`PATCH /api/customer/orders/${one.id}`, change)).status).toBe(200);
  expect(other.updatedAt).not.toBe(updatedAt);
  expect(other).toMatchObject({ notes: 'عند الجيران', address: { street: 'شارع الحمرا', geography: null } });
  // An order without a `groupId` forms a group of its own. A set of size 1 means that the orders
  // of a group share street and house number.
  for (const group of Map.groupBy(world.orders, ({ id, groupId }) => groupId ?? id).values()) {
    expect(new Set(group.map(({ address: { street, houseNumber } }) => `${street} ${houseNumber}`)).size).toBe(1);
  }
});

// A row holds the city of the order, the city that is typed and the expected status. Another town
// is refused in Arabic and in Latin letters. Other names for the same city are accepted, and so is
// the governorate around Sahnaya.
test.each([
  ['دمشق', 'حلب', 422],
  ['دمشق', 'Aleppo', 422],
  ['دمشق', 'صحنايا', 422],
  ['دمشق', 'Damascus', 200],
  ['دمشق', 'الشام', 200],
  ['دمشق', 'دمشق - المزة', 200],
  ['صحنايا', 'ريف دمشق', 200],
])('an order to %s that is changed to %s answers %i', async (city, addressCity, status) => {
  const { world, customer, quote, cash, confirm } = await shopping('store-yasmin');
  const { orderId } = (await confirm(cash(await quote()))).body;
  // The city is written straight into the order, so the row for Sahnaya needs no customer who
  // lives there.
  Object.assign(world.orders.at(-1)?.address ?? {}, { city });
  // The version is read again for each attempt, as an accepted change makes the last one stale.
  const change = async (typed: string) => {
    const expectedUpdatedAt = world.orders.at(-1)?.updatedAt;
    return (await customer(`PATCH /api/customer/orders/${orderId}`, { expectedUpdatedAt, addressCity: typed })).status;
  };
  expect(await change(addressCity)).toBe(status);
  expect(await change(city)).toBe(200);
});

test('an offer on the delivery is taken off the delivery, in the quote as in the order', async () => {
  // This café delivers for free from 20,000 pounds.
  const { world, customer, quote, cash, confirm } = await shopping('store-nawfara');
  const [coffee] = world.stores.find(({ id }) => id === 'store-nawfara')?.products ?? [];
  // Two of these make 30,000 pounds, above the 20,000 from which delivery is free. The price can
  // be set after the basket was filled, because the basket is priced anew for the quote.
  Object.assign(coffee ?? {}, { priceMinor: 15_000_00 });
  const { pricing, deliveryPricingBreakdown, deliveryQuoteToken } = await quote();
  // The offer shows as a fee of zero and not as a discount as well, or it would be counted twice.
  // `grossDeliveryFeeMinor` still holds the fee before the offer.
  expect(pricing).toMatchObject({ deliveryFeeMinor: 0, discountMinor: 0, totalMinor: pricing.subtotalMinor });
  expect(deliveryPricingBreakdown.grossDeliveryFeeMinor).toBeGreaterThan(0);
  const { orderId } = (await confirm(cash({ deliveryQuoteToken }))).body;
  const { body: order } = await customer(`GET /api/customer/orders/${orderId}`);
  expect(order).toMatchObject({ deliveryFeeCents: 0, discountCents: 0, totalCents: pricing.totalMinor });
});

test('an order that is cancelled before it is paid costs nothing, and its goods stay in the basket when the others are paid', async () => {
  const { world, customer, quote, wallet, confirm } = await shopping('store-yasmin', 'store-qasioun');
  const { body: waiting } = await confirm(wallet(await quote({ methodId: 'SHAM_CASH' })));
  const payment = `/api/customer/checkout/central/${waiting.shamCash.collectionId}`;
  const [left, kept] = world.payments.unpaidOrders;
  if (!left || !kept) throw new Error('There are too few orders.');
  await customer(`POST /api/customer/orders/${left.id}/cancel`, {});
  const { body: reported } = await customer(`POST ${payment}`, { action: 'REPORT_SENT' });
  // After the cancellation the customer owes the total of the other order alone.
  expect(reported.collection.remainingMinor).toBe(String(shares(kept).total));

  world.clock.moveBy(5_000);
  expect((await customer(`GET ${payment}`)).body.collection.status).toBe('VERIFIED_PAID');
  expect(world.orders).toContain(kept);
  // The cancelled order does not join `world.orders` when the rest is paid, but the customer can
  // still read it, and its goods are the ones left in the basket.
  expect(world.orders).not.toContain(left);
  const { body: cancelled } = await customer(`GET /api/customer/orders/${left.id}`);
  expect(cancelled).toMatchObject({ status: 'CANCELLED', paymentStatus: 'CANCELED' });
  expect(world.carts.get(left.customerId)?.lines).toMatchObject([{ storeId: left.storeId }]);
});

test('a renewed payment asks for the amount that was offered, without an order that was cancelled before', async () => {
  const { world, customer, quote, wallet, confirm } = await shopping('store-yasmin', 'store-qasioun');
  const { body: waiting } = await confirm(wallet(await quote({ methodId: 'SHAM_CASH' })));
  const [left, kept] = world.payments.unpaidOrders;
  await customer(`POST /api/customer/orders/${left?.id}/cancel`, {});
  // The clock moves past the end of the payment, since one that is still open cannot be renewed.
  world.clock.moveBy(31 * 60_000);
  const central = 'POST /api/customer/checkout/central';
  const { collectionId } = waiting.shamCash;
  const { body: offer } = await customer(central, { action: 'RETRY_QUOTE', collectionId });
  const { retryQuoteToken, electronicMinor } = offer;
  const retry = { action: 'RETRY', collectionId, retryQuoteToken, idempotencyKey: 'central-retry:000001' };
  const { collection } = (await customer(central, retry)).body;
  expect(collection).toMatchObject({ electronicMinor, orders: [{ orderId: kept?.id }] });
});

async function paying(...otherStores: string[]) {
  const shop = await shopping('store-yasmin', ...otherStores);
  // Set before the confirmation, which gives the payment its end. Moving the clock by 6 minutes
  // then lets it run out.
  shop.world.payments.wallet.paymentExpiresAfterMinutes = 5;
  const quoted = await shop.quote({ methodId: 'SHAM_CASH' });
  const { body: receipt } = await shop.confirm(shop.wallet(quoted));
  const { collectionId } = receipt.shamCash;
  const central = '/api/customer/checkout/central';
  // Without an id this reads the first payment; a test passes the id of a renewed or second one.
  const read = async (id = collectionId): Promise<Json> =>
    (await shop.customer(`GET ${central}/${id}`)).body.collection;
  const change = (body: object, id = collectionId) => shop.customer(`POST ${central}/${id}`, body);
  // Renewals go to the path without an id. The body names the payment, or just the key of an
  // earlier attempt.
  const renewal = (body: object) => shop.customer(`POST ${central}`, body);
  return { ...shop, receipt, collectionId, read, change, renewal };
}

/**
 * The key is part of the constant, so that tests can repeat the same cancellation or try it on a
 * second payment.
 */
const cancellation = { action: 'CANCEL', reason: 'غيرت رأيي الآن', idempotencyKey: 'central-cancel:1' };

test('a confirmation that never arrived is closed for good, one that did shows its payment', async () => {
  const { world, quote, wallet, confirm } = await shopping('store-yasmin');
  const quoted = await quote({ includeShamCash: true });
  const request = wallet(quoted);
  const { body: closed } = await confirm({ ...request, shamCashAction: 'CLOSE_UNSTAGED' });
  const { requestBinding } = quoted.shamCash;
  expect(closed).toMatchObject({ orderCreated: false, shamCash: { closedUnstaged: true, requestBinding } });
  // The confirmation arrives after it was closed. Without the action its text is the same, so it
  // finds the stored closure and opens no payment.
  expect((await confirm(request)).body).toMatchObject(closed);
  expect(world.payments.collections).toEqual([]);

  // Closing used up the key and not the quote, so the same tokens work under a new key.
  const next = { ...request, idempotencyKey: 'customer-checkout:sham_cash:2' };
  const { body: receipt } = await confirm(next);
  expect((await confirm({ ...next, shamCashAction: 'CLOSE_UNSTAGED' })).body).toMatchObject(receipt);
});

test('a wallet that has stopped opens no payment, and its customer reads of cash', async () => {
  const { world, quote, wallet, confirm } = await shopping('store-yasmin');
  // Quoted while the wallet still runs, so that the refusal below comes from the stop and not from
  // a bad token.
  const request = wallet(await quote({ methodId: 'SHAM_CASH' }));
  world.gateway.isStopped = true;
  expect(codeOf(await confirm(request))).toBe('409 DELIVERY_QUOTE_CHANGED');
  expect(world.payments.collections).toEqual([]);
  expect((await quote({ methodId: 'SHAM_CASH' })).reason).toMatch(/نقدًا/);
  const store = world.stores.find(({ id }) => id === 'store-yasmin');
  // Now neither cash nor wallet is left, so the reason says that the wallet has stopped instead of
  // pointing to cash.
  Object.assign(store ?? {}, { codEnabled: false });
  expect((await quote({ methodId: 'SHAM_CASH' })).reason).toBe('الدفع عبر شام كاش متوقف الآن.');
  expect((await quote({ includeShamCash: true })).reason).toBe('');
});

test('a payment that ran out is renewed once, at the same price', async () => {
  const { world, customer, receipt, collectionId, read, change, renewal } = await paying();
  expect(await renewal({ action: 'RETRY_QUOTE', collectionId })).toMatchObject({ status: 409 });
  world.clock.moveBy(6 * 60_000);
  expect(await read()).toMatchObject({ status: 'EXPIRED' });
  expect(await change({ action: 'REPORT_SENT' })).toMatchObject({ status: 409 });

  const { body: offer } = await renewal({ action: 'RETRY_QUOTE', collectionId });
  const { retryQuoteToken } = offer;
  const retry = { action: 'RETRY', collectionId, retryQuoteToken, idempotencyKey: 'central-retry:000001' };
  // `RESOLVE_ATTEMPT` asks what became of a key and creates nothing: the answer is null before the
  // retry and the new payment after it.
  const resolve = { action: 'RESOLVE_ATTEMPT', idempotencyKey: retry.idempotencyKey };
  expect((await renewal(resolve)).body.collection).toBeNull();
  const { body: renewed } = await renewal(retry);
  expect(renewed.collection).toMatchObject({ status: 'AWAITING_PAYMENT', electronicMinor: offer.electronicMinor });
  // The same key gives the same payment again, while a new key is refused below, because the old
  // payment was already renewed.
  expect((await renewal(retry)).body.collection.id).toBe(renewed.collection.id);
  expect((await renewal(resolve)).body.collection.id).toBe(renewed.collection.id);
  expect(await renewal({ ...retry, idempotencyKey: 'central-retry:000002' })).toMatchObject({ status: 409 });

  await change({ action: 'REPORT_SENT' }, renewed.collection.id);
  world.clock.moveBy(5_000);
  expect(await read(renewed.collection.id)).toMatchObject({ status: 'VERIFIED_PAID' });
  // The order was made for the first payment, and the money that came through the renewed one
  // counts for it.
  expect((await customer(`GET /api/customer/orders/${receipt.orderId}`)).body.paymentStatus).toBe('PAID');
});

test('a wallet that finds no transfer leaves the payment open', async () => {
  const { world, read, change } = await paying();
  world.payments.wallet.answer = 'REFUSES';
  await change({ action: 'REPORT_SENT' });
  world.clock.moveBy(5_000);
  // The failed search also clears `reportedAt`, so the payment is back where it was before the
  // report.
  expect(await read()).toMatchObject({ status: 'AWAITING_PAYMENT', reportedAt: null });
});

test('a cancelled payment leaves the basket, a paid one is given back, and a key cancels only one', async () => {
  const { world, customer, quote, wallet, confirm, read, change } = await paying();
  expect(await change(cancellation)).toMatchObject({ status: 200, body: { collection: { status: 'CANCELLED' } } });
  expect(await change(cancellation)).toMatchObject({ status: 200 });
  expect((await customer('GET /api/customer/cart')).body.items).toHaveLength(1);

  const request = wallet(await quote({ methodId: 'SHAM_CASH' }));
  // The usual key still holds the outcome of the cancelled payment and would return that, so a
  // second payment needs a key of its own.
  const { body: second } = await confirm({ ...request, idempotencyKey: 'customer-checkout:sham_cash:2' });
  const { collectionId } = second.shamCash;
  await change({ action: 'REPORT_SENT' }, collectionId);
  world.clock.moveBy(5_000);
  // The first payment was cancelled under this key. Repeating it there was accepted, but for
  // another payment it is refused, and the cancellation below brings a new key.
  expect(codeOf(await change(cancellation, collectionId))).toBe('409 IDEMPOTENCY_KEY_REUSED');
  await change({ ...cancellation, idempotencyKey: 'central-cancel:2' }, collectionId);
  const order = async () => (await customer(`GET /api/customer/orders/${second.orderId}`)).body;
  expect(await order()).toMatchObject({ status: 'CANCELLED', paymentStatus: 'REFUND_PENDING' });
  world.clock.moveBy(5_000);
  const refunded = await read(collectionId);
  // The payment is compared with itself: all that was received has gone back.
  expect(refunded).toMatchObject({ status: 'REFUNDED', refundedMinor: refunded.receivedMinor });
  const [told] = (await customer('GET /api/customer/notifications')).body;
  expect(told).toMatchObject({ type: 'sham_cash.refund_confirmed', createdAt: refunded.reconciledAt });
});

test('money that two stores give back at once is one message', async () => {
  const { world, customer, change } = await paying('store-qasioun');
  await change({ action: 'REPORT_SENT' });
  world.clock.moveBy(5_000);
  await change(cancellation);
  world.clock.moveBy(5_000);
  const { body: messages } = await customer('GET /api/customer/notifications');
  // The cancellation covers the orders of both stores, so the message has to be made per payment
  // and not per order.
  expect(messages.filter(({ type }: Json) => type === 'sham_cash.refund_confirmed')).toHaveLength(1);
});

test('a paid order that gets cheaper gives money back, and none gets dearer before it is paid', async () => {
  const { world, customer, receipt, read, change } = await paying();
  const path = `/api/customer/orders/${receipt.orderId}`;
  const { body: order } = await customer(`GET ${path}`);
  const revise = (quantity: number, expectedUpdatedAt: string) => {
    const line = { productId: order.items[0].productId, quantity, variantId: null, options: [], addOns: [] };
    return customer(`PATCH ${path}`, { expectedUpdatedAt, items: [line] });
  };
  expect(codeOf(await revise(1, order.updatedAt))).toBe('409 ORDER_NOT_MODIFIABLE');
  await change({ action: 'REPORT_SENT' });
  world.clock.moveBy(5_000);

  const { updatedAt } = (await customer(`GET ${path}`)).body;
  // Going from 2 to 3 pieces costs more, and the order stays as it is until that is paid. Its
  // `updatedAt` does not move, which is why the next change can send the same one.
  const { body: dearer } = await revise(3, updatedAt);
  expect(dearer).toMatchObject({ updatedAt, revision: { providerMovement: 'ADDITIONAL_PAYMENT' } });
  const { body: cheaper } = await revise(1, updatedAt);
  expect(cheaper).toMatchObject({ items: [{ quantity: 1 }], revision: { status: 'APPLIED' } });
  // `deltaMinor` is negative when an order gets cheaper, so the sign is turned: -500 is compared
  // as '500'.
  expect((await read()).refundedMinor).toBe(String(-cheaper.revision.deltaMinor));
  expect((await customer('GET /api/customer/notifications')).body[0].type).toBe('sham_cash.refund_confirmed');
});
