/** @jest-environment node */
import { quarters } from '../accounts/places.ts';
import { MINUTE } from '../server/clock.ts';
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';

/**
 * The price comes in two units: 1500 in `price` is 150_000 in `priceCents`, a hundred times as
 * much. Two boxes therefore make the subtotal of 300_000 that the first test expects.
 */
const order = {
  merchantId: 'store-hara',
  customerName: 'أبو أحمد',
  customerPhone: '0933 000 111',
  customerEmail: '',
  address: 'شارع الجلاء',
  addressLine2: '',
  addressCity: 'دمشق',
  addressZip: '',
  addressCountry: 'SY',
  priority: 'high',
  notes: '',
  items: [{ name: 'علبة هدية', quantity: 2, price: 1500, priceCents: 150_000 }],
};

/**
 * Builds a new sandbox for the test that calls it, so clock moves and assignments do not leak from
 * one test into the next. The operator has entered one order by the time it returns, and `read`
 * and `assign` are bound to that order.
 */
async function start() {
  const sandbox = createSandbox();
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const { body: created } = await tenant('POST /api/tenant/orders', order);
  const read = async () => (await tenant(`GET /api/tenant/orders/${created.id}`)).body;
  // `expectedUpdatedAt` is the version of the order that the operator believes to be current. The
  // server answers 409 when it is not.
  const assign = (driverId: string, expectedUpdatedAt: string) =>
    tenant(`POST /api/tenant/orders/${created.id}/assign-driver`, { driverId, expectedUpdatedAt });
  return { sandbox, tenant, created, read, assign };
}

test('an order for a recipient without an account is given to a driver and brought', async () => {
  const { sandbox, tenant, created, read, assign } = await start();
  expect(created).toMatchObject({ status: 'READY', priority: 'high', customer: { name: 'أبو أحمد' } });
  expect(created).toMatchObject({ subtotalCents: 300_000, items: [{ name: 'علبة هدية', priceCents: 150_000 }] });

  const { body } = await tenant(`GET /api/tenant/orders/${created.id}/eligible-drivers`);
  const [nearest] = body.drivers;
  // Two refusals with separate causes: first a good driver with an outdated timestamp, then a
  // current timestamp with a driver who cannot be given the order. Neither changes the order, so
  // `created.updatedAt` still works for the third call.
  expect(await assign(nearest.id, '2020-01-01T00:00:00.000Z')).toMatchObject({ status: 409 });
  expect(await assign('driver-majd', created.updatedAt)).toMatchObject({ status: 409 });
  expect(await assign(nearest.id, created.updatedAt)).toMatchObject({ status: 200 });
  // Being given an order is not the same as accepting it, so the driver is named here but still
  // unconfirmed.
  expect(await read()).toMatchObject({ status: 'ASSIGNED', driverName: nearest.name, driverConfirmed: false });

  // This driver is not signed in, so the sandbox acts for him. Three minutes later he is busy with
  // the order, whereas the signed-in driver of the next test loses it after the same time.
  sandbox.world.clock.moveBy(3 * MINUTE);
  const { body: grid } = await tenant('GET /api/tenant/live-grid');
  expect(grid.drivers.find(({ id }: Json) => id === nearest.id)).toMatchObject({
    liveStatus: 'BUSY',
    locationSource: 'ACTIVE_ORDER',
    currentOrder: { id: created.id },
  });
  sandbox.world.clock.moveBy(60 * MINUTE);
  expect(await read()).toMatchObject({ status: 'DELIVERED' });
});

test('a driver who does not answer is asked for nothing else, and the order is free again', async () => {
  const { sandbox, tenant, created, read, assign } = await start();
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const { lat, lng } = quarters.mazraa;
  const goOnline = () => driver('POST /api/driver/presence/online', { lat, lng });
  const isEligible = async () => {
    const { body } = await tenant(`GET /api/tenant/orders/${created.id}/eligible-drivers`);
    return body.drivers.some(({ id }: Json) => id === 'driver-yousef');
  };
  const standing = async () => {
    const { status, driverId } = await read();
    return [status, driverId];
  };
  // Reads the order again before asking, because giving it away and getting it back change the
  // order, and the timestamp from its creation would be out of date.
  const ask = async () => assign('driver-yousef', (await read()).updatedAt);

  // An order that the driver already had when the sandbox started.
  await driver('POST /api/driver/presence/offline');
  await goOnline();
  expect(await isEligible()).toBe(true);
  expect(await ask()).toMatchObject({ status: 200 });
  expect(await isEligible()).toBe(false);
  // Going offline before answering frees the order at once, without any move of the clock.
  await driver('POST /api/driver/presence/offline');
  expect(await standing()).toEqual(['READY', undefined]);

  await goOnline();
  expect(await ask()).toMatchObject({ status: 200 });
  // The second way to lose the order is silence: the driver stays online, does not answer for
  // three minutes, and can then be asked again.
  sandbox.world.clock.moveBy(3 * MINUTE);
  expect(await standing()).toEqual(['READY', undefined]);
  expect(await isEligible()).toBe(true);
});

test('an order by phone costs what the operator was shown, whatever the store offers', async () => {
  const { sandbox, tenant } = await start();
  const offered = sandbox.world.offers.map(({ storeId }) => storeId);
  // The store must have an offer running, or the comparison of prices below would prove nothing
  // about offers.
  const store = sandbox.world.stores.find(({ id, tenantId }) => offered.includes(id) && tenantId === 'tenant-damascus');
  const { body } = await tenant(`GET /api/tenant/orders/catalog?merchantId=${store?.id}`);
  const items = body.products.map(({ id }: Json) => ({ productId: id, quantity: 150 }));
  const { body: created } = await tenant('POST /api/tenant/orders', { ...order, merchantId: store?.id, items });
  // Adds up the catalogue prices without any discount: a product of 1_000 cents adds 150 * 1_000 =
  // 150_000. The total may differ from this sum by the delivery fee and nothing else.
  const shown = body.products.reduce((sum: number, { priceCents }: Json) => sum + 150 * priceCents, 0);
  expect(created.totalCents).toBe(shown + created.deliveryFeeCents);
});

test('an operator who has suspended a store enters no order for it, until the store is active again', async () => {
  const { sandbox, tenant } = await start();
  // Counted after `start` has entered its own order, so an equal length later shows that the
  // refused request left nothing behind.
  const before = sandbox.world.orders.length;
  const path = `POST /api/tenant/merchant-relationships/link-${order.merchantId}/status`;
  // `expectedStatus` has to name the present status of the link, which is why the two values
  // change places when the store is made active again.
  await tenant(path, { expectedStatus: 'ACTIVE', status: 'SUSPENDED' });
  expect(await tenant('POST /api/tenant/orders', order)).toMatchObject({ status: 422 });
  expect(sandbox.world.orders).toHaveLength(before);
  await tenant(path, { expectedStatus: 'SUSPENDED', status: 'ACTIVE' });
  expect(await tenant('POST /api/tenant/orders', order)).toMatchObject({ status: 200 });
});

test('a step that the operator has switched off is refused', async () => {
  const { tenant, created, assign } = await start();
  const steps = async () => (await tenant('GET /api/tenant/workflow')).body.transitions;
  const own = (await steps()).filter(({ isSystem }: Json) => !isSystem);
  for (const { id } of own) await tenant('PATCH /api/tenant/workflow', { id, isActive: false });
  // With the operator's own steps switched off, the two flags must agree: system steps are still
  // active, the others are not.
  expect((await steps()).every((step: Json) => step.isSystem === step.isActive)).toBe(true);
  const { body } = await tenant(`GET /api/tenant/orders/${created.id}/eligible-drivers`);
  // Driver and timestamp are both valid here, so the 409 comes from the step that was switched
  // off.
  expect(await assign(body.drivers[0].id, created.updatedAt)).toMatchObject({ status: 409 });
});
