/*
 * Checks the proof of delivery in two ways. The first test goes through the screen against a
 * sandbox server, from a failed read to the full-screen picture and back. The others call the
 * viewport functions directly, with plain numbers and no screen.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { constrainProofViewport, fingerPositionsOf, followFingers } from './proofViewport';
import { ScopedProofOfDelivery } from './ScopedProofOfDelivery';

test('a store looks closely at the proof of an order that its own record does not carry', async () => {
  const { world } = connectSandbox();
  const order = world.orders.find(({ storeId, driverId }) => storeId === 'store-yasmin' && driverId !== null);
  if (!order) throw new Error('The market has no such order.');
  order.photoUrl = '/media/product/photo.png';
  await signIn('merchant');
  // Planned before the screen is drawn, so that its first read fails and the retry button appears.
  planFault(world, { path: `/api/delivery-proof/${order.id}`, kind: 'drop' });
  await renderRoutes(
    { '(merchant)/order': () => <ScopedProofOfDelivery orderId={order.id} /> },
    { initialUrl: '/order' },
  );

  await press('Retry loading delivery proof');
  expect(screen.queryByText('Recipient signature')).toBeNull();
  // The picture and the caption below it are both buttons with this name. The first one is the
  // picture.
  const [picture] = screen.getAllByRole('button', { name: 'Delivery photo · View full screen' });
  if (picture) await fireEvent.press(picture);
  // Six presses reach the largest zoom, 1 + 6 × 0.5 = 4, and the seventh shows that it ends there.
  for (let press = 0; press < 7; press += 1) await fireEvent.press(screen.getByRole('button', { name: '+' }));
  // The dots match the single character that `inOwnDirection` puts on each side of the number.
  expect(screen.getByText(/^Original size · .400%.$/)).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(screen.queryByText('Pinch to zoom and drag to explore')).toBeNull();
});

const canvas = { width: 300, height: 400 };

// In turn: past the edges, where scale 2 leaves 300 × (2 - 1) / 2 = 150 points sideways; moved
// without zoom; zoomed too far; and not a number.
test.each([
  [
    { scale: 2, x: 999, y: -999 },
    { scale: 2, x: 150, y: -200 },
  ],
  [
    { scale: 1, x: 40, y: -40 },
    { scale: 1, x: 0, y: 0 },
  ],
  [
    { scale: 9, x: 0, y: 0 },
    { scale: 4, x: 0, y: 0 },
  ],
  [
    { scale: Number.NaN, x: Number.NaN, y: 0 },
    { scale: 1, x: 0, y: 0 },
  ],
])('a picture held at %j lies at %j', (wanted, lies) => {
  expect(constrainProofViewport(wanted, canvas)).toEqual(lies);
});

test('one finger moves the picture, two magnify it where it lies', () => {
  const touch = (pageX: number, pageY: number) => ({ pageX, pageY });
  const viewport = { scale: 2, x: 10, y: 20 };
  expect(followFingers(viewport, fingerPositionsOf([touch(0, 0)]), fingerPositionsOf([touch(5, -5)]))).toEqual({
    scale: 2,
    x: 15,
    y: 15,
  });
  // The fingers part from 50 to 75 points, so the scale grows from 2 to 2 × 75 / 50 = 3, and the
  // position stays.
  const pinch = followFingers(
    viewport,
    fingerPositionsOf([touch(0, 0), touch(0, 50)]),
    fingerPositionsOf([touch(0, 0), touch(0, 75)]),
  );
  expect(pinch).toEqual({ scale: 3, x: 10, y: 20 });
});
