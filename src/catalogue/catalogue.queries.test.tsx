/*
 * Runs the store and review hooks against a sandbox server whose `world` the tests read and change
 * directly. The hooks take their user from a mocked `useAuth`, so switching roles means signing in
 * again before the next render. `world.received` records the requests, which lets a test prove
 * that something was not read. The query cache is shared by the whole module and has to be emptied
 * between tests.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { AuthContextValue } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import type { MobileRole } from '@/core/session/record';
import { storage } from '@/platform/storage';
import { renderReads } from '@/testing/renderReads';
import { signIn } from '@/testing/signIn';
import { connectSandbox, holdBack } from '../../sandbox/server/inTests';
import {
  useDriverRatings,
  useMerchantRatings,
  useOrderReviewState,
  usePublicDriverRatings,
  usePublicMerchantRatings,
  useSubmitOrderReview,
} from './reviews.queries';
import {
  useCustomerStoreProductPage,
  useCustomerStores,
  useStoreDetails,
  useStoreProducts,
  useStores,
} from './stores.queries';

/**
 * The prefix `mock` is required: Jest lifts `jest.mock` above the other statements and refuses
 * factories that refer to outside variables without it.
 */
let mockAuth: Partial<AuthContextValue>;

// `mockAuth` is read when a hook calls `useAuth`, not when the module is mocked, so a later
// assignment takes effect at the next render.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => mockAuth }));

const { world } = connectSandbox();

/**
 * Await this before rendering. Until the sign-in has finished, `mockAuth` still holds the previous
 * user.
 */
async function signInAs(role: MobileRole) {
  mockAuth = { user: await signIn(role) };
}

beforeEach(async () => {
  // The first test compares store names with `name.en`, so the language has to be set before a
  // hook reads.
  await storage.write('@nolto_sy_language', 'en');
  await signInAs('customer');
});

afterEach(() => {
  jest.useRealTimers();
  // Without this, the next test could be answered from the cache of the last one, and its counts
  // of requests would mean nothing.
  queryClient.clear();
});

test('a store that closes is shown closed half a minute later, in the language of the screen', async () => {
  // Fake timers have to be in place before the hooks mount, or their refresh would be scheduled on
  // the real clock.
  jest.useFakeTimers();
  // The home also offers stores that are not featured.
  const sweets = world.stores.find(({ id }) => id === 'store-jazmatieh');
  if (!sweets) throw new Error('The store is gone.');
  const { result } = await renderReads(() => {
    // The list and the single store are read by separate queries, so both are watched to show that
    // they refresh at the same pace.
    const stores = useCustomerStores({ availableOnly: true }).data;
    const store = useStoreDetails(sweets.id).data;
    return [stores?.find(({ id }) => id === sweets.id), store];
  });
  await waitFor(() => expect(result.current).toMatchObject([{ name: sweets.name.en, isOpen: true }, { isOpen: true }]));

  // Changes the server's own record, so the hooks can learn of it only by reading again.
  sweets.isOpen = false;
  // 29 seconds leave the old state on view, and one more second completes the 30 after which both
  // queries read again.
  await act(() => jest.advanceTimersByTimeAsync(29_000));
  expect(result.current).toMatchObject([{ isOpen: true }, { isOpen: true }]);
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  await waitFor(() => expect(result.current).toMatchObject([{ isOpen: false }, { isOpen: false }]));
});

test('nothing is read for other roles, without a store, or while a screen does not need it', async () => {
  const sent = world.received.length;
  // Read as a customer, who may use these hooks, so it is the disabled flag, the empty id and the
  // missing id that hold the requests back.
  await renderReads(() => [useStores({ enabled: false }), useStoreDetails(''), useStoreProducts(undefined)]);
  expect(world.received).toHaveLength(sent);

  await signInAs('merchant');
  // Counted anew after signing in, so that requests made by the sign-in itself are not mistaken
  // for reads of the hooks.
  const signedIn = world.received.length;
  await renderReads(() => [useCustomerStores(), useCustomerStoreProductPage('store-yasmin', { page: 1, pageSize: 9 })]);
  // Without a user even valid ids must send nothing. The count is compared once, after both
  // renders.
  mockAuth = { user: null };
  await renderReads(() => [useStores(), useStoreDetails('store-yasmin'), useOrderReviewState('o1')]);
  expect(world.received).toHaveLength(signedIn);
});

test('a merchant reads his own store, and no address of the customers', async () => {
  await signInAs('merchant');
  const sent = world.received.length;
  const { result } = await renderReads(() => useStoreDetails('store-yasmin').data);
  await waitFor(() => expect(result.current).toMatchObject({ id: 'store-yasmin' }));
  // Looks only at requests sent since `sent` was taken. The details did arrive, so an empty list
  // means that they came by a path outside `/api/customer`.
  expect(world.received.slice(sent).filter(({ path }) => path.startsWith('/api/customer'))).toEqual([]);
});

test('each visit to a storefront reads its prices anew, with the last ones on view meanwhile', async () => {
  const product = world.stores.find(({ id }) => id === 'store-yasmin')?.products[0];
  if (!product) throw new Error('The store sells nothing.');
  const visit = () =>
    renderReads(() => {
      const { data } = useCustomerStoreProductPage('store-yasmin', { page: 1, pageSize: 9 });
      const found = data?.items.find(({ id }) => id === product.id);
      // A discounted product carries its regular price in `priceBefore`, and that is the one to
      // compare with `priceMinor`. Until the page has arrived the result is NaN, which equals no
      // price, so `waitFor` goes on waiting.
      return Number((found?.priceBefore ?? found?.price)?.minor);
    });
  const first = await visit();
  await waitFor(() => expect(first.result.current).toBe(product.priceMinor));
  // The first visit has to end, so that the second one mounts the hook afresh and does not merely
  // join a query in use.
  await first.unmount();

  const old = product.priceMinor;
  product.priceMinor += 5_000;
  // Held back before the second visit starts. Otherwise the new price might arrive before the
  // check that the old one is on view.
  const letGo = holdBack(world, '/api/customer/merchants');
  const second = await visit();
  // No waiting here: the cached price has to be there right after the render, while the answer is
  // still held.
  expect(second.result.current).toBe(old);
  letGo();
  await waitFor(() => expect(second.result.current).toBe(old + 5_000));
});

test('a review shows at once wherever it counts', async () => {
  const order = world.orders.find(({ groupId }) => groupId === 'group-layla');
  if (!order) throw new Error('No order can be reviewed.');
  const orders = qk.orders.list('unscoped', 'customer-layla');
  // Puts entries into the cache by hand, because a query that was never cached has no state in
  // which an invalidation could be seen.
  queryClient.setQueryData(orders, []);
  queryClient.setQueryData(qk.orders.details(order.id), {});

  const { result } = await renderReads(() => ({
    state: useOrderReviewState(order.id),
    ratings: usePublicMerchantRatings(order.storeId),
    submit: useSubmitOrderReview(order.id).mutateAsync,
  }));
  await waitFor(() =>
    expect(result.current).toMatchObject({ state: { isSuccess: true }, ratings: { isSuccess: true } }),
  );
  // `toMatchObject` compares the length of arrays, so this asks for no reviews yet and exactly two
  // stores, whatever their fields.
  expect(result.current.state.data).toMatchObject({ eligible: true, reviews: [], stores: [{}, {}] });
  // The sandbox may already hold reviews of this store, so the test looks for one more than before
  // and not for a fixed number.
  const count = result.current.ratings.data?.summary.count ?? 0;

  const review = { targetType: 'MERCHANT', targetId: order.storeId, rating: 4, comment: 'Good' } as const;
  await act(() => result.current.submit(review));
  await waitFor(() => expect(result.current.state.data?.reviews).toEqual([review]));
  await waitFor(() => expect(result.current.ratings.data?.summary.count).toBe(count + 1));
  expect(result.current.ratings.data?.reviews[0]).toMatchObject({ comment: 'Good' });
  // The list of orders becomes stale through the review, but the details of the order do not.
  // Invalidating more widely than that would fail the second check.
  expect(queryClient.getQueryState(orders)?.isInvalidated).toBe(true);
  expect(queryClient.getQueryState(qk.orders.details(order.id))?.isInvalidated).toBe(false);

  // The same review sent twice is refused with status 409, and the mutation has to pass that error
  // on to its caller.
  await act(() => expect(result.current.submit(review)).rejects.toMatchObject({ status: 409 }));
});

test('reviews are read page by page and stand in one list', async () => {
  const reviews = world.reviews.filter(({ targetId }) => targetId === 'store-hara');
  const { result } = await renderReads(() => usePublicMerchantRatings('store-hara'));
  await waitFor(() => expect(result.current.data?.reviews).toHaveLength(20));

  // Waits for one page before it asks for the next. The first read brought 20 reviews as page 1,
  // so pages 2 and 3 complete the list.
  for (const page of [2, 3]) {
    await act(() => result.current.fetchNextPage());
    await waitFor(() => expect(result.current.data?.pagination.page).toBe(page));
  }
  expect(result.current.hasNextPage).toBe(false);
  // Both sides are sorted, so the order of the list does not matter here, but a review that is
  // missing or read twice at a page break would fail.
  expect(result.current.data?.reviews.map(({ id }) => id).sort()).toEqual(reviews.map(({ id }) => id).sort());
});

test('a driver and a merchant read what customers read about them', async () => {
  const publicly = await renderReads(() => [
    usePublicDriverRatings('driver-yousef').data,
    usePublicMerchantRatings('store-yasmin').data,
  ]);
  await waitFor(() => expect(publicly.result.current).toMatchObject([{ driver: { name: 'يوسف درويش' } }, {}]));
  // Kept before the role changes, as the yardstick for what the driver and the merchant read about
  // themselves.
  const [ofDriver, ofStore] = publicly.result.current;

  await signInAs('driver');
  const driver = await renderReads(() => useDriverRatings().data);
  // `toEqual` treats an undefined property like an absent one, so the driver's own ratings have to
  // match the public ones except for the `driver` profile, which they lack.
  await waitFor(() => expect(driver.result.current).toEqual({ ...ofDriver, driver: undefined }));
  await signInAs('merchant');
  const merchant = await renderReads(() => useMerchantRatings().data);
  await waitFor(() => expect(merchant.result.current).toEqual(ofStore));
});
