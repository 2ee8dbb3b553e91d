/** @jest-environment node */
import { areaPageSchema, areaSchema } from '../../src/accounts/geography/areas.ts';
import { pointOf } from '../checkout/addresses.ts';
import { person } from '../server/inTests.ts';
import { createSandbox } from '../server/sandbox.ts';

// Follows one operator and one customer through a single sandbox, so the steps depend on each
// other: later totals count what earlier steps have created, archived or restored. The customer's
// view is read again after each change to show that it follows the operator's areas.
test('an operator lays out a quarter, archives it with all that is inside, and takes it back from the outside in', async () => {
  const sandbox = createSandbox();
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const customer = await person(sandbox, 'customer', 'CUSTOMER');
  const areas = '/api/tenant/geo/areas';
  const list = async (query = '') =>
    areaPageSchema.parse((await tenant(`GET ${areas}?page=1&pageSize=20${query}`)).body);
  const offered = async () =>
    (await customer('GET /api/customer/geography/areas?placeId=place-damascus&parentId=area-mezzeh')).body.total;

  const before = await offered();
  const body = {
    cityId: 'city-damascus',
    nameAr: 'الحي الجنوبي',
    kind: 'SUBZONE',
    parentId: 'area-mezzeh',
    sortOrder: 9,
  };
  const added = areaSchema.parse((await tenant(`POST ${areas}`, body)).body);
  // The same body again has the same city, parent and name as a live area, which is what makes it
  // a duplicate.
  expect(await tenant(`POST ${areas}`, body)).toMatchObject({
    status: 409,
    body: { code: 'DUPLICATE_AREA_IN_PARENT' },
  });
  // The list is sorted by sortOrder, and the 9 puts the new area behind the streets, whose numbers
  // start at 0.
  expect((await list('&ancestorId=area-mezzeh')).items.at(-1)).toEqual(added);
  expect(await offered()).toBe(before + 1);

  // A quarter of its own is a zone to which a delivery can have a price.
  const quarter = { ...body, nameAr: 'حي الزهور', kind: 'NEIGHBORHOOD', parentId: undefined };
  const { id } = (await tenant(`POST ${areas}`, quarter)).body;
  const zones = (await tenant('GET /api/tenant/geo?page=1&q=الزهور')).body.zones;
  expect(zones).toMatchObject([{ id: id.replace('area-', 'zone-'), name: 'حي الزهور' }]);

  // Whoever lives there can order without telling a position.
  const stores = async (placeId: string) => {
    const place = {
      label: 'HOME',
      street: 'شارع الورد',
      city: 'دمشق',
      countryCode: 'SY',
      latitude: null,
      longitude: null,
    };
    // The area stays the same in both calls and just the place differs, so the missing stores for
    // place-aleppo come from the place.
    const geography = { governorateId: 'gov-damascus', placeId, areaId: id };
    const { address } = (await customer('POST /api/customer/addresses', { ...place, geography, isDefault: false }))
      .body;
    // A driver is not sent to the middle of the town instead.
    expect(pointOf(address)).toBeNull();
    await customer('POST /api/customer/location', { addressId: address.id });
    return (await customer('GET /api/customer/stores?available=true')).body.length;
  };
  expect(await stores('place-damascus')).toBeGreaterThan(0);
  expect(await stores('place-aleppo')).toBe(0);

  await tenant(`DELETE ${areas}/area-mezzeh`);
  expect(await offered()).toBe(0);
  // The quarter itself, the areas offered before and the added one are archived together, hence
  // before + 2.
  expect((await list('&archived=true')).total).toBe(before + 2);
  const restore = (id: string) => tenant(`PATCH ${areas}/${id}`, { restore: true });
  expect(await restore(added.id)).toMatchObject({ status: 409, body: { code: 'RESTORE_PARENT_FIRST' } });
  for (const id of ['area-mezzeh', added.id]) expect(await restore(id)).toMatchObject({ status: 200 });
  // The streets that were archived along with the quarter are still archived, since a restore does
  // not reach inside. Only the added area is offered again.
  expect(await offered()).toBe(1);
  // Two areas created, one archiving for the whole subtree and two restores make five entries,
  // newest first.
  expect((await tenant('GET /api/tenant/geo/history?page=1')).body).toMatchObject({
    total: 5,
    items: [{ action: 'AREA_RESTORED' }, {}, { action: 'AREA_ARCHIVED' }, {}, { action: 'AREA_CREATED' }],
  });
});
