/*
 * Follows the terms of a store from the server's answer through the form to the request body. The
 * schemas first normalise or reject what was sent, `tenantMerchantDraftOf` turns the result into
 * typed text, and `merchantBody` reads that text back into numbers. The main concern is that
 * opening and saving a form must not change or drop a stored term. Further tests cover which
 * places survive a changed coverage and how the options for categories are put together.
 */
import { tenantMerchantDetailSchema } from './merchantDetail';
import { merchantBody, pruneCoverage, type TenantMerchantDraft, tenantMerchantDraftOf } from './merchantForm';
import { tenantMerchantListSchema } from './partners';
import { buildCategoryOptions } from './storeCategories';

/**
 * A null editor becomes undefined here because only undefined triggers the default of
 * `tenantMerchantDraftOf`; null would throw when it is destructured. An unreadable editor also
 * ends as an empty form, so the tests for those look at the schema directly.
 */
const formOf = (editor: object) =>
  tenantMerchantDraftOf(tenantMerchantDetailSchema.parse({ editor }).editor ?? undefined);

// The schema trims ids, drops empty and repeated ones, and turns a single `zoneId` into a list.
// The owner's fields are filled in afterwards by the draft.
test('a form begins with what is stored, and the contact stands for a missing owner', () => {
  const form = formOf({ cityIds: [' c1', 'c1', ''], zoneId: 'z1', contactName: 'Rim', contactRole: 'Cook' });
  expect(form).toMatchObject({ cityIds: ['c1'], zoneIds: ['z1'], ownerName: 'Rim', ownerRole: 'Cook' });
});

// One bad field makes the whole editor undefined. Reading it as blank would be worse: the next
// save would send the blank and replace the stored value.
test.each([{ cityIds: [{ id: 'c1' }] }, { deliveryRate: { value: '5,000' } }, { merchantRevenueShareOverride: '12%' }])(
  'a form with %j does not begin, as its store would lose what cannot be read',
  (editor) => expect(tenantMerchantDetailSchema.parse({ editor }).editor).toBeUndefined(),
);

// Null means that no form was sent, undefined that one was sent but cannot be read. Callers rely
// on this difference.
test('a form that the server has left out is not taken for an unreadable one', () => {
  expect(tenantMerchantDetailSchema.parse({}).editor).toBeNull();
});

// The old 5000 of a `NONE` rate must not come back as a fee. `deliveryFieldsOf` looks for PERCENT
// in capitals and calls a method on the type, so the schema has to raise `percentage` to capitals
// and supply a type where none was stored.
test.each([
  [
    { type: 'NONE', value: 5000 },
    { deliveryRateType: 'FIXED', deliveryRateValue: '0' },
  ],
  [
    { type: 'percentage', value: 5 },
    { deliveryRateType: 'PERCENT', deliveryRateValue: '5' },
  ],
  // An amount in text must be read as well, or the fee would be saved as 0.
  [
    { type: 'FIXED', value: '2500.00' },
    { deliveryRateType: 'FIXED', deliveryRateValue: '2500' },
  ],
  [{ value: 2500 }, { deliveryRateType: 'FIXED', deliveryRateValue: '2500' }],
  [undefined, { deliveryRateType: 'FIXED', deliveryRateValue: '0' }],
])('a stored fee of %j reads %j', (deliveryRate, fields) => {
  expect(formOf({ deliveryRate })).toMatchObject(fields);
});

// The text 80.00 becomes the number 80, then the typed text 80, then 80 again in the body. If it
// were lost on the way, null would be sent and the store would fall under the default rule.
test('a share in text stays the share of the store', () => {
  const merchantRevenueShareOverride = { type: 'PERCENTAGE', value: '80.00' };
  expect(merchantBody(formOf({ merchantRevenueShareOverride }))).toMatchObject({
    merchantRevenueShareOverride: { type: 'PERCENTAGE', value: 80 },
  });
});

// An empty fee means 0, but an empty share blocks the save, as a share of 0 would leave the store
// without money. A typed 0 is accepted and differs from null, which stands for the default rule.
// The VAT number stays text, so its leading zero survives.
test.each<[Partial<TenantMerchantDraft>, object | undefined]>([
  [{ deliveryRateValue: '' }, { deliveryRate: { type: 'FIXED', value: 0 } }],
  [{ deliveryRateValue: '١٢٫٥' }, { deliveryRate: { type: 'FIXED', value: 12.5 } }],
  [{ deliveryRateValue: undefined }, undefined],
  // A comma before three digits groups thousands, so this is not 2.5.
  [{ deliveryRateValue: '2,500' }, undefined],
  [{ deliveryRateType: 'PERCENT', deliveryRateValue: '101' }, undefined],
  [{ revenueShareMode: 'OVERRIDE', revenueShareValue: '' }, undefined],
  [
    { revenueShareMode: 'OVERRIDE', revenueShareValue: '0' },
    { merchantRevenueShareOverride: { type: 'PERCENTAGE', value: 0 } },
  ],
  [
    { inactiveReason: 'Moved', status: 'ACTIVE' },
    { inactiveReason: '', merchantRevenueShareOverride: null },
  ],
  [{ ownerEmail: ' rim@devid.example ' }, { ownerEmail: 'rim@devid.example' }],
  [{ vatNumber: '٠١٢٣ ' }, { vatNumber: '0123' }],
])('a form with %j is sent as %j', (changed, sent) => {
  // The empty draft is valid by itself, with a fee of 0 and the default share. An undefined body
  // is therefore due to the changed fields alone.
  const body = merchantBody({ ...tenantMerchantDraftOf(), ...changed });
  if (sent) expect(body).toMatchObject(sent);
  else expect(body).toBeUndefined();
});

test('with a city go its zones and postal codes, and nothing goes while the places are unknown', () => {
  const coverage = {
    cities: [
      { id: 'damascus', name: 'Damascus', zipCodes: ['11000'] },
      { id: 'homs', name: 'Homs', zipCodes: ['31000'] },
    ],
    zones: [
      { id: 'malki', name: 'Malki', cityId: 'damascus', postalCodes: ['11001'] },
      { id: 'waer', name: 'Al-Waer', cityId: undefined, postalCodes: [] },
    ],
  };
  const choice = { cityIds: ['homs'], zoneIds: ['malki', 'waer'], coveredZipCodes: ['11000', '31000', '11001'] };
  // `malki` belongs to Damascus, which is not chosen, so it goes along with its code 11001 and the
  // city's 11000. `waer` has no known city and stays, and 31000 stays with Homs.
  expect(pruneCoverage(choice, coverage)).toEqual({ cityIds: ['homs'], zoneIds: ['waer'], coveredZipCodes: ['31000'] });
  expect(pruneCoverage(choice, undefined)).toEqual(choice);
});

/**
 * The places as they should be after parsing: the missing name is replaced by the id, and numbers
 * have become text.
 */
const homs = { id: 'homs', name: 'homs', zipCodes: ['31000'] };
const waer = { id: '7', name: 'Al-Waer', cityId: 'homs', postalCodes: [] };

// In the last two cases no city can be read, but the zone `waer` still names `homs` as its city.
// It is rebuilt from that id, without postal codes.
test.each([
  ['a zone', { zones: [waer, { name: 'Inshaat' }] }, [homs]],
  ['a postal code', { cities: [{ ...homs, zipCodes: ['31000', {}] }] }, [homs]],
  ['a city', { cities: [{ name: 'Homs' }] }, [{ ...homs, zipCodes: [] }]],
  ['the list of cities', { cities: undefined }, [{ ...homs, zipCodes: [] }]],
])(
  'while %s cannot be read, existing stores keep their places, and a new one can choose the others',
  (_, damaged, cities) => {
    // Numeric ids and codes, a null name and a null code count as readable, so they do not make
    // the coverage incomplete.
    const readable = { cities: [{ id: 'homs', name: null, zipCodes: [31000, null] }], zones: [{ ...waer, id: 7 }] };
    const read = (coverage: object) => tenantMerchantListSchema.parse({ merchants: [], coverage });
    const whole = { cities: [homs], zones: [waer] };
    expect(read(readable)).toEqual({ merchants: [], coverage: whole, readableCoverage: whole });
    // With `coverage` undefined, `pruneCoverage` removes nothing from existing stores, while
    // `readableCoverage` still has places to offer.
    expect(read({ ...readable, ...damaged })).toEqual({
      merchants: [],
      coverage: undefined,
      readableCoverage: { cities, zones: [waer] },
    });
  },
);

test('an operator without places is told so, and not while none can be read', () => {
  const read = (coverage?: object) => {
    const answer = tenantMerchantListSchema.parse({ merchants: [], coverage });
    return answer.readableCoverage ?? answer.coverage;
  };
  // Empty lists are a real answer and must stay distinct from undefined, which means that nothing
  // could be read.
  expect(read({ cities: [], zones: [] })).toEqual({ cities: [], zones: [] });
  expect([read({}), read()]).toEqual([undefined, undefined]);
});

test('categories of an operator’s own come once, after those of everybody', () => {
  const stores = [
    { storeCategoryId: 'tea', storeCategoryLabel: 'Tea house' },
    { storeCategoryId: 'tea', storeCategoryLabel: 'Tea' },
    { storeCategoryId: 'c1', storeCategoryLabel: 'c1' },
    { storeCategoryId: 'coffee', storeCategoryLabel: 'Café' },
    {},
  ];
  // The first 16 options are those offered to everybody, so the number must follow that list.
  // `coffee` is one of them and is not repeated, the first label for `tea` wins, and a label that
  // merely repeats its id is replaced.
  expect(buildCategoryOptions(stores, 'en').slice(16)).toEqual([
    { id: 'tea', label: 'Tea house' },
    { id: 'c1', label: 'Uncategorized' },
  ]);
});
