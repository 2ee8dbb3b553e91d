/*
 * Runs the quote hook on a fake clock against a fake server and counts the requests, to pin down
 * when a quote is read again. The setup makes the first request, so a test starts with one quote
 * that holds for ten minutes. What a test then puts in holdsFor or basket shows only from the next
 * answer on.
 */
import { focusManager } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { renderReads } from '@/testing/renderReads';
import { testSession } from '@/testing/testSession';
import { useCustomerCheckoutQuote } from './quote.queries';

/**
 * Jest lifts the mock above this line and lets its factory use an outside variable only if the
 * name starts with "mock".
 */
const mockUser = testSession();
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => ({ user: mockUser }) }));

const NOW = Date.parse('2026-05-01T10:00:00Z');
const MINUTE = 60_000;
/** How long each quote holds when it arrives. */
let holdsFor: number;
/** What each answer says of the basket. */
let basket: object;
let asked: number;

const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(async () => {
  jest.useFakeTimers({ now: NOW });
  holdsFor = 10 * MINUTE;
  // Without items the basket does not count as refused, so only the expiry sets the timer.
  basket = {};
  asked = 0;
  globalThis.fetch = async () => {
    asked += 1;
    const expiresAt = new Date(Date.now() + holdsFor).toISOString();
    const deliveryRouteQuote = { routeStatus: 'ROAD_ROUTE', totalMinor: 500, expiresAt };
    return Response.json({ deliveryQuoteToken: `quote-${asked}`, deliveryRouteQuote, ...basket });
  };
  await renderReads(useCustomerCheckoutQuote);
  await pass(0);
});

afterEach(() => {
  focusManager.setFocused(undefined);
  queryClient.clear();
  jest.useRealTimers();
});

test('a quote that expires is renewed at once, but not while the screen is hidden', async () => {
  // The timer is set one millisecond past the deadline, so nothing is sent at exactly ten minutes.
  await pass(10 * MINUTE);
  expect(asked).toBe(1);
  await pass(1);
  expect(asked).toBe(2);

  await act(async () => focusManager.setFocused(false));
  await pass(30 * MINUTE);
  expect(asked).toBe(2);
  await act(async () => focusManager.setFocused(true));
  await pass(0);
  expect(asked).toBe(3);
});

test('a server that sends nothing but old prices is not asked without end', async () => {
  // The second answer arrives an hour out of date, so the third request waits the full pause of 30
  // seconds.
  holdsFor = -60 * MINUTE;
  await pass(10 * MINUTE + 1);
  expect(asked).toBe(2);
  await pass(29_000);
  expect(asked).toBe(2);
  await pass(1000);
  expect(asked).toBe(3);
});

test('whoever waits for a closed store at her basket reads within half a minute that it is open again', async () => {
  const items = [{ productId: 'kebab' }];
  basket = { items, checkoutAvailable: false };
  await pass(10 * MINUTE + 1);
  expect(asked).toBe(2);
  await pass(30_000);
  expect(asked).toBe(3);
  basket = { items, checkoutAvailable: true };
  await pass(30_000);
  expect(asked).toBe(4);
  // The open store's quote holds ten minutes, so the half-minute reads have stopped.
  await pass(9 * MINUTE);
  expect(asked).toBe(4);
});
