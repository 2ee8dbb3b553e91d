/** @jest-environment node */
import { customerCheckoutDeliveryAddressPayload } from '../../src/checkout/addresses.ts';
import { PASSWORD } from '../accounts/accounts.ts';
import { shares } from '../orders/orders.ts';
import { createSandbox, type Sandbox } from '../server/sandbox.ts';

/** Tests read answers as they come: what is in them is what they test. */
type Json = Awaited<ReturnType<Response['json']>>;

async function signIn({ app }: Sandbox, email: string, role: string) {
  const headers = { 'content-type': 'application/json' };
  const credentials = { email: `${email}@devid.example`, password: PASSWORD, role, deviceId: email };
  const login = await app.request('/api/auth/login', { method: 'POST', headers, body: JSON.stringify(credentials) });
  const { accessToken } = await login.json();
  return async (request: string, body?: object): Promise<{ status: number; body: Json }> => {
    const [method = '', path = ''] = request.split(' ');
    const authorised = { ...headers, authorization: `Bearer ${accessToken}` };
    const answer = await app.request(path, { method, headers: authorised, body: JSON.stringify(body) });
    return { status: answer.status, body: await answer.json() };
  };
}

/** A customer with a basket of one store or of two, and the confirmations that the app would send for it. */
async function shopping(...storeIds: string[]) {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const customer = await signIn(sandbox, 'customer', 'CUSTOMER');
  for (const storeId of storeIds) {
    const { products = [] } = world.stores.find(({ id }) => id === storeId) ?? {};
    const product = products.find(({ isActive, extras }) => isActive && !extras.variants && !extras.options);
    const expectedCartUpdatedAt = (await customer('GET /api/customer/cart')).body.updatedAt;
    await customer('POST /api/customer/cart/items', { productId: product?.id, quantity: 2, expectedCartUpdatedAt });
  }
  const { body: place } = await customer('GET /api/customer/location');
  const deliveryAddress = { ...customerCheckoutDeliveryAddressPayload(place), notes: 'الجرس لا يعمل' };
  const deliveryAddressId = place.savedAddressId;
  const quote = async (wish: object = {}): Promise<Json> =>
    (await customer('POST /api/customer/checkout/quote', { addressId: deliveryAddressId, ...wish })).body;
  const cash = ({ deliveryQuoteToken }: Json) => {
    const idempotencyKey = 'customer-checkout:cod:1';
    return { methodId: 'COD', idempotencyKey, deliveryAddress, deliveryAddressId, deliveryQuoteToken };
  };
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
  const [first, again] = await Promise.all([confirm(cash(quoted)), confirm(cash(quoted))]);
  expect(again).toEqual(first);
  expect(world.orders).toHaveLength(before + 1);
  const order = world.orders.at(-1);
  expect(order).toMatchObject({ id: first.body.orderId, notes: 'الجرس لا يعمل' });
  expect(order && shares(order).total).toBe(quoted.pricing.totalMinor);

  const other = { ...cash(quoted), customerNote: 'x' };
  expect(await confirm(other)).toMatchObject({ status: 409, body: { code: 'IDEMPOTENCY_KEY_REUSED' } });
});

const codeOf = ({ status, body }: { status: number; body: Json }) => `${status} ${body.code}`;

test('a confirmation is held to the price, the time and the door of its quote', async () => {
  const { world, customer, quote, cash, confirm } = await shopping('store-yasmin');
  const before = world.orders.length;
  const quoted = await quote();
  const { deliveryQuoteToken: _, ...unpriced } = cash(quoted);
  expect(codeOf(await confirm(unpriced))).toBe('409 DELIVERY_QUOTE_REQUIRED');
  expect(codeOf(await confirm({ ...cash(quoted), deliveryQuoteToken: 'x' }))).toBe('409 DELIVERY_QUOTE_INVALID');
  expect(codeOf(await confirm({ ...cash(quoted), methodId: 'CARD' }))).toBe('400 CHECKOUT_REQUEST_INVALID');
  const nextDoor = { ...cash(quoted).deliveryAddress, houseNumber: '99' };
  expect(codeOf(await confirm({ ...cash(quoted), deliveryAddress: nextDoor }))).toBe('409 DELIVERY_QUOTE_CHANGED');

  const { body: cart } = await customer('GET /api/customer/cart');
  const product = world.stores.flatMap(({ products }) => products).find(({ id }) => id === cart.items[0].productId);
  if (!product) throw new Error('The basket is empty.');
  product.priceMinor += 1_000_00;
  expect(codeOf(await confirm(cash(quoted)))).toBe('409 DELIVERY_QUOTE_CHANGED');
  const dearer = await quote();
  expect(dearer.pricing.totalMinor).toBeGreaterThan(quoted.pricing.totalMinor);

  product.isActive = false;
  expect(codeOf(await confirm(cash(dearer)))).toBe('409 DELIVERY_QUOTE_CHANGED');
  expect(await quote()).toMatchObject({ checkoutAvailable: false, reason: expect.stringContaining(product.name.ar) });
  product.isActive = true;
  world.clock.moveBy(11 * 60_000);
  expect(codeOf(await confirm(cash(dearer)))).toBe('409 DELIVERY_QUOTE_EXPIRED');
  expect(world.orders).toHaveLength(before);
  expect(await confirm(cash(await quote()))).toMatchObject({ status: 200 });
});

test('the stores learn of an order by wallet when it is paid, and the basket is empty then', async () => {
  const { world, customer, quote, wallet, confirm } = await shopping('store-yasmin', 'store-qasioun');
  const mode = { methodId: 'SHAM_CASH', shamCashMode: 'SHAM_CASH_PRODUCTS_CASH_DELIVERY' };
  const quoted = await quote(mode);
  const before = world.orders.length;
  const { body: waiting } = await confirm(wallet(quoted));
  expect(waiting).toMatchObject({
    orderCreated: true,
    orderConfirmed: false,
    shamCash: { status: 'AWAITING_PAYMENT' },
  });
  expect(waiting.shamCash.requestBinding).toBe(quoted.shamCash.requestBinding);
  expect(waiting.shamCash.cashMinor).toBe(String(quoted.pricing.deliveryFeeMinor));
  expect(world.orders).toHaveLength(before);
  const { body: order } = await customer(`GET /api/customer/orders/${waiting.orderId}`);
  expect(order.paymentStatus).toBe('UNPAID');

  const payment = `/api/customer/checkout/central/${waiting.shamCash.collectionId}`;
  const { body: reported } = await customer(`POST ${payment}`, { action: 'REPORT_SENT' });
  expect(reported.collection).toMatchObject({ status: 'AWAITING_PAYMENT', reportedAt: expect.any(String) });
  world.clock.moveBy(5_000);
  const { body: paid } = await customer(`GET ${payment}`);
  expect(paid.collection).toMatchObject({ status: 'VERIFIED_PAID', remainingMinor: '0' });
  expect(paid.collection.orders).toHaveLength(2);
  expect(world.orders).toHaveLength(before + 2);
  expect((await customer('GET /api/customer/cart')).body.items).toEqual([]);
  expect((await confirm(wallet(quoted))).body).toMatchObject({ orderId: waiting.orderId, orderConfirmed: true });
});
