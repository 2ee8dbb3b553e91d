/*
 * Runs the rating panel against the sandbox server and checks both what the customer sees and
 * which reviews the server holds. A new sandbox is connected before each test, and the tests plan
 * faults in it to refuse or drop requests. The panel is opened through a small set of routes, so
 * that a test can leave it and come back.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { type Href, router } from 'expo-router';
import { queryClient } from '@/core/queryCache';
import { place, press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { reviewKeys } from '../reviews.queries';
import { OrderRatingPanel } from './OrderRatingPanel';

/**
 * Assigned before each test, which is why path and sent are functions: values computed while the
 * module loads would miss them.
 */
let world: World;
let orderId: string;

const submit = /^Submit rating/;
const path = () => `/api/customer/orders/${orderId}/review`;
const sent = () => world.received.filter((request) => request.method === 'POST' && request.path === path());

async function open() {
  await signIn('customer');
  // The second screen exists only to be visited, so that the panel's screen is replaced.
  const screens = { order: () => <OrderRatingPanel orderId={orderId} />, elsewhere: place('another screen') };
  await renderRoutes(screens, { initialUrl: '/order' });
  await settle();
}

async function goTo(path: '/order' | '/elsewhere') {
  await act(() => router.replace(path as Href));
  await settle();
}

beforeEach(() => {
  ({ world } = connectSandbox());
  // The tests count on this order having two stores and a driver, which makes three things to
  // rate.
  orderId = world.orders.find(({ groupId }) => groupId === 'group-layla')?.id ?? '';
});

test('each store and the driver are rated by themselves, and only with a star', async () => {
  await open();
  expect(screen.getAllByText(/^Rate the (store: .+|driver)$/)).toHaveLength(3);

  // Pressing without a star brings up a dialog that repeats the card's question, hence two
  // matches, and nothing is posted.
  await press(/^Submit rating: Rate the driver/);
  expect(screen.getAllByText('How was your delivery experience?')).toHaveLength(2);
  expect(sent()).toHaveLength(0);
  await press('OK');

  await press('Rate the driver: 4 / 5', 'radio');
  expect(screen.getAllByText(String.fromCodePoint(Number(Ionicons.glyphMap.star)))).toHaveLength(4);
  // A comment of blanks only must arrive as null and not as text.
  await fireEvent.changeText(screen.getByLabelText('Rate the driver: Add a comment'), '   ');
  await press(/^Submit rating: Rate the driver/);
  expect(world.reviews[0]).toMatchObject({ targetType: 'DRIVER', rating: 4, comment: null });
  expect(screen.getByRole('radio', { name: 'Rate the driver: 4 / 5' })).toBeDisabled();
  // The driver's card no longer offers a button, while both stores still do.
  expect(screen.getAllByRole('button', { name: submit })).toHaveLength(2);
});

test('whoever has rated a dish elsewhere can rate its store and the driver here', async () => {
  const dish = { targetType: 'PRODUCT', targetId: 'falafel', rating: 5 };
  // The only review is for a dish, so it must not count as a rating of the store or the driver.
  const state = { eligible: true, stores: [{ id: 'store-yasmin' }], driver: { id: 'driver-khaled' }, reviews: [dish] };
  // With status 200 and a body, this fault serves as a prepared answer to the panel's read.
  planFault(world, { path: path(), kind: 'refuse', status: 200, body: state });
  await open();
  expect(screen.getAllByRole('button', { name: submit })).toHaveLength(2);
});

// With "drop" the customer has to confirm a dialog and send again; with "dropAnswer" the first
// press must already end in success. Either way the server may hold only one review.
test.each(['drop', 'dropAnswer'] as const)('a rating whose sending ends in "%s" is there once', async (kind) => {
  await open();
  await press('Rate the driver: 5 / 5', 'radio');
  await fireEvent.changeText(screen.getByLabelText('Rate the driver: Add a comment'), 'Friendly');
  planFault(world, { path: path(), method: 'POST', kind });
  await press(/^Submit rating: Rate the driver/);

  expect(screen.queryAllByText(/^Not confirmed/)).toHaveLength(kind === 'drop' ? 1 : 0);
  if (kind === 'drop') {
    await press('OK');
    // The failed attempt must leave the comment in place, so that it need not be typed again.
    expect(screen.getByDisplayValue('Friendly')).toBeTruthy();
    await press(/^Submit rating: Rate the driver/);
  }
  expect(screen.getAllByText('Your rating was submitted').length).toBeGreaterThan(0);
  expect(world.reviews.filter((review) => review.orderId === orderId)).toHaveLength(1);
});

test('what has been typed stays after a look at another screen, and when the ratings cannot be read again', async () => {
  // The first read is refused, so the cards appear only after Retry.
  planFault(world, { path: path(), kind: 'refuse' });
  await open();
  await press('Retry');
  await fireEvent.changeText(screen.getByLabelText('Rate the driver: Add a comment'), 'Friendly');
  await goTo('/elsewhere');
  expect(screen.getByText('another screen')).toBeTruthy();
  await goTo('/order');
  expect(screen.getByDisplayValue('Friendly')).toBeTruthy();

  // This time a read fails after one has succeeded: the notice must appear together with the cards
  // and their drafts, not instead of them.
  planFault(world, { path: path(), kind: 'refuse' });
  await queryClient.refetchQueries({ queryKey: reviewKeys.order(orderId) });
  await settle();
  expect(screen.getByText('Ratings could not be loaded. Try again.')).toBeTruthy();
  expect(screen.getByDisplayValue('Friendly')).toBeTruthy();
});
