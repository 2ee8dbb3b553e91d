/** @jest-environment node */
import { customerCheckoutDeliveryAddressPayload } from '../../src/checkout/addresses.ts';
import { tenantRoleDefaultPermissions } from '../../src/tenant/team/roles.ts';
import { cashWith } from '../cod/cash.ts';
import { statementsOf } from '../finance/statements.ts';
import { HOUR } from '../server/clock.ts';
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';

/**
 * Gives 0 for an empty list, so checks that compare two sums need rows to mean anything.
 */
const sum = <Row>(rows: Row[], amount: (row: Row) => number) => rows.reduce((total, row) => total + amount(row), 0);

// Four people act on one sandbox in the order in which a sale needs them, and the steps use ids
// and versions read in earlier ones, so they cannot be rearranged. The shares are compared at the
// end with the price quoted at checkout.
test('an order goes from the basket through the store and the driver to the door, and everybody is paid for it', async () => {
  const sandbox = createSandbox();
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');

  // The operator's markup and a tax come on top, and the first dish is reduced.
  const {
    markupGovernance: _,
    updatedAt,
    ...prices
  } = (await tenant('GET /api/tenant/pricing-settings')).body.settings;
  // In basis points, hundredths of a percent: 1,000 is a markup of 10 % and 500 a tax of 5 %. The
  // other settings are sent back as they were read, with `updatedAt` as the expected version.
  const added = { tenantMarkupBasisPoints: 1_000, vatMode: 'PERCENT', vatBasisPoints: 500 };
  const change = { ...prices, ...added, expectedUpdatedAt: updatedAt };
  expect((await tenant('PATCH /api/tenant/pricing-settings', change)).status).toBe(200);

  const { body: menu } = await customer('GET /api/customer/merchants/store-yasmin/products');
  const [product] = menu;
  const [spice] = product.optionGroups;
  // `expectedCartUpdatedAt` is null as there is no cart yet. That makes the line usable once: sent
  // again below, it no longer fits the cart and gets 409.
  const line = {
    productId: product.id,
    quantity: 2,
    expectedCartUpdatedAt: null,
    options: [{ groupId: spice.id, id: spice.choices[1].id }],
    addOns: product.addOnGroups[0].choices.slice(0, 2).map(({ id }: { id: string }) => ({ groupId: 'sides', id })),
  };
  const { body: cart } = await customer('POST /api/customer/cart/items', line);
  const extras = sum(product.addOnGroups[0].choices.slice(0, 2), (choice: Json) => choice.priceDeltaMinor);
  // The cart counts in whole units and the menu in hundredths, hence the factor 100. The chosen
  // spice is not in the expected sum, so the check also says that it costs nothing extra.
  expect(cart.subtotal * 100).toBe((product.priceCents + extras) * 2);
  expect(await customer('POST /api/customer/cart/items', line)).toMatchObject({ status: 409 });

  const { body: place } = await customer('GET /api/customer/location');
  const { body: quote } = await customer('POST /api/customer/checkout/quote', { addressId: place.savedAddressId });
  const deliveryAddress = customerCheckoutDeliveryAddressPayload(place);
  const { deliveryQuoteToken } = quote;
  const order = { methodId: 'COD', idempotencyKey: 'one-order', deliveryAddress, deliveryQuoteToken };
  const confirmed = await customer('POST /api/customer/checkout/confirm', order);
  const again = await customer('POST /api/customer/checkout/confirm', order);
  // With the same idempotency key, the second confirmation must repeat the answer to the first,
  // orderId included. The desk below then has to show exactly one entry with that id, as
  // toMatchObject compares the length of arrays.
  expect(again).toMatchObject(confirmed);
  const id = confirmed.body.orderId;

  const desk = await merchant('GET /api/orders?merchantId=store-yasmin');
  expect(desk.body.filter((entry: Json) => entry.id === id)).toMatchObject([
    { status: 'PENDING_STORE_CONFIRMATION', totalCents: quote.pricing.totalMinor, storeDecisionState: 'PENDING' },
  ]);
  await driver('POST /api/driver/presence/online', { lat: 33.51, lng: 36.27 });
  // Asks anew at each call and gives undefined while the order is not among the offers, which is
  // what the check during PREPARING needs.
  const offered = async () =>
    (await driver('GET /api/driver/orders')).body.availableOffers.find((entry: Json) => entry.id === id)?.offer;

  for (const status of ['ACCEPTED', 'PREPARING']) await merchant(`POST /api/orders/${id}/transition`, { status });
  expect(await offered()).toBeUndefined();
  // Once the store is preparing the order, the customer can no longer cancel it.
  expect(await customer(`POST /api/customer/orders/${id}/cancel`, {})).toMatchObject({ status: 409 });
  await merchant(`POST /api/orders/${id}/transition`, { status: 'READY' });

  const { missionId, orderIds, expectedOfferVersion } = await offered();
  const accept = (version: string) =>
    driver(`POST /api/driver/missions/${missionId}/accept`, {
      acceptedOrderIds: orderIds,
      expectedOfferVersion: version,
    });
  // The wrong version goes first: that the right one is accepted afterwards shows that the refusal
  // left the offer open.
  expect(await accept('an older offer')).toMatchObject({ status: 409 });
  expect(await accept(expectedOfferVersion)).toMatchObject({ status: 200 });

  const earned = async () => sum((await driver('GET /api/driver/earnings')).body, (one: Json) => one.amount) * 100;
  const income = async () => (await tenant('GET /api/tenant/income')).body.summary.netIncome;
  // Read before the delivery, so that whatever was earned earlier drops out of the differences
  // below.
  const [before, incomeBefore] = [await earned(), await income()];
  // Delivering is refused before the pick-up; the loop then takes the three steps one after the
  // other.
  expect(await driver(`POST /api/driver/orders/${id}/deliver`, {})).toMatchObject({ status: 409 });
  for (const step of ['picked-up', 'out-for-delivery', 'deliver'])
    await driver(`POST /api/driver/orders/${id}/${step}`);
  const received = await customer(`POST /api/orders/${id}/confirm-received`);
  expect(received.body).toMatchObject({ status: 'DELIVERED', driverContactSnapshot: { name: 'يوسف درويش' } });

  const driverShare = (await earned()) - before;
  // Income is a decimal number, and the difference of two such numbers can be off by a tiny
  // fraction; rounding brings it back to whole hundredths.
  const tenantShare = Math.round(((await income()) - incomeBefore) * 100);
  const { body: settlement } = await merchant('GET /api/merchant/settlements?range=24h');
  const storeShare = settlement.orders.find((entry: Json) => entry.id === id).payoutToStoreCents;
  const { taxMinor, totalMinor } = quote.pricing;
  expect(taxMinor).toBeGreaterThan(0);
  // Store, driver and operator share all that the customer pays except the tax. With a total of
  // 105 and a tax of 5, the three shares have to make 100. The check before it makes sure that
  // there is a tax to take off.
  expect(storeShare + driverShare + tenantShare).toBe(totalMinor - taxMinor);

  // The store earns its share of its own reduced price, and reads the whole reduction.
  const own = sandbox.world.stores.flatMap(({ products }) => products).find((one) => one.id === product.id);
  const { body: sold } = await merchant(`GET /api/merchant/orders/${id}`);
  expect(sold.payoutToStoreCents).toBe(storeShare);
  // The factor 0.8 touches the dish and not the extras; the store then gets 90 % of both. A dish
  // of 10,000 with extras of 1,000 gives (8,000 + 1,000) * 2 * 0.9 = 16,200. A precision of -3
  // allows a difference below 500, which leaves room for rounded prices.
  expect(storeShare).toBeCloseTo((((own?.priceMinor ?? 0) * 0.8 + extras) * 2 * 90) / 100, -3);
  const { itemsSubtotalMinor, discountMinor } = sold.customerPriceBreakdown;
  expect(itemsSubtotalMinor - discountMinor + taxMinor + sold.deliveryFeeCents).toBe(totalMinor);
  expect(discountMinor).toBe((product.originalPriceCents - product.priceCents) * 2);
});

test('the cash that direct requests are expected to bring is that of approved ones, until it has been collected', async () => {
  const sandbox = createSandbox();
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const read = async () => (await tenant('GET /api/tenant/direct-requests/accounting')).body;
  const before = await read();
  const toCome = before.requests.filter(({ accountingStatus }: Json) =>
    ['READY_FOR_COLLECTION', 'COLLECTION_PENDING'].includes(accountingStatus),
  );
  // The fixed number keeps the next check from passing on an empty list, where both sums would be
  // 0.
  expect(toCome).toHaveLength(4);
  expect(before.summary.expectedCodCents).toBe(sum(toCome, (request: Json) => request.codExpectedCents));

  const { id, updatedAt, codExpectedCents } = toCome.find(({ status }: Json) => status === 'DELIVERED');
  const collection = {
    action: 'collect_cod',
    expectedUpdatedAt: updatedAt,
    payload: { amountCents: codExpectedCents },
  };
  await tenant(`PATCH /api/tenant/direct-requests/${id}`, collection);
  const { summary } = await read();
  // Equal to this one amount, so nothing had been collected before.
  expect(summary.collectedCodCents).toBe(codExpectedCents);
  // Collecting moves an amount from one sum to the other. If 100 were expected and 30 are
  // collected, 70 + 30 has to make 100 again.
  expect(summary.expectedCodCents + summary.collectedCodCents).toBe(before.summary.expectedCodCents);
});

test('cash that is short is counted twice, and then no longer lies with the driver', async () => {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const cash = '/api/tenant/cod';
  // One round of handing over: open a batch, receive it with the given amount missing, let two
  // hours pass and read what has become of it. The pin given at the opening is sent along when the
  // cash is received.
  const handOver = async (missingMinor: number) => {
    const wanted = { driverId: 'driver-yousef', currencyCode: 'SYP', cashPointId: 'point-office' };
    const { batch, handoverPin: pin } = (await tenant(`POST ${cash}/remittance-batches`, wanted)).body;
    // The shortage is taken off what the batch expects at that moment, so the same shortage can
    // mean a different counted sum in a later round.
    const actualMinor = Number(batch.expectedMinor) - missingMinor;
    await tenant(`POST ${cash}/remittance-batches/${batch.id}/receive`, { pin, actualMinor });
    world.clock.moveBy(2 * HOUR);
    const { batches } = (await tenant(`GET ${cash}/overview`)).body;
    return batches.find(({ id }: Json) => id === batch.id).status;
  };
  // 200,000 is missing at the first count and 2,000 at the second. The two differ, so the second
  // does not confirm the first, and both batches are cancelled.
  expect(await handOver(200_000_00)).toBe('CANCELLED');
  expect(await handOver(2_000_00)).toBe('CANCELLED');
  // Cancelled batches leave the cash with the driver.
  expect(cashWith('driver-yousef', world)).toBeGreaterThan(0);
  // Another delivery meanwhile does not make it another difference.
  const last = world.orders.findLast(
    ({ driverId, steps }) => driverId !== 'driver-yousef' && steps.at(-1)?.status === 'DELIVERED',
  );
  // Gives him one more cash delivery by writing to the record itself. The shortage in the next
  // round is 2,000 as in the round before, and this time it is accepted.
  Object.assign(last ?? {}, { driverId: 'driver-yousef', paymentMethod: 'COD' });
  expect(await handOver(2_000_00)).toBe('CLOSED');
  // Zero even though 2,000 were missing: closing the batch takes the shortage off him as well.
  expect(cashWith('driver-yousef', world)).toBe(0);
});

test('whoever may only answer tickets reads neither customers nor direct requests, and sets no fee', async () => {
  const sandbox = createSandbox();
  const maya = sandbox.world.accounts.find(({ id }) => id === 'tenant2');
  // The list replaces the account's permissions as a whole, so nothing but tickets is left to it.
  Object.assign(maya ?? {}, { permissions: ['manage:tickets'] });
  const tenant = await person(sandbox, 'tenant2', 'TENANT_ADMIN');
  const fee = { type: 'FIXED', value: 1, currency: 'SYP', expectedUpdatedAt: '' };
  const quote = { action: 'quote', expectedUpdatedAt: '', payload: { baseQuoteAmountCents: 1 } };
  for (const [request, body] of [
    ['GET /api/tenant/customers'],
    ['GET /api/tenant/customers/customer-layla'],
    ['GET /api/tenant/direct-requests'],
    ['GET /api/tenant/direct-requests/request-1'],
    ['PATCH /api/tenant/direct-requests/request-1', quote],
    ['PATCH /api/tenant/direct-requests/settings', fee],
  ] as const) {
    // The request is compared along with the status, so that a failure says which one it was.
    expect([request, (await tenant(request, body)).status]).toEqual([request, 403]);
  }

  // New rights count from the next request on, without signing in again: `tenant` is still the
  // person from above.
  Object.assign(maya ?? {}, { permissions: tenantRoleDefaultPermissions.TENANT_FINANCE });
  const settings = 'PATCH /api/tenant/direct-requests/settings';
  const expectedUpdatedAt = sandbox.world.requestSettings.updatedAt;
  expect(await tenant(settings, { ...fee, expectedUpdatedAt })).toMatchObject({ status: 200 });
});

test('statements, earnings and totals are the same money', async () => {
  const sandbox = createSandbox();
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const driver = await person(sandbox, 'driver', 'DRIVER');
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');

  const { body: year } = await merchant('GET /api/merchant/settlements?range=1y');
  const { summary, orders, settlements } = year;
  // Without this, sums that are all 0 would agree too.
  expect(summary.merchantNetAmountCents).toBeGreaterThan(0);
  expect(sum(orders, (one: Json) => one.payoutToStoreCents)).toBe(summary.merchantNetAmountCents);
  expect(sum(settlements, (one: Json) => one.totals.merchantNetAmountCents)).toBe(summary.merchantNetAmountCents);

  const { body: rows } = await tenant('GET /api/tenant/settlements');
  const own = rows.stores.find((row: Json) => row.storeId === 'store-yasmin');
  // The operator reads whole units and the store hundredths.
  expect(own.merchantNetAmount * 100).toBe(summary.merchantNetAmountCents);
  const { body: income } = await tenant('GET /api/tenant/income');
  expect(sum(rows.stores, (row: Json) => row.merchantNetAmount)).toBe(income.summary.totalToPayStores);

  const { body: report } = await merchant('GET /api/merchant/reports/driver-activity?range=1y');
  const [carried] = report.live.totals.currencyTotals;
  expect(carried.netToStoreMinor).toBe(String(summary.merchantNetAmountCents));

  const { kpis, charts } = (await tenant('GET /api/tenant/reports?range=1y')).body;
  expect(sum(charts.merchantBreakdown, (one: Json) => one.value)).toBe(kpis.totalRevenue);
  expect(sum(charts.timeSeries, (one: Json) => one.revenue)).toBe(kpis.totalRevenue);

  const { body: payouts } = await driver('GET /api/driver/payouts');
  const { body: earnings } = await driver('GET /api/driver/earnings');
  // Earnings that are on no payout yet are left out, for the payouts cannot contain them.
  const isPaidFor = ({ statementId }: Json) => payouts.some((one: Json) => one.id === statementId);
  expect(sum(earnings.filter(isPaidFor), (one: Json) => one.amount) * 100).toBe(
    sum(payouts, (one: Json) => one.totalDueCents),
  );

  const paid = payouts.find((one: Json) => one.status === 'WAITING_APPROVAL');
  const confirmed = await driver(`PATCH /api/driver/payouts/${paid.id}/confirm-received`);
  // Confirming changes the status and must leave the amount alone.
  expect(confirmed.body).toMatchObject({ id: paid.id, status: 'PAID_CONFIRMED', totalDueCents: paid.totalDueCents });
});

test('a store works for a second operator, whose orders are kept apart', async () => {
  const sandbox = createSandbox();
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const operator = await person(sandbox, 'tenant-homs', 'TENANT_ADMIN');
  const links = '/api/merchant/tenant-relationships';
  // Switches the operator for whom the store is working. The merchant's later requests do not name
  // one, so their answers depend on the last switch.
  const open = (tenantId: string) => merchant(`POST ${links}/workspace`, { tenantId });
  const desk = async () => (await merchant('GET /api/orders?merchantId=store-yasmin')).body;

  expect(await open('tenant-homs')).toMatchObject({ status: 403 });
  expect(await merchant(`POST ${links}`, { tenantIds: ['tenant-homs'] })).toMatchObject({ status: 200 });
  const [request] = (await operator('GET /api/tenant/merchant-relationships')).body.requests;
  const answer = { decision: 'APPROVED', markup: { mode: 'DEFAULT' } };
  await operator(`POST /api/tenant/merchant-relationships/${request.id}/review`, answer);

  expect((await desk()).length).toBeGreaterThan(0);
  expect(await open('tenant-homs')).toMatchObject({ body: { success: true, tenant: { id: 'tenant-homs' } } });
  // The same request found orders just before the switch; those of the first operator no longer
  // show.
  expect(await desk()).toEqual([]);

  expect((await operator('GET /api/tenant/merchants')).body.merchants).toMatchObject([{ id: 'store-yasmin' }]);
  const terms = async (one: typeof operator) => (await one('GET /api/tenant/merchants/store-yasmin')).body.editor;
  const first = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  // Kept to show below that the second operator's terms leave the first one's as they were.
  const before = await terms(first);
  const { version } = await terms(operator);
  const agreed = { status: 'ACTIVE', deliveryRate: { type: 'FIXED', value: 9000 } };
  await operator('PATCH /api/tenant/merchants/store-yasmin', { ...agreed, expectedVersion: version });
  expect(await terms(operator)).toMatchObject(agreed);
  expect(await terms(first)).toEqual(before);

  const items = [{ name: 'Soup', quantity: 1, priceCents: 2_000_000 }];
  const written = { merchantId: 'store-yasmin', customerName: 'Rima', address: 'Main Street', priority: 'low', items };
  const { body: order } = await operator('POST /api/tenant/orders', written);
  expect(await desk()).toMatchObject([{ id: order.id, tenantId: 'tenant-homs' }]);
  const question = { subject: 'Soup', description: 'Which one?', category: 'ORDER', priority: 'low' };
  await merchant('POST /api/merchant/support/tickets', question);
  expect((await operator('GET /api/tenant/support/tickets')).body.tickets).toMatchObject([{ subject: 'Soup' }]);

  // The rest of the order's life is written into the record, without requests of a driver: first a
  // delivery by the store's own driver, for the reports, then the DELIVERED step, which brings the
  // order into the settlement.
  const delivered = sandbox.world.orders.find(({ id }) => id === order.id);
  const byOwnDriver = { membershipId: '', driverId: '', mode: 'DIRECT_TO_DRIVER', assignedAt: order.createdAt };
  Object.assign(delivered ?? {}, { ownDeliveries: [byOwnDriver] });
  const carried = async (one: typeof operator) =>
    (await one('GET /api/own-driver-reports')).body.rows.some(({ orderId }: Json) => orderId === order.id);
  expect([await carried(operator), await carried(first)]).toEqual([true, false]);
  delivered?.steps.push({ status: 'DELIVERED', at: sandbox.world.clock.text(), by: 'DRIVER' });
  const weeks = async () => (await merchant('GET /api/merchant/settlements?range=30d')).body.settlements;
  // 90 % of 2,000,000 is 1,800,000. A count of one order shows that those of the first operator
  // are not added in.
  expect(await weeks()).toMatchObject([{ totals: { ordersCount: 1, merchantNetAmountCents: 1_800_000 } }]);
  await open('tenant-damascus');
  // Back with the first operator, the id has the year right after the store's id.
  expect((await weeks())[0].id).toMatch(/^store-yasmin-\d{4}/);
});

test('whoever has to do something is told, and the message names the record', async () => {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const support = await person(sandbox, 'support', 'SUPPORT');
  // The newest message comes first, so index 0 below is the one that the step just before has
  // caused.
  const newsOf = async (one: typeof customer, role: string) => (await one(`GET /api/${role}/notifications`)).body;

  const wanted = { title: 'Keys', description: 'Two copies', deliveryAddress: 'Mezzeh', phone: '0944000111' };
  const { id: directRequestId, updatedAt } = (await customer('POST /api/customer/direct-requests', wanted)).body;
  expect((await newsOf(operator, 'tenant'))[0].data).toEqual({ directRequestId });
  const quote = { action: 'quote', expectedUpdatedAt: updatedAt, payload: { baseQuoteAmountCents: 4_500_000 } };
  await operator(`PATCH /api/tenant/direct-requests/${directRequestId}`, quote);
  expect((await newsOf(customer, 'customer'))[0].data).toEqual({ directRequestId });

  const statement = statementsOf(world, 'store-yasmin').find(({ stage }) => stage === 'ISSUED');
  const statementId = statement?.id ?? '';
  const settlements = '/api/finance/v2/manual-settlements';
  await operator(`POST ${settlements}/prepare`, { statementId });
  const transfer = {
    allocations: [{ statementId, amountMinor: '100000' }],
    currency: 'SYP',
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    idempotencyKey: 'one-transfer-in-cash',
    paymentReference: 'CASH-1',
  };
  await operator(`POST ${settlements}/transfers`, transfer);
  expect((await newsOf(merchant, 'merchant'))[0]).toMatchObject({ tenantId: 'tenant-damascus', data: { statementId } });
  // `reportId` is put together here from the statement's id and the number of the transfer, the
  // first one.
  const decision = {
    reportId: `${statementId}-transfer-1`,
    action: 'DISPUTE',
    reason: 'Nobody was here',
    actualCurrency: 'SYP',
    actualTotalMinor: '100000',
    receivingAccountId: null,
    idempotencyKey: 'one-answer-to-the-transfer',
  };
  await merchant(`POST ${settlements}/receipts`, decision);
  expect((await newsOf(operator, 'tenant'))[0]).toMatchObject({ title: 'اعتُرض على تحويلك', data: { statementId } });

  const question = { subject: 'Cold soup', description: 'It came cold.' };
  let ticket = (await customer('POST /api/customer/support/tickets', question)).body;
  // Keeps the ticket from each answer, because the next change has to carry its new `updatedAt`.
  const change = async (one: typeof customer, role: string, body: object) => {
    const path = `PATCH /api/${role}/tickets/${ticket.id}`;
    ticket = (await one(path, { expectedUpdatedAt: ticket.updatedAt, ...body })).body;
  };
  const solve = () => change(support, 'support', { status: 'RESOLVED', resolutionNotes: 'Refunded' });
  await solve();
  // The customer's note opens the solved ticket again, so that it can be solved a second time.
  await change(customer, 'customer/support', { updateNote: 'Nothing came back.' });
  expect(ticket.status).toBe('OPEN');
  await solve();
  const solved = (await newsOf(customer, 'customer')).filter(({ data }: Json) => data.ticketId === ticket.id);
  // Each solution needs an id of its own. With a shared one, the second would count as told and
  // read already.
  expect(new Set(solved.map(({ id }: Json) => id)).size).toBe(2);
});

test('a colleague’s change is not written over', async () => {
  const merchant = await person(createSandbox(), 'merchant', 'MERCHANT');
  const read = async () => (await merchant('GET /api/merchant/products')).body;
  const seen = await read();
  const [product] = seen.products;
  // Takes the version of the catalogue and that of the product separately, so that one can be
  // stale while the other is fresh.
  const change = (price: string, catalogue: Json, { updatedAt }: Json) =>
    merchant(`PATCH /api/merchant/products/${product.id}`, {
      name: product.name,
      price,
      description: '',
      isActive: true,
      categoryId: product.categoryId,
      expectedCatalogVersion: catalogue.catalogVersion,
      expectedUpdatedAt: updatedAt,
    });

  expect(await change('12.5', seen, product)).toMatchObject({ status: 200, body: { product: { priceMinor: 1250 } } });
  expect(await change('99', seen, product)).toMatchObject({ status: 409 });
  // The catalogue is fresh here and the product's version still the old one, which is enough for
  // 409.
  expect(await change('99', await read(), product)).toMatchObject({ status: 409 });
  expect((await read()).products[0]).toMatchObject({ priceDecimal: '12.5', priceMinor: 1250 });
});

test.each([
  ['merchant', 'MERCHANT', 'GET /api/orders?merchantId=store-qasioun', 403],
  ['merchant', 'MERCHANT', 'POST /api/merchant/settlements/store-qasioun-2026-01-03/confirm', 403],
  ['driver2', 'DRIVER', 'GET /api/driver/orders/ORD-26010361', 403],
  ['customer2', 'CUSTOMER', 'GET /api/customer/orders/ORD-26010369', 403],
  ['customer', 'CUSTOMER', 'GET /api/tenant/income', 403],
  ['tenant2', 'TENANT_ADMIN', 'GET /api/tenant/income', 403],
  ['tenant2', 'TENANT_ADMIN', 'POST /api/tenant/users', 403],
  ['tenant-homs', 'TENANT_ADMIN', 'GET /api/tenant/orders/ORD-26010361', 403],
  ['customer-suspended', 'CUSTOMER', 'GET /api/customer/orders', 403],
  ['customer2', 'CUSTOMER', 'GET /api/delivery-proof/ORD-26010369', 403],
  ['merchant2', 'MERCHANT', 'GET /api/delivery-proof/ORD-26010369', 403],
  ['merchant', 'MERCHANT', 'GET /api/delivery-proof/ORD-26010369', 200],
  ['merchant-pending', 'MERCHANT', 'GET /api/merchant/products', 403],
  ['customer', 'CUSTOMER', 'POST /api/customer/direct-requests', 422],
])('%s as %s: %s gives %i', async (name, role, request, status) => {
  // A new sandbox for each row, so no row sees what another has changed.
  const send = await person(createSandbox(), name, role);
  // Each POST has an empty body. The 403 rows among them show that rights are checked before the
  // content, and the 422 row what happens when the rights are there and the content is missing.
  expect(await send(request, request.startsWith('POST') ? {} : undefined)).toMatchObject({ status });
});

test('a picture is kept and served again; what is too large or no picture is refused', async () => {
  const sandbox = createSandbox();
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const upload = (bytes: Uint8Array<ArrayBuffer>, type: string) => {
    const form = new FormData();
    form.append('file', new Blob([bytes], { type }), 'picture');
    return merchant('POST /api/merchant/uploads/product-image', form);
  };
  const { body } = await upload(new Uint8Array([1, 2, 3]), 'image/png');
  // Asked of the app itself, without the merchant's session.
  const served = await sandbox.app.request(body.url);
  expect(served.headers.get('content-type')).toBe('image/png');
  expect([...new Uint8Array(await served.arrayBuffer())]).toEqual([1, 2, 3]);
  expect(await upload(new Uint8Array([1]), 'application/pdf')).toMatchObject({ status: 415 });
  // Six megabytes of zeros declared as a PNG: the type is accepted, so the size is the reason for
  // the refusal.
  expect(await upload(new Uint8Array(6 * 1024 * 1024), 'image/png')).toMatchObject({ status: 413 });
});
