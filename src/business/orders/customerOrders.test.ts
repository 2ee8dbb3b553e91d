/*
 * Checks what the customer's readers make of small, partly damaged payloads: orders and their
 * items, the route and position for tracking, and the details of a revision. The tables pair a
 * payload with the few fields that matter in it, and the readers fill in the rest by themselves.
 * Amounts are written with `pounds`, while payloads hold either pounds or hundredths, so the cases
 * also cover the conversion between the two.
 */
import { pounds } from '@/testing/amounts';
import { mapCustomerOrder } from './customerOrders';
import { mapRevisionDetails } from './orderRevision';
import { mapCustomerOrderTracking, readCustomerTrackingRouteContext } from './orderTracking';

// Each row holds a label, a payload and the expected fields. Order statuses end in "CANCELLED" but
// payment statuses in "CANCELED", whichever spelling came in. The amounts from the items are 2 × 5
// plus 2 × 500 hundredths, so 20, and 300 hundredths of delivery make 23. Without a delivery fee
// the total stays unknown instead of repeating the subtotal. An empty name in one driver record
// lets the other record fill it. Seconds are cut to whole ones and not below zero: 90.7 gives 90
// and -4 gives 0.
test.each([
  ['the status in any case', { status: 'delivered' }, { status: 'DELIVERED' }],
  ['a cancelled order in either spelling', { status: 'CANCELED' }, { status: 'CANCELLED' }],
  ['an unknown status', { status: 'LOST' }, { status: 'CREATED' }],
  [
    'the store let its time run out',
    { status: 'PREPARING', storeDecisionReason: 'merchant_acceptance_timeout' },
    { status: 'EXPIRED' },
  ],
  ['a wallet', { paymentMethod: 'google_pay' }, { paymentMethod: 'GOOGLE_PAY' }],
  ['cash', { payment_method: 'cash', paymentStatus: '?' }, { paymentMethod: 'COD', paymentStatus: 'COD' }],
  ['an unknown payment', { paymentMethod: 'SHELLS', payment_state: 'Cancelled' }, { paymentStatus: 'CANCELED' }],
  ['hundredths alone', { totalMinor: 1500 }, { total: pounds(15) }],
  [
    'amounts from the items',
    {
      items: [
        { quantity: 2, price: 5 },
        { quantity: '2', unitPriceMinor: 500 },
      ],
      deliveryFeeCents: 300,
    },
    { subtotal: pounds(20), deliveryFee: pounds(3), total: pounds(23) },
  ],
  ['a sum without one of its parts', { items: [{ price: 5 }] }, { subtotal: pounds(5), total: undefined }],
  [
    'the address in its own record',
    { deliveryAddressSnapshot: { address: 'Street 1', houseNumber: 4, cityName: 'Damascus', postalCode: '' } },
    { deliveryAddress: 'Street 1', deliveryHouseNumber: '4', deliveryCity: 'Damascus', deliveryZip: undefined },
  ],
  [
    'a driver known from two records',
    { driverContactSnapshot: { name: '', phone: '09' }, driverSnapshot: { name: 'Sami', plate: '123' } },
    { driverName: 'Sami', driverPhone: '09', driverVehicle: '123' },
  ],
  ['drivers who refused', { driverRejectedIds: [1, '', 'd2'] }, { rejectedDrivers: ['1', 'd2'] }],
  ['an order that never changed', { createdAt: '2026-01-02T03:04:05Z' }, { updatedAt: '2026-01-02T03:04:05Z' }],
  [
    'seconds to decide',
    { storeDecisionTimeoutSeconds: '90.7', storeDecisionRemainingSeconds: -4 },
    { storeDecisionTimeoutSeconds: 90, storeDecisionRemainingSeconds: 0 },
  ],
  ['no time set', { storeDecisionTimeoutSeconds: null }, { storeDecisionTimeoutSeconds: undefined }],
])('order: %s', (_, payload, order) => {
  // Compares only the fields that the row names, so a row needn't list the defaults of a whole
  // order.
  expect(mapCustomerOrder(payload)).toMatchObject(order);
});

// An item needs neither name nor ids to be shown: they are made from its position, counted from 0
// in the ids and from 1 in the name.
test('an item keeps what was chosen, and is readable without a name', () => {
  // Only the first choice can stay: its kind is accepted in small letters, while "GIFT" is no
  // known kind and the cheese has no group.
  const selectedOptions = [
    { kind: 'option', groupId: 'size', id: 'xl', priceDeltaMinor: 50 },
    { kind: 'GIFT', groupId: 'size', id: 'm' },
    { kind: 'ADD_ON', id: 'cheese' },
  ];
  const { items } = mapCustomerOrder({ items: [{ quantity: -2, priceCents: 700, selectedOptions }] });
  // Arrays must match in length here, so this also proves that the other two choices are gone. The
  // quantity of -2 becomes 1, and 700 hundredths become 7 pounds.
  expect(items).toMatchObject([
    {
      id: 'item_0',
      productId: 'product_0',
      name: 'Item 1',
      quantity: 1,
      unitPrice: pounds(7),
      selectedOptions: [{ kind: 'OPTION', groupId: 'size', id: 'xl' }],
    },
  ]);
});

const point = { lat: 33.5, lng: 36.3 };

// A route is taken whole or not at all. `pickup` and `phase` may be null but must be there, a
// latitude ends at 90, and an unknown vehicle spoils the rest too.
test.each([
  ['whole', { pickup: null, dropoff: point, phase: null, vehicleMode: 'BICYCLE' }, true],
  ['without a pickup', { dropoff: point, phase: null, vehicleMode: 'BICYCLE' }, false],
  ['beyond the pole', { pickup: null, dropoff: { ...point, lat: 91 }, phase: null, vehicleMode: 'BICYCLE' }, false],
  ['without a phase', { pickup: null, dropoff: point, vehicleMode: 'BICYCLE' }, false],
  ['with an unknown vehicle', { pickup: null, dropoff: point, phase: 'TO_PICKUP', vehicleMode: 'CAR' }, false],
])('a route %s', (_, route, isUsed) => {
  expect(readCustomerTrackingRouteContext(route)).toEqual(isUsed ? route : null);
});

// Coordinates may be text, but null and empty text must not turn into 0, which would put the
// driver on the equator.
test.each([
  [
    { latitude: '33.5', longitude: 36.3 },
    { latitude: 33.5, longitude: 36.3, accuracyMeters: null },
  ],
  [{ latitude: null, longitude: 36.3 }, null],
  [{ latitude: '', longitude: 36.3 }, null],
])('the driver at %j is shown at %j', (location, shown) => {
  const tracking = mapCustomerOrderTracking({ location, trackingMode: 'live_order_location' }, 'o1');
  // The mode expected is the same in all rows, even where the position can be read.
  expect(tracking).toMatchObject({ orderId: 'o1', location: shown, trackingMode: 'STATUS_TIMELINE_ONLY' });
});

test('a revision tells what is to be paid, or nothing at all', () => {
  const revision = { id: 'r1', status: 'PENDING', providerMovement: 'ADDITIONAL_PAYMENT', revisionFingerprint: 'f' };
  const stripeClient = { publishableKey: 'pk_test_1', merchantCountryCode: 'sy', mode: 'TEST' };
  // Spelling is evened out: the environment and mode to small letters, the country to capitals.
  // The refund of 5,880,000 hundredths is 58,800 pounds, and `delta` stays undefined as no such
  // amount was sent.
  expect(
    mapRevisionDetails({ ...revision, stripeClient, environment: 'Live', capturedRefundMinor: 5_880_000 }),
  ).toMatchObject({
    ...revision,
    delta: undefined,
    environment: 'live',
    refund: pounds(58_800),
    stripeClient: { publishableKey: 'pk_test_1', merchantCountryCode: 'SY', mode: 'test' },
  });
  // An unknown mode costs only the payment client, not the revision around it.
  expect(mapRevisionDetails({ ...revision, stripeClient: { ...stripeClient, mode: 'demo' } })).toMatchObject({
    stripeClient: null,
    refund: undefined,
  });
  // Without its fingerprint, however, the revision as a whole is dropped.
  expect(mapRevisionDetails({ ...revision, revisionFingerprint: undefined })).toBeUndefined();
});
