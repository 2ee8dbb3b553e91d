/*
 * Runs `WorkspaceTabs` in a test router with one tab and two hidden routes, and checks the back
 * button and how long a screen keeps its state. The store screen holds its page number in local
 * state, so after a turned page, 2 means that the state was kept and 1 that the screen began anew.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { Text } from 'react-native';
import { PageHeading } from '../page/PageHeading';
import { useIsStillHere } from '../page/useIsStillHere';
import { WorkspaceTabs } from './WorkspaceTabs';

jest.mock('../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en', t: () => 'Back' }) }));

/** What `useIsStillHere` tells each store screen, the latest last. */
const answers: (() => boolean)[] = [];

function Store() {
  const [page, setPage] = useState(1);
  answers.push(useIsStillHere());
  return <Text onPress={() => setPage(page + 1)}>{`page ${page}`}</Text>;
}

/**
 * Async, so that work which a move leaves to promise callbacks has run before the next line looks
 * at the screen.
 */
const go = (move: () => void) => act(async () => move());
const turnPage = () => fireEvent.press(screen.getByText(/^page/));

const isOnPage = (page: number) => expect(screen.getByText(`page ${page}`)).toBeTruthy();

async function openAt(initialUrl: string) {
  await renderRouter(
    {
      _layout: () => (
        <WorkspaceTabs
          tabs={[{ route: 'index', title: 'Home', icon: 'home' }]}
          hiddenRoutes={['cart', 'store/[storeId]']}
          barHeight={70}
          spaceBelow={8}
        />
      ),
      index: () => <PageHeading title="Home" />,
      cart: () => <PageHeading title="Basket" />,
      'store/[storeId]': Store,
    },
    { initialUrl },
  );
}

test('only a screen without a button in the bar has a way back', async () => {
  await openAt('/');
  // `queryByRole` gives null for a missing button, where `getByRole` would throw.
  expect(screen.queryByRole('button', { name: 'Back' })).toBeNull();
  await go(() => router.push('/cart'));
  expect(screen.getAllByRole('button', { name: 'Back' })).toHaveLength(1);
});

test('a screen that a link has opened is as it was left, too', async () => {
  // The store is the first screen here, so no earlier move within the app has led to it.
  await openAt('/store/a');
  await turnPage();
  await go(() => router.push('/'));
  await go(() => router.back());
  isOnPage(2);
});

test('a screen is as it was left when a person goes back to it, and new when they open it anew', async () => {
  await openAt('/');
  // The second store opens under the same route as the first and has to start at page 1, although
  // the first was left at page 2.
  for (const store of ['/store/a', '/store/b']) {
    await go(() => router.push(store));
    isOnPage(1);
    await turnPage();
    await go(() => router.push('/cart'));
    await go(() => router.back());
    isOnPage(2);
  }

  // Opening the store by a new push starts afresh, even though an earlier visit to it is still in
  // the history.
  await go(() => router.push('/'));
  await go(() => router.push('/store/b'));
  isOnPage(1);

  await turnPage();
  // Going back past a visit ends it, so the next push of the same store shows page 1 and not 2.
  await go(() => router.back());
  await go(() => router.push('/store/b'));
  isOnPage(1);

  // The notification opens in a sheet over the same screen.
  await turnPage();
  // Only the query differs, so this counts as the same place and the page stays at 2. One step
  // back then leads to the home page, not to the store without the query.
  await go(() => router.push('/store/b?notificationId=1'));
  isOnPage(2);
  await go(() => router.back());
  expect(screen).toHavePathname('/');
});

test('what comes late is told that another record has opened under the same route', async () => {
  await openAt('/store/a');
  // Keeps the function that store a was given, as a slow request would. After the move it has to
  // answer false by itself, without being fetched again.
  const isStillThere = answers.at(-1);
  expect(isStillThere?.()).toBe(true);
  await go(() => router.push('/store/b'));
  expect(isStillThere?.()).toBe(false);
});
