/*
 * Feeds raw payloads to the two readers of delivery prices and checks how far a fault reaches. A
 * bad optional field is blanked alone, a bad required field of a task drops that task, and a bad
 * required field of the route or the breakdown makes the whole result null.
 */
import { deliveryPricingBreakdown, deliveryRouteSummary } from './deliveryPricing';

test('a route keeps what is stated exactly', () => {
  // The two adjustments differ on purpose: a zone may lower the price, even when given as the text
  // '-500.00', while a city amount below zero is refused.
  const task = {
    taskId: 't1',
    totalMinor: 400,
    routeStatus: 'ROAD_ROUTE',
    zoneAdjustmentMinor: '-500.00',
    cityAdjustmentMinor: -500,
    merchantIds: ['s1', 2],
    legDistancesMeters: [700, 500],
    distanceMeters: 1200,
  };
  // Two of the four tasks remain. The second has a status that only a whole route may have, and
  // the third has a price of 0.5, which is no whole minor unit.
  const route = deliveryRouteSummary({
    routeStatus: 'MULTIPLE_TASKS',
    distanceMeters: 1200,
    totalMinor: 900,
    expiresAt: 'soon',
    tasks: [
      task,
      { ...task, routeStatus: 'MULTIPLE_TASKS' },
      { ...task, totalMinor: 0.5 },
      { ...task, routeStatus: 'CONFIGURED_FALLBACK', legDistancesMeters: [1, -1] },
    ],
  });
  // The distance of 1200 is dropped because only a ROAD_ROUTE keeps its length, and 'soon' is no
  // time.
  expect(route).toMatchObject({ amountUnit: 'CURRENCY_MINOR', distanceMeters: null, expiresAt: null });
  expect(route?.tasks).toHaveLength(2);
  expect(route?.tasks[0]).toMatchObject({
    zoneAdjustmentMinor: -500,
    merchantIds: ['s1', '2'],
    legDistancesMeters: [700, 500],
  });
  expect(route?.tasks[0]?.cityAdjustmentMinor).toBeUndefined();
  // The fallback task keeps its price but loses its lengths, and its missing pickup order reads as
  // an empty list.
  expect(route?.tasks[1]).toMatchObject({ distanceMeters: null, legDistancesMeters: null, pickupOrder: [] });
});

test.each([
  ['another unit', { amountUnit: 'POUNDS' }],
  ['an unknown kind of route', { routeStatus: 'BY_BOAT' }],
  ['a price below zero', { totalMinor: -1 }],
  ['no whole price', { totalMinor: 12.5 }],
])('a route with %s has no price', (_, change) => {
  const route = { amountUnit: null, routeStatus: 'NOT_REQUIRED', totalMinor: 0 };
  expect(deliveryRouteSummary(route)).toMatchObject({ totalMinor: 0 });
  expect(deliveryRouteSummary({ ...route, ...change })).toBeNull();
});

test('a breakdown counts only as a whole', () => {
  const amounts = { grossDeliveryFeeMinor: 500, deliveryDiscountMinor: 100, netDeliveryFeeMinor: 400 };
  const breakdown = { amountUnit: 'CURRENCY_MINOR', currency: 'SYP', ...amounts };
  expect(deliveryPricingBreakdown(breakdown)).toEqual(breakdown);
  expect(deliveryPricingBreakdown({ ...breakdown, netDeliveryFeeMinor: null })).toBeNull();
});
