/*
 * Tests the offers of the home page through a small router, with fake time and a read that each
 * test steers by hand. `open` mounts the page and supplies the layout that a test renderer does
 * not compute, and `answer` then replaces what the read returns.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { AppState, Text } from 'react-native';
import { type CustomerDeals, mapCustomerDeals } from '@/catalogue/marketplace';
import { storage } from '@/platform/storage';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { HomePromotionsCarousel } from './PromotionsCarousel';

jest.mock('@/checkout/addresses.queries', () => ({ useCustomerSavedLocation: () => ({}) }));

/**
 * Neither field set means that the read is still loading. Both together mean a refresh that failed
 * while older offers are still there.
 */
type Feed = { data?: CustomerDeals; failed?: boolean };

const retry = jest.fn();
/**
 * Set on each render of `Home`, so it can be called only after `open`. Calls belong inside `act`,
 * because they change React state.
 */
let answer: (next: Feed) => void;

function Home({ first }: { first: Feed }) {
  const [feed, setFeed] = useState(first);
  answer = setFeed;
  const { data, failed: isError = false } = feed;
  return (
    <I18nProvider>
      <HomePromotionsCarousel read={{ data, isError, errorUpdateCount: Number(isError), refetch: retry }} />
    </I18nProvider>
  );
}

/** Offers of which the first ends in five seconds. */
function offers(count: number): CustomerDeals {
  // Only the first offer gets this end, so moving the clock past it must remove exactly one card.
  const endsAt = new Date(Date.now() + 5000).toISOString();
  const featuredDeals = Array.from({ length: count }, (_, index) => ({
    id: `offer-${index}`,
    title: `Lunch ${index + 1}`,
    merchantId: `store-${index + 1}`,
    merchantName: `Store ${index + 1}`,
    endsAt: index === 0 ? endsAt : undefined,
  }));
  return mapCustomerDeals({ featuredDeals });
}

/**
 * The async form also lets promises settle between timers, so `pass(0)` is enough to let work that
 * is already due finish.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
/**
 * Matches "Offer 3" but not the "All offers" button. With no dots it gives 0 and does not throw.
 */
const dots = () => screen.queryAllByRole('button', { name: /^Offer \d+$/ }).length;
/**
 * Throws unless exactly one button matches. The rail draws its cards in several copies, and all
 * but one are hidden from accessibility, so a card is still found once.
 */
const card = (name: string) => screen.getByRole('button', { name });

beforeEach(() => {
  AppState.currentState = 'active';
});

async function open(first: Feed) {
  // The labels in these tests are English, so the language has to be stored before the provider
  // mounts.
  await storage.write('@nolto_sy_language', 'en');
  const screens = {
    index: () => <Home first={first} />,
    '(customer)/store/[storeId]': () => <Text>in the store</Text>,
  };
  await renderRouter(screens, { initialUrl: '/' });
  await pass(0);
  const [section] = screen.container.queryAll(({ props }) => 'onLayout' in props);
  // Without this event the measured width stays 0, and the carousel draws no rail and no dots.
  if (section) await fireEvent(section, 'layout', { nativeEvent: { layout: { width: 390 } } });
}

test('twelve offers at most, each with a dot, and a card leads to its store', async () => {
  // One more than the limit, so the count below shows the cut.
  await open({ data: offers(13) });
  expect(dots()).toBe(12);
  await fireEvent.press(card('Store 12, Lunch 12'));
  expect(screen.getByText('in the store')).toBeTruthy();
});

test('an offer that has ended opens nothing, and leaves within a second', async () => {
  await open({ data: offers(3) });
  // Moves the clock without running any timers. The card is therefore still on view when it is
  // pressed, and only its own check can stop it.
  jest.setSystemTime(Date.now() + 6000);
  await fireEvent.press(card('Store 1, Lunch 1'));
  expect(screen.queryByText('in the store')).toBeNull();
  // Now the one-second check of the carousel runs and drops the ended offer.
  await pass(1000);
  expect(screen.queryByText('Lunch 1')).toBeNull();
  expect(dots()).toBe(2);
});

test('a failure leaves the offers on view, and can be tried again', async () => {
  await open({});
  expect(screen.getByLabelText('Loading offers')).toBeTruthy();
  await act(() => answer({ failed: true }));
  await fireEvent.press(card('Unable to load offers Try again'));
  expect(retry).toHaveBeenCalledTimes(1);

  // The same object is used for both answers below, so the second differs only in the failure.
  const data = offers(2);
  await act(() => answer({ data }));
  await act(() => answer({ data, failed: true }));
  expect(dots()).toBe(2);
  expect(card('Unable to load offers Try again')).toBeTruthy();
  await act(() => answer({ data: offers(0) }));
  expect(screen.getByText('No offers available right now')).toBeTruthy();
});
