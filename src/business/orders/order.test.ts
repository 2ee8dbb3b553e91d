/*
 * Checks how any payload that the server may send becomes an order, mainly through `mapOrder`. The
 * tables go from single fields to the address, the notes, the money, the items, the settlement of
 * the delivery and damaged answers. Where store and customer must agree, the same payload also
 * runs through `mapCustomerOrder` and both results are compared. The last table takes mapped
 * orders on to the two presentation statuses, which differ on purpose between merchant and
 * customer.
 */
import { pounds } from '@/testing/amounts';
import { localizedOrderAddress } from './addressNames';
import { mapCustomerOrder } from './customerOrders';
import { mapOrder } from './order';
import { customerOrderPresentationStatus, merchantOrderPresentationStatus } from './orderStatus';

/**
 * A settlement that counts: the driver earns the fee and the store gets nothing. Amounts are whole
 * minor units written as text. The rows further down change one or more of its fields.
 */
const settlement = {
  mode: 'DIRECT_TO_DRIVER',
  merchantName: 'ياسمين الشام',
  currencyCode: 'SYP',
  driverEarningMinor: '2500',
  merchantDeliveryFeeMinor: '0',
};
/**
 * Three whole amounts in minor units, so 800 reads as 8 pounds. One bad amount among them is
 * enough to lose the breakdown.
 */
const breakdown = { itemsSubtotalMinor: 800, discountMinor: 0, taxMinor: 0 };

// Each row gives a label, a payload and the fields expected of it. An empty `merchantName` still
// hides `storeName`, and a false `driverDeliveredConfirmed` isn't overruled by `driverConfirmed`.
// Snapshots are combined field by field: the contact's name wins, but its null phone yields to the
// other record's. On a route, a latitude of 95 costs the stop only its coordinate, and a null stop
// keeps its place, so that the numbering of the others holds. " READY" with a space is no known
// status and reads as "CREATED".
test.each<[string, object, object]>([
  [
    'a name under its old spelling',
    { tenant_id: 't1', customer_id: 7, driver_id: 'd1', store_id: 's1', payment_method: 'cash' },
    { tenantId: 't1', customerId: '7', driverId: 'd1', assignedDriverId: 'd1', storeId: 's1', paymentMethod: 'COD' },
  ],
  [
    'the first name that is there, even when it says nothing',
    {
      merchantId: null,
      storeId: 's1',
      merchantName: '',
      storeName: 'Other',
      driverDeliveredConfirmed: false,
      driverConfirmed: true,
    },
    { storeId: 's1', merchantName: undefined, driverDeliveredConfirmed: false, driverConfirmed: true },
  ],
  ['who confirmed, from the one field there is', { driverConfirmed: 1 }, { driverDeliveredConfirmed: true }],
  [
    'people and places from their snapshots',
    {
      customer: { name: 'Layla', phone: 963 },
      driverContactSnapshot: { name: 'Yousef', phone: null },
      driverSnapshot: { name: 'Other', phone: '+963', vehicleType: 'BIKE', avatar: 'a.jpg' },
      addressSnapshot: { address: 'شارع بغداد', cityName: 'دمشق', zipCode: 11, countryCode: 'SY' },
    },
    {
      customerName: 'Layla',
      customerPhone: '963',
      driverName: 'Yousef',
      driverPhone: '+963',
      driverVehicle: 'BIKE',
      driverAvatarUrl: 'a.jpg',
      deliveryAddress: 'شارع بغداد',
      deliveryCity: 'دمشق',
      deliveryZip: '11',
      deliveryCountry: 'SY',
    },
  ],
  [
    'an address that is one text',
    { deliveryAddressSnapshot: 'Street 5', address: 'x' },
    { deliveryAddress: 'Street 5' },
  ],
  [
    'the names of the places of the order, else of its address',
    { deliveryAddressSnapshot: { geography: { names: { place: { ar: 'المزة' } } } } },
    { deliveryGeographyNames: { place: { ar: 'المزة', en: null } } },
  ],
  [
    'empty snapshots as none',
    { driverSnapshot: {}, driverContactSnapshot: [1] },
    { driverSnapshot: undefined, driverContactSnapshot: undefined },
  ],
  [
    'an offer with the version that goes back to the server',
    { offer: { missionId: 'm1', orderIds: [7], expectedOfferVersion: { at: 3 } }, navigation: null },
    { offer: { missionId: 'm1', orderIds: ['7'], expectedOfferVersion: { at: 3 } }, navigation: undefined },
  ],
  ['no offer that names no orders', { offer: { missionId: 'm1', orderIds: [] } }, { offer: undefined }],
  [
    'what is left of a damaged route',
    { id: 'o1', currency: 'USD', navigation: { stops: [{ status: 'READY', coordinate: { latitude: 95 } }, null] } },
    {
      navigation: {
        missionId: 'o1',
        stops: [
          { id: 'stop_0', name: '', status: 'READY', coordinate: undefined, cash: undefined, items: [] },
          { id: 'stop_1', status: 'CREATED', accepted: false },
        ],
        destination: { coordinate: undefined },
      },
    },
  ],
  ['drivers who declined', { rejectedDrivers: ['d1', '', null, 5] }, { rejectedDrivers: ['d1', '5'] }],
  ['a known status in small letters', { status: 'on_the_way' }, { status: 'ON_THE_WAY' }],
  ['another name for a status', { status: 'READY_FOR_PICKUP' }, { status: 'READY' }],
  ['another status as a new order', { status: ' READY' }, { status: 'CREATED' }],
  [
    'a cancelled payment, written with two L',
    { paymentMethod: 'CARD', paymentStatus: 'Cancelled' },
    { paymentStatus: 'CANCELED' },
  ],
  [
    'cash without a payment status',
    { paymentMethod: 'CASH_ON_DELIVERY' },
    { paymentMethod: 'COD', paymentStatus: 'COD' },
  ],
  [
    'an unknown payment',
    { paymentMethod: 'GOLD', payment_state: 'MAYBE' },
    { paymentMethod: undefined, paymentStatus: undefined },
  ],
  [
    'times to decide in whole seconds',
    { storeDecisionTimeoutSeconds: 90.7, storeDecisionRemainingSeconds: null },
    { storeDecisionTimeoutSeconds: 90, storeDecisionRemainingSeconds: undefined },
  ],
  [
    'no time where none was sent',
    { storeDecisionTimeoutSeconds: -5, prepTimeMinutes: 0 },
    { storeDecisionTimeoutSeconds: 0, storeDecisionRemainingSeconds: undefined, prepTimeMinutes: undefined },
  ],
  ['a preparation time in text', { prepTimeMinutes: '15' }, { prepTimeMinutes: 15 }],
  ['a currency that is none as the market’s', { currency: 'pounds' }, { currency: 'SYP' }],
  [
    'an exact price breakdown',
    { customerPriceBreakdown: { ...breakdown, discountMinor: '0.00' } },
    { customerPriceBreakdown: { itemsSubtotal: pounds(8), discount: pounds(0), tax: pounds(0) } },
  ],
  [
    'no breakdown with a half unit',
    { customerPriceBreakdown: { ...breakdown, taxMinor: 1.5 } },
    { customerPriceBreakdown: undefined },
  ],
  [
    'no breakdown with less than nothing',
    { customerPriceBreakdown: { ...breakdown, taxMinor: -1 } },
    { customerPriceBreakdown: undefined },
  ],
])('reads %s', (_, payload, expected) => {
  // Only the named fields are compared. As the payloads leave nearly everything out, the rows also
  // show that an order can be read from a few fields.
  expect(mapOrder(payload)).toMatchObject(expected);
});

// All these payloads mean one door. The address on the order itself goes before an older snapshot,
// be it flat fields or a record with a street. A record that has only a position, or an empty
// street, gives way to the snapshot, since nobody could find the door by it.
test.each([
  ['its own fields', { deliveryAddress: 'شارع بغداد', deliveryHouseNumber: 12, deliveryCity: 'دمشق' }],
  ['the names of the checkout', { address: 'شارع بغداد', addressHouseNumber: '12', addressCity: 'دمشق' }],
  ['a snapshot', { deliveryAddressSnapshot: { address: 'شارع بغداد', houseNumber: '12', cityName: 'دمشق' } }],
  [
    'a snapshot from before the customer corrected the address',
    { address: 'شارع بغداد', addressHouseNumber: 12, addressCity: 'دمشق', addressSnapshot: { address: 'حمص' } },
  ],
  [
    'the record that was sent with the order',
    {
      deliveryAddress: { street: 'شارع بغداد', houseNumber: '12', cityName: 'دمشق' },
      addressSnapshot: { address: 'حمص', houseNumber: '4' },
    },
  ],
  [
    'a position beside a snapshot',
    {
      deliveryAddress: { lat: 33, lng: 36 },
      addressSnapshot: { address: 'شارع بغداد', houseNumber: '12', city: 'دمشق' },
    },
  ],
  [
    'an address without a street, beside a snapshot',
    {
      deliveryAddress: { street: '', coordinates: { lat: 33, lng: 36 } },
      addressSnapshot: { address: 'شارع بغداد', houseNumber: '12', city: 'دمشق' },
    },
  ],
  ['the entry of the address book', { deliveryAddress: { street: 'شارع بغداد', houseNumber: '12', city: 'دمشق' } }],
])('everybody finds the same door from %s', (_, payload) => {
  // Both readers go through the same formatter, so a difference in how they pick address fields
  // shows up as two different lines. The house number may be a number or text.
  const lines = [mapOrder(payload), mapCustomerOrder(payload)].map((order) => localizedOrderAddress(order, 'ar'));
  expect(lines).toEqual(['شارع بغداد 12، دمشق', 'شارع بغداد 12، دمشق']);
});

// A note missing from the address is looked up in the snapshot. An empty note is different: the
// customer has taken the wish back, so the search ends there and "Ring twice" must not return.
test.each([
  ['of the record that was sent', { deliveryAddress: { street: 'x', notes: 'No peanuts' } }, 'No peanuts'],
  ['of the address book', { deliveryAddress: { street: 'x', deliveryInstructions: 'No peanuts' } }, 'No peanuts'],
  [
    'of a snapshot, where the address mentions none',
    { deliveryAddress: { street: 'x' }, deliveryAddressSnapshot: { notes: 'No peanuts' } },
    'No peanuts',
  ],
  [
    'beside a position',
    { deliveryAddress: { coordinates: {}, notes: 'No peanuts' }, addressSnapshot: { address: 'x' } },
    'No peanuts',
  ],
  [
    'that was taken back',
    { deliveryAddress: { street: 'x', notes: '' }, deliveryAddressSnapshot: { notes: 'Ring twice' } },
    undefined,
  ],
])('the kitchen reads the wish %s', (_, payload, notes) => {
  // Compared as a pair, as kitchen and customer have to read the same wish.
  expect([mapOrder(payload).notes, mapCustomerOrder(payload).notes]).toEqual([notes, notes]);
});

/**
 * Worth 2 × 3.5 + 1 × 1 = 8 pounds, with the price under either of its names and once as text.
 */
const items = [
  { quantity: 2, unitPrice: 3.5 },
  { quantity: 1, price: '1' },
];

test.each<[string, object, object]>([
  [
    'from the items when it is not sent',
    { items, deliveryFee: 2 },
    { subtotal: pounds(8), deliveryFee: pounds(2), total: pounds(10) },
  ],
  [
    'from what was weighed',
    {
      items: [
        { quantity: 1.5, price: 3.5 },
        { quantity: '0.25', priceCents: 1002 },
      ],
    },
    { items: [{ quantity: 1.5 }, { quantity: 0.25 }], subtotal: pounds(7.76) },
  ],
  ['from minor units', { subtotalMinor: 1250, totalCents: '900' }, { subtotal: pounds(12.5), total: pounds(9) }],
  [
    'with a fraction of a minor unit rounded',
    { items, deliveryFee: 2, totalCents: 799.5, payoutToStoreCents: '500.4' },
    { total: pounds(8), payoutToStore: pounds(5) },
  ],
  ['in pounds before minor units', { total_amount: '12.5', totalMinor: 7 }, { total: pounds(12.5) }],
  ['from the items when it is no number', { items, subtotal: 'free' }, { subtotal: pounds(8) }],
  ['only where something is known', { items: [{}] }, { subtotal: undefined, deliveryFee: undefined, total: undefined }],
  [
    'from what is known when a minor unit is null',
    { items, subtotalMinor: null, subtotalCents: 700, totalMinor: null },
    { subtotal: pounds(7), total: undefined },
  ],
  ['for the store', { payoutToStoreCents: '1050' }, { payoutToStore: pounds(10.5) }],
])('reads the money %s', (_, payload, expected) => {
  expect(mapOrder(payload)).toMatchObject(expected);
});

// A quantity below zero becomes 1. The choices start with the variant, followed by "group: name"
// or, failing that, the bare id; a choice with none of these is left out. A price of 450 minor
// units reads as 4.5 pounds.
test.each<[object, object]>([
  [{}, { id: 'item_1', productId: 'product_1', name: 'Item 2', quantity: 1, unitPrice: undefined }],
  [
    { title: 'خبز', quantity: '3', storeId: 's1' },
    { name: 'خبز', quantity: 3, merchantId: 's1', storeId: 's1' },
  ],
  [
    {
      variantName: 'كبير',
      selectedOptions: [{ groupName: 'الصلصة', name: 'ثوم' }, { id: 'no-salt' }, { groupName: '' }, null],
    },
    { choices: ['كبير', 'الصلصة: ثوم', 'no-salt'] },
  ],
  [
    { quantity: -2, paidQuantity: 1, freeQuantity: '1' },
    { quantity: 1, paidQuantity: 1, freeQuantity: undefined },
  ],
  [{ unitPriceMinor: 450 }, { unitPrice: pounds(4.5) }],
  [{ price: null, priceCents: 500 }, { unitPrice: pounds(0) }],
])('reads the item %j', (item, expected) => {
  // The empty item in front moves the tested one to position 1, so the expected "item_1" and "Item
  // 2" prove that the fallbacks follow the position.
  expect(mapOrder({ items: [{}, item] }).items[1]).toMatchObject(expected);
});

// Who is paid must fit the mode: the driver alone for "DIRECT_TO_DRIVER", the store alone for
// "MERCHANT_MANAGED". Half a minor unit is no amount. The mode "toString" is a name that plain
// objects inherit, so a careless lookup by mode would find something under it.
test.each([
  ['the fee to the driver', settlement, true],
  [
    'the fee to the store',
    { ...settlement, mode: 'MERCHANT_MANAGED', driverEarningMinor: '0', merchantDeliveryFeeMinor: '9' },
    true,
  ],
  ['money to both', { ...settlement, merchantDeliveryFeeMinor: '1' }, false],
  ['a store that pays and is paid', { ...settlement, mode: 'MERCHANT_MANAGED' }, false],
  ['half an amount', { ...settlement, driverEarningMinor: '2500.5' }, false],
  ['an unknown way', { ...settlement, mode: 'toString' }, false],
])('a settlement with %s counts: %s', (_, deliverySettlement, counts) => {
  const order = mapOrder({ deliverySettlement: { ...deliverySettlement, secret: 1 } });
  const { merchantName } = settlement;
  // A settlement that breaks a rule is dropped whole, not repaired, so no part of it can be shown
  // or counted.
  expect(order.deliverySettlement).toEqual(counts ? expect.objectContaining({ merchantName }) : undefined);
});

// None of these may throw or leave traces in the order. An object whose `toString` is the number 1
// can make a plain conversion to text fail, and one with a `length` could pass for a list.
// `JSON.parse` builds them just as an answer from the server would.
test.each([
  ['nothing', null],
  ['a page', '<!doctype html>'],
  ['a list', [1]],
  [
    'fields that pretend to be something else',
    JSON.parse(`{ "id": {"toString": 1}, "status": {"toString": 1}, "items": {"length": 9}, "subtotalMinor": {"valueOf": 1},
      "storeDecisionTimeoutSeconds": {"valueOf": 1, "toString": 1}, "currency": ["SYP"], "customer": 5 }`),
  ],
])('%s becomes an empty order', (_, payload) => {
  const order = mapOrder(payload);
  // What remains is an order that screens can still draw: empty lists instead of missing ones, the
  // first status, and an unknown total rather than zero.
  expect(order).toMatchObject({
    id: '',
    status: 'CREATED',
    items: [],
    rejectedDrivers: [],
    total: undefined,
    currency: 'SYP',
  });
  // Without a sent time the order counts as created now. The second of slack covers the time that
  // the test takes, and an unreadable date would fail as well, since NaN is greater than nothing.
  expect(Date.parse(order.createdAt)).toBeGreaterThan(Date.now() - 1000);
  // The same text, so an order without times doesn't look as if it had been changed after it was
  // placed.
  expect(order.updatedAt).toBe(order.createdAt);
});

// All three orders are "READY" by their status. A timeout of the store's decision overrides that,
// whether it stands in the state or in the reason and in small or capital letters: the merchant
// has missed the order, while for the customer it has expired. An accepted order keeps its status
// for both.
test.each([
  [{ storeDecisionState: 'timeout' }, 'MISSED', 'EXPIRED'],
  [{ storeDecisionReason: 'MERCHANT_ACCEPTANCE_TIMEOUT' }, 'MISSED', 'EXPIRED'],
  [{ storeDecisionState: 'ACCEPTED' }, 'READY', 'READY'],
])('an order with %j reads %s to the merchant and %s to the customer', (decision, merchant, customer) => {
  // The decision goes through `mapOrder` first, so the statuses are judged from the fields as they
  // are read, not from the raw payload.
  const order = mapOrder({ status: 'READY', ...decision });
  expect(merchantOrderPresentationStatus(order)).toBe(merchant);
  expect(customerOrderPresentationStatus(order)).toBe(customer);
});
