/*
 * Reads raw payloads with deliveryRouteSummary and deliveryPricingBreakdown, renders the result,
 * and compares all its texts as one string joined by line breaks. That way the order of the rows
 * is checked along with the amounts. One test follows two trips, the other a route without trips.
 */
import { screen } from '@testing-library/react-native';
import { renderRoutes } from '@/testing/renderRoutes';
import { DeliveryQuoteBreakdown } from './DeliveryQuoteBreakdown';
import { deliveryPricingBreakdown, deliveryRouteSummary } from './deliveryPricing';

const trip = { taskId: 't1', totalMinor: 900_000, routeStatus: 'ROAD_ROUTE', merchantIds: ['a'], pickupOrder: ['a'] };
const route = { routeStatus: 'ROAD_ROUTE', totalMinor: 900_000 };
const offer = {
  amountUnit: 'CURRENCY_MINOR',
  currency: 'SYP',
  grossDeliveryFeeMinor: 1_000_000,
  deliveryDiscountMinor: 0,
  netDeliveryFeeMinor: 1_000_000,
};

/** All texts of the breakdown in their order, without the invisible direction marks. */
async function read(payload: object, breakdown?: object): Promise<string> {
  const quote = deliveryRouteSummary(payload);
  if (!quote) throw new Error('The route cannot be read.');
  const merchantNames = new Map([['a', 'Yasmin']]);
  const index = () => (
    <DeliveryQuoteBreakdown
      quote={quote}
      merchantNames={merchantNames}
      currency="SYP"
      language="en"
      breakdown={deliveryPricingBreakdown(breakdown)}
    />
  );
  await renderRoutes({ index }, { initialUrl: '/' });
  const texts = screen.getAllByText(/./).map(({ props }) => String(props.children));
  return texts.join('\n').replace(/[\u2066-\u2069]/g, '');
}

test('each trip says where it leads and what it costs, and what is not known is left out', async () => {
  // Only store a has a name. Store b is second among the merchants but first among the pickups,
  // hence Merchant 2 in one row and Pickup 1 in the other.
  const far = {
    ...trip,
    taskId: 't2',
    merchantIds: ['a', 'b'],
    pickupOrder: ['b', 'a'],
    distanceMeters: 1250,
    legDistancesMeters: [800, 450],
    zoneAdjustmentMinor: -500_00,
    cityAdjustmentMinor: 0,
  };
  const text = await read({ ...route, tasks: [trip, far], totalMinor: 1_800_000 });
  expect(text).toContain('This basket requires separate delivery trips.');
  // Nothing stands between the first trip's merchants and the second trip, because an order of
  // pickups needs at least two.
  expect(text).toMatch(/Delivery trip 1\n.*9,000.*\nMerchants\nYasmin\nDelivery trip 2\n/);
  expect(text).toContain('Merchants\nYasmin · Merchant 2\nPickup order\nPickup 1 → Yasmin\n');
  expect(text).toContain('Road distance\n1.25 km\nRoad leg 1\n0.8 km\nRoad leg 2\n0.45 km\n');
  expect(text).toMatch(/Area adjustment\n.*-.*500/);
  expect(text).not.toMatch(/City surcharge|Final delivery fee|Valid until/);
});

// With SYP the first amount is the breakdown's 1,000,000 minor units, shown as 10,000. With USD it
// is the route's 900,000, shown as 9,000, and the closing $ proves that no discount or final fee
// follows.
test.each([
  [
    'of the same currency is told, even when it takes nothing off',
    'SYP',
    /promotion\n10,000\sSYP.*discount\n0\sSYP.*fee\n/s,
  ],
  ['of another currency is not mixed in', 'USD', /promotion\n9,000\sSYP.*unavailable\.$/s],
])('a price after offers %s', async (_, currency, words) => {
  // Without trips the breakdown prints any distance that is not null, so the expectation of no km
  // rests on deliveryRouteSummary not passing these 900 m on.
  const fallback = { ...route, routeStatus: 'CONFIGURED_FALLBACK', distanceMeters: 900, tasks: [] };
  const text = await read(fallback, { ...offer, currency });
  expect(text).toMatch(words);
  expect(text).not.toContain('km');
});
