import { pounds } from '@/testing/amounts';
import { plain } from '@/testing/plain';
import { normalizeTenantOrderDetails, orderLocation } from './orderDetail';
import { deliveryRateLabel, priorityLabel } from './orderDetail.copy';
import { timelineFor } from './orderEvents';

const order = (fields: object = {}) =>
  normalizeTenantOrderDetails({ id: 'order-1', createdAt: '2026-05-01T10:00:00Z', ...fields });

test('an item costs what it cost in hundredths, else in pounds, and counts once without a quantity', () => {
  const { items } = order({
    items: [
      { productId: 'p1', name: 'Fattoush', quantity: 3, priceCents: 1_800_000, price: 1 },
      { name: 'Flowers', price: 25_000 },
      { name: 'Ribbon', quantity: 2, priceCents: 0, price: 500 },
    ],
  });
  expect(items.map(({ amount, isFromCatalogue }) => [amount, isFromCatalogue])).toEqual([
    [pounds(54_000), true],
    [pounds(25_000), false],
    [pounds(0), false],
  ]);
});

test.each([
  [undefined, 'Not provided'],
  [{ type: 'percentage', value: '12.5' }, '12.5% of subtotal'],
  [{ type: 'FIXED', value: 16_000 }, '16,000 SYP'],
  [{ type: 'NONE', value: 10 }, '0 SYP'],
])('a delivery rate of %j reads "%s"', (deliveryConfig, label) => {
  expect(plain(deliveryRateLabel(order({ deliveryConfig }).deliveryRate, 'en'))).toBe(label);
});

test('a priority that the app does not know is shown as it came, and none is a medium one', () => {
  const labels = ['HIGH', 'URGENT', ''].map((priority) => priorityLabel(order({ priority }).priority, 'en'));
  expect(labels).toEqual(['High', 'URGENT', 'Medium']);
});

test('the place has the names of the order, then those of its address, then that of the city', () => {
  const names = (en: string) => ({ geography: { names: { place: { en } } } });
  const city = { addressCity: 'Damascus', addressCountry: 'SY' };
  const snapshot = { ...city, deliveryAddressSnapshot: names('Mazzeh') };
  const places = [{ ...snapshot, ...names('Malki') }, snapshot, city].map((one) => orderLocation(order(one), 'en'));
  expect(places).toEqual(['Malki, SY', 'Mazzeh, SY', 'Damascus, SY']);
});

test('the timeline goes from the first to the last, and names a driver as well as it can', () => {
  const events = timelineFor(
    order({
      updatedAt: '2026-05-01T10:20:00Z',
      driverId: 'driver-7',
      storeDecisionAt: '2026-05-01T10:02:00Z',
      storeDecision: 'ACCEPTED',
      expectedDeliveryAt: '2026-05-01T10:40:00Z',
      deliveredAt: '2026-05-01T10:35:00Z',
      pickedUpAt: '',
    }),
    'en',
  );
  expect(events.map(({ id, note }) => [id, note]).slice(1)).toEqual([
    ['store', 'Accepted'],
    ['assigned', 'driver-7'],
    ['delivered', 'Delivery was marked as completed.'],
    ['eta', 'Projected ETA based on the current dispatch plan.'],
  ]);
  const decision = { storeDecision: 'TIMEOUT', storeDecisionAt: '2026-05-01T10:15:00Z' };
  const missed = timelineFor(
    order({ status: 'missed', expectedDeliveryAt: '2026-05-01T10:40:00Z', ...decision }),
    'en',
  );
  expect(missed.slice(1).map(({ note }) => note)).toEqual(['The store did not answer in time']);
});
