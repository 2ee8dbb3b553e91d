/** @jest-environment node */
import type { DeliveryFeePolicy } from '../../src/tenant/pricing/deliveryPolicy.ts';
import { type Json, person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';
import { priceTrip } from './deliveryFee.ts';
import { platformPolicy } from './deliveryPolicies.ts';
import { usualConfiguration } from './lines.ts';

/**
 * Two tests below declare their own path for a store. The save helper still uses this one.
 */
const path = '/api/tenant/delivery-pricing';

/**
 * Starts a fresh sandbox for each call and puts one piece from each named store into the
 * customer's cart. Without store ids nothing is added, which suits tests that look at store cards
 * or offers alone.
 */
async function shoppingUnderPolicy(...storeIds: string[]) {
  const sandbox = createSandbox();
  const { world } = sandbox;
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  for (const store of world.stores.filter(({ id }) => storeIds.includes(id))) {
    const product = store.products.find(({ isActive }) => isActive);
    if (!product) throw new Error('The store sells nothing.');
    // Each new line must name the state of the cart that it builds on, so the cart is read again
    // in every turn of the loop.
    const { updatedAt } = (await customer('GET /api/customer/cart')).body;
    // The usual configuration picks the first size and the required number of choices per group,
    // since configure refuses a product whose required choices are missing.
    const line = {
      ...usualConfiguration(product),
      productId: product.id,
      quantity: 1,
      expectedCartUpdatedAt: updatedAt,
    };
    await customer('POST /api/customer/cart/items', line);
  }
  // The operator starts with seven versions of its own, so a first save expects 7 and creates
  // version 8. The policy is the platform's with the given changes, not the last saved one, so
  // changes from earlier saves do not carry over. Whatever stands in `more` wins over the
  // defaults, which is how a test selects another scope, version or start.
  const save = (policy: Partial<DeliveryFeePolicy>, more: object = {}) => {
    const place = { scope: 'TENANT', scopeId: null, expectedVersion: 7, effectiveFrom: world.clock.text() };
    return operator(`PATCH ${path}`, { ...place, policy: { ...platformPolicy, ...policy }, ...more });
  };
  const quote = async (): Promise<Json> => (await customer('POST /api/customer/checkout/quote', {})).body;
  const fee = async () => (await quote()).pricing.deliveryFeeMinor;
  return { world, operator, customer, save, quote, fee };
}

test.each([['store-yasmin'], ['store-yasmin', 'store-hara']])(
  'what is saved is what customers pay: %s %s',
  async (...stores) => {
    const { world, operator, customer, save, quote } = await shoppingUnderPolicy(...stores);
    // Taken before the preview, to show below that a preview leaves the customer's price alone.
    const before = await quote();
    const policy = { ...platformPolicy, baseFeeMinor: 21_000_00 };
    const [home] = world.addresses;
    const { body: preview } = await operator(`POST ${path}/preview`, {
      policy,
      scope: 'TENANT',
      scopeId: null,
      merchantIds: stores,
      destinationZoneId: 'zone-mezzeh',
      destination: { lat: home?.latitude, lng: home?.longitude },
    });
    expect((await quote()).pricing).toEqual(before.pricing);

    expect((await save(policy)).status).toBe(200);
    const { pricing, deliveryRouteQuote } = await quote();
    // The base fee rises from 8_000_00 to 21_000_00 and all else stays equal, so the fee must rise
    // by exactly 13_000_00, with one store or two.
    expect(pricing.deliveryFeeMinor).toBe(before.pricing.deliveryFeeMinor + 13_000_00);
    expect(preview.quote.totalMinor).toBe(pricing.deliveryFeeMinor);
    expect(deliveryRouteQuote).toMatchObject({ policyVersion: 8, totalMinor: pricing.deliveryFeeMinor });

    const { distanceMeters } = deliveryRouteQuote;
    // planTrip counts one pickup per store, so the simulation must use the same number for both to
    // reach the same price.
    const counts = { merchantCount: stores.length, pickupCount: stores.length };
    const { body: simulation } = await operator(`POST ${path}/preview`, { policy, distanceMeters, ...counts });
    expect(simulation.price.totalMinor).toBe(pricing.deliveryFeeMinor);

    // A store card shows the fee for that store alone, so it can be compared with the quote only
    // when the basket has one store.
    if (stores.length > 1) return;
    const { body: cards } = await customer('GET /api/customer/stores');
    const card = cards.find(({ id }: Json) => id === stores[0]);
    // Cards state whole pounds and quotes state minor units, a hundred to the pound.
    expect(card.deliveryFee * 100).toBe(pricing.deliveryFeeMinor);
  },
);

test('a version begins at its time, an old one cannot be replaced, and the closest policy counts', async () => {
  const { world, operator, save, fee } = await shoppingUnderPolicy('store-yasmin');
  const [free, usual] = [{ mode: 'FIXED', baseFeeMinor: 9_000_00 } as const, await fee()];
  const inAnHour = new Date(world.clock.now() + 3_600_000).toISOString();
  // Version 8 is stored at once but starts in an hour. Until then it is the latest, while version
  // 7 stays effective and sets the price.
  expect((await save(free, { effectiveFrom: inAnHour })).body).toMatchObject({
    effective: { version: 7 },
    latest: { version: 8 },
  });
  expect(await fee()).toBe(usual);
  world.clock.moveBy(3_600_000);
  expect(await fee()).toBe(9_000_00);

  // Each text completes `?scope=` in the request below, so it begins with the scope and adds the
  // scopeId as a second parameter.
  const places = ['CITY&scopeId=city-damascus', 'ZONE&scopeId=zone-mezzeh', 'MERCHANT&scopeId=store-yasmin'];
  for (const place of places) {
    // A place without a policy shows the one that customers pay there, as the start for its first own.
    const { body } = await operator(`GET ${path}?scope=${place}`);
    expect(body).toMatchObject({ latest: null, effective: { policy: { baseFeeMinor: 9_000_00 } } });
  }

  // This save still expects version 7 while the latest is 8. The version is compared before the
  // platform's limits, hence 409.
  expect((await save({ baseFeeMinor: 1_000_00 })).status).toBe(409);
  const next = { expectedVersion: 8 };
  // With the right version the platform's rules decide: this fee falls outside the permitted
  // range, and the field in the next save is locked.
  expect((await save({ baseFeeMinor: 999_99 }, next)).status).toBe(422);
  expect((await save({ merchantOwnedDriverAllowed: true }, next)).status).toBe(422);
  // Versions are counted per place, so the store's first policy expects 0 although the operator
  // already has eight.
  const ofStore = { scope: 'MERCHANT', scopeId: 'store-yasmin', expectedVersion: 0 };
  await save({ ...free, baseFeeMinor: 6_000_00 }, ofStore);
  expect(await fee()).toBe(6_000_00);
  // An inactive policy steps aside instead of blocking delivery: the fee goes back from the
  // store's 6_000_00 to the operator's 9_000_00.
  await save({ ...free, status: 'INACTIVE' }, { ...ofStore, expectedVersion: 1 });
  expect(await fee()).toBe(9_000_00);
  // Once the operator's own policy is inactive too, the fixed fee from its pricing settings
  // applies.
  await save({ status: 'INACTIVE' }, { expectedVersion: 8 });
  expect(await fee()).toBe(world.pricingSettings.get('tenant-damascus')?.fixedDeliveryFeeMinor);

  const { body: first } = await operator(`GET ${path}?scope=TENANT`);
  // The first page ends at version 5, so this request asks for versions below 5. The joined pages
  // prove that none is lost or repeated at the boundary.
  const { body: rest } = await operator(`GET ${path}?scope=TENANT&beforeVersion=${first.nextBeforeVersion}`);
  const versions = [...first.history, ...rest.history].map(({ version }) => version);
  expect(versions).toEqual([9, 8, 7, 6, 5, 4, 3, 2, 1]);
  expect(rest.nextBeforeVersion).toBeNull();
});

test('a price for a street is charged there, and not in the rest of its quarter', async () => {
  const { world, save, fee } = await shoppingUnderPolicy('store-yasmin');
  const usual = await fee();
  const ofStreet = { scope: 'AREA', scopeId: 'street-mezzeh-1', expectedVersion: 0 };
  await save({ mode: 'FIXED', baseFeeMinor: 5_500_00 }, ofStreet);
  // The customer's address does not name the street yet, so the price for the street must not
  // reach it.
  expect(await fee()).toBe(usual);
  // This changes the address inside the world itself, so the next quote sees the street without
  // any request to save it.
  Object.assign(world.addresses[0]?.geography ?? {}, { streetId: 'street-mezzeh-1' });
  expect(await fee()).toBe(5_500_00);
});

test('free delivery is not promised where the operator has forbidden it', async () => {
  const { customer, save } = await shoppingUnderPolicy();
  // Collects both places where free delivery is promised: the stores with such an offer among the
  // deals, and the messages about one promotion. An empty list therefore means that neither shows
  // it.
  const promised = async () => {
    const { body } = await customer('GET /api/customer/deals?explore=true');
    const offers = [...body.featuredDeals, ...body.deals.flatMap(({ promotions }: Json) => promotions)];
    const messages: Json[] = (await customer('GET /api/customer/notifications')).body;
    return [
      ...offers.filter(({ type }: Json) => type === 'FREE_DELIVERY').map(({ merchantId }: Json) => merchantId),
      ...messages.filter(({ data }) => data.promotionId === 'offer-coffee').map(({ id }) => id),
    ];
  };
  // The list may hold more than these two. They show that there is a promise to withdraw, without
  // which the empty list below would prove nothing.
  expect(await promised()).toEqual(expect.arrayContaining(['store-nawfara', 'customer-offer-coffee']));
  await save({ freeDeliveryPromotionsAllowed: false });
  expect(await promised()).toEqual([]);
});

test('a fee is agreed with a store only when the operator changes it, and a policy of the store replaces it', async () => {
  const { operator, customer, save, fee } = await shoppingUnderPolicy('store-yasmin');
  const path = '/api/tenant/merchants/store-yasmin';
  const opened = async () => (await operator(`GET ${path}`)).body;
  // The form goes back whole with the change laid over it. Its version is taken out and sent as
  // expectedVersion, so a form opened before another save is refused.
  const saveForm = async (change: object, { version: expectedVersion, ...form }: Json) =>
    (await operator(`PATCH ${path}`, { ...form, ...change, expectedVersion })).status;
  // Opens the store again before each save, so the version is current and the save must succeed.
  const saveStore = async (change: object) => expect(await saveForm(change, (await opened()).editor)).toBe(200);

  // Kept until after the next save, to serve as the outdated form that gets 409.
  const { editor: older } = await opened();
  // Saving the form unchanged must not turn the displayed fee into an agreed one. If it did, the
  // rise of 1_000_00 in the operator's base fee below would not reach this store.
  await saveStore({});
  const usual = await fee();
  await save({ baseFeeMinor: 9_000_00 });
  expect(await fee()).toBe(usual + 1_000_00);
  expect(await saveForm({ codEnabled: false }, older)).toBe(409);

  await saveStore({ deliveryRate: { type: 'PERCENT', value: 10 } });
  const ofStore = { scope: 'MERCHANT', scopeId: 'store-yasmin', expectedVersion: 0 };
  await save({ mode: 'FIXED', baseFeeMinor: 6_000_00 }, ofStore);
  // Saves the form while a policy of the store is in force. The agreed 10 percent must survive in
  // the editor, and the fixed 6_000 of the policy must not be written over it.
  await saveStore({ codEnabled: false });
  expect(await opened()).toMatchObject({
    editor: { deliveryRate: { type: 'PERCENT', value: 10 } },
    delivery: { current: { type: 'FIXED', value: 6_000 } },
  });
  const { body: cards } = await customer('GET /api/customer/stores');
  expect(cards.find(({ id }: Json) => id === 'store-yasmin')).toMatchObject({ deliveryFee: 6_000 });
  expect(await fee()).toBe(6_000_00);

  await save({ status: 'INACTIVE' }, { ...ofStore, expectedVersion: 1 });
  // With the store's policy inactive the agreed rate counts again, and an agreed fee of 0 is a
  // real price here, not a missing one.
  await saveStore({ deliveryRate: { type: 'FIXED', value: 0 } });
  expect(await fee()).toBe(0);
});

// A fee of 0 at creation means that nothing was agreed, so the operator's 8_000 applies, unlike a
// 0 that is saved later in the store's form. A fee of 5_500 is kept.
test.each([
  [0, 8_000],
  [5_500, 5_500],
])('a store that was created with a fee of %i delivers for %i', async (value, charged) => {
  const { operator, customer, save } = await shoppingUnderPolicy();
  // A fixed mode takes distance out of the price, so the expected 8_000 is the plain base fee.
  await save({ mode: 'FIXED' });
  const { body } = await operator('POST /api/tenant/merchants', {
    name: 'Nada',
    storeCategoryId: 'coffee',
    ownerName: 'Nada',
    ownerEmail: 'nada@devid.example',
    status: 'ACTIVE',
    zoneIds: ['zone-mezzeh'],
    deliveryRate: { type: 'FIXED', value },
  });
  const { id } = body.merchant;
  expect((await operator(`GET /api/tenant/merchants/${id}`)).body.delivery.current.value).toBe(charged);
  const { body: cards } = await customer('GET /api/customer/stores');
  expect(cards.find((card: Json) => card.id === id)).toMatchObject({ outOfRangeReason: null, deliveryFee: charged });
});

// Each row names the change, the area it closes, and where the address lies. In the first row the
// address names just the street as its area, so closing the area around it has to reach down to
// the street.
test.each([
  ['the area around it is switched off', 'PATCH', 'area-mezzeh', { areaId: 'street-mezzeh-1' }],
  ['its area is archived', 'DELETE', 'area-mezzeh', { areaId: 'area-mezzeh' }],
  ['its street is switched off', 'PATCH', 'street-mezzeh-1', { areaId: 'area-mezzeh', streetId: 'street-mezzeh-1' }],
])('nobody can order to an address once %s', async (_, method, closed, place) => {
  const { world, operator, customer, quote } = await shoppingUnderPolicy('store-yasmin');
  Object.assign(world.addresses[0]?.geography ?? {}, place);
  // The address must be open for orders first, or the refusal below could have another cause.
  expect(await quote()).toMatchObject({ checkoutAvailable: true });
  const change = method === 'PATCH' ? { isActive: false } : undefined;
  expect((await operator(`${method} /api/tenant/geo/areas/${closed}`, change)).status).toBe(200);

  expect(await quote()).toMatchObject({ checkoutAvailable: false });
  const { body: cards } = await customer('GET /api/customer/stores');
  // Every card is judged against the same address, so not one store may accept orders, not just
  // the one in the basket.
  expect(cards.filter(({ canOrder }: Json) => canOrder)).toEqual([]);
});

// Each row gives the places written into the form, the area of the address, and whether the store
// delivers there. An empty zoneIds means the whole city as long as a city is left. With cityIds
// empty too, nothing is served.
test.each([
  ['a neighbourhood that was added later is served', {}, 'area-new', true],
  ['a neighbourhood that was unchecked is not served', { zoneIds: ['zone-malki'] }, 'area-mezzeh', false],
  ['a city without checked neighbourhoods is served as a whole', { zoneIds: [] }, 'area-mezzeh', true],
  ['a store without any place delivers nowhere', { zoneIds: [], cityIds: [] }, undefined, false],
])('once the form of a store is saved, %s', async (_, places, areaId, delivers) => {
  const { world, operator, customer } = await shoppingUnderPolicy();
  const path = '/api/tenant/merchants/store-yasmin';
  const { version: expectedVersion, ...form } = (await operator(`GET ${path}`)).body.editor;
  expect(await operator(`PATCH ${path}`, { ...form, ...places, expectedVersion })).toMatchObject({ status: 200 });
  const [mezzeh] = world.areas;
  // The new area is a copy with another id, added after the form was saved, so the saved form
  // cannot have listed it.
  if (mezzeh) world.areas.push({ ...mezzeh, id: 'area-new' });
  // Object.assign also copies undefined, so the street is cleared and the last row leaves the
  // address without an area.
  Object.assign(world.addresses[0]?.geography ?? {}, { areaId, streetId: undefined });
  const { body: cards } = await customer('GET /api/customer/stores');
  expect(cards.find(({ id }: Json) => id === 'store-yasmin').canOrder).toBe(delivers);
});

test('where a policy has no price, nothing can be ordered, and the store says so before the checkout', async () => {
  const { customer, save, quote } = await shoppingUnderPolicy('store-yasmin');
  // The platform's policy brings no zone price that fits this trip, so priceTrip finds none and
  // the quote has a null fee instead of 0.
  await save({ mode: 'ZONE_BASED' });
  const refused = await quote();
  expect(refused).toMatchObject({ checkoutAvailable: false, pricing: { deliveryFeeMinor: null } });
  const { body: cards } = await customer('GET /api/customer/stores');
  const card = cards.find(({ id }: Json) => id === 'store-yasmin');
  // The card must give the same reason as the quote, so the customer learns it before the
  // checkout.
  expect(card).toMatchObject({ canOrder: false, outOfRangeReason: refused.reason });
  // Both ends are in one zone: planTrip takes the origin from the store's quarter and the
  // destination from the area of the address.
  const zonePrices = [{ originZoneId: 'zone-mezzeh', destinationZoneId: 'zone-mezzeh', feeMinor: 7_000_00 }];
  await save({ mode: 'ZONE_BASED', zonePrices }, { expectedVersion: 8 });
  expect(await quote()).toMatchObject({ checkoutAvailable: true, pricing: { deliveryFeeMinor: 7_000_00 } });
});

const trip = { distanceMeters: 2_300, merchantCount: 1, pickupCount: 1 };
// Each row lays its changes over the platform's policy and over a trip of 2_300 metres. The fixed
// fee of 8_000_00 is raised to a minimum of 9_000_00, cut to a maximum of 7_200_00, or lowered by
// an adjustment of 2_000_00 to 6_000_00. In the last row the trip is longer than the permitted
// 2_000 metres, so there is no price at all.
test.each<[Partial<DeliveryFeePolicy>, Partial<typeof trip>, number | undefined]>([
  [{}, {}, 10_000_00],
  [{}, { distanceMeters: 900 }, 8_000_00],
  [{ mode: 'DISTANCE_PROPORTIONAL' }, {}, 9_500_00],
  [{ mode: 'DISTANCE_PROPORTIONAL', roundingMethod: 'DOWN' }, {}, 9_000_00],
  [{ mode: 'FIXED' }, {}, 8_000_00],
  [{ mode: 'FIXED', minimumFeeMinor: 9_000_00 }, {}, 9_000_00],
  [{ mode: 'FIXED', maximumFeeMinor: 7_200_00 }, {}, 7_200_00],
  [{ mode: 'FIXED', zoneAdjustmentMinor: -2_000_00 }, {}, 6_000_00],
  [{ mode: 'FIXED' }, { merchantCount: 2, pickupCount: 3 }, 12_000_00],
  [{ maximumDistanceMeters: 2_000 }, {}, undefined],
])('%j over %j costs %j', (policy, way, totalMinor) => {
  expect(priceTrip({ ...platformPolicy, ...policy }, { ...trip, ...way })?.totalMinor).toBe(totalMinor);
});
