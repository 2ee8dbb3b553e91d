import { act, fireEvent, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { place, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import type { World } from '../../../sandbox/server/world';
import { GatewayConsoleScreen } from './GatewayConsoleScreen';

const PATH = '/api/superadmin/finance/v2/sham-cash';

let world: World;
beforeEach(() => {
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener');
  ({ world } = connectSandbox());
});

async function openSecurity() {
  await signIn('superadmin', { locale: 'en' });
  await renderRoutes(
    { index: GatewayConsoleScreen, 'superadmin/notifications': place('messages') },
    { initialUrl: '/' },
  );
  await settle();
  await press(/^Explore your financial workspace/);
  await press('Security');
}

const press = async (name: string | RegExp, index = 0) => {
  await fireEvent.press(screen.getAllByRole('button', { name })[index] as never);
  for (let turn = 0; turn < 3; turn += 1) await settle();
  await act(() => jest.advanceTimersByTimeAsync(1100));
};

test('a new secret outlives a failed look at the wallet, and is gone when the app is left', async () => {
  await openSecurity();
  await press('Rotate service credential');
  planFault(world, { path: PATH, method: 'GET', kind: 'drop', next: 3 });
  await press(
    'Rotate service credential',
    -1 + screen.getAllByRole('button', { name: 'Rotate service credential' }).length,
  );
  await press('Reveal one-time secret');
  expect(screen.getByText(/^nsc_.{24,}/)).toBeTruthy();

  const leaveApp = jest.mocked(AppState.addEventListener).mock.calls.map(([, listener]) => listener);
  AppState.currentState = 'background';
  await act(async () => leaveApp.forEach((listener) => void listener('background')));
  expect(screen.queryByText(/^nsc_.{24,}/)).toBeNull();
  AppState.currentState = 'active';
});

test('whoever has no right finds no button that works', async () => {
  Object.assign(world.accounts.find(({ id }) => id === 'superadmin') ?? {}, { isObserver: true });
  await openSecurity();
  for (const name of ['Emergency stop', 'Save security policy', 'Issue service credential', 'Place financial hold'])
    expect(screen.getByRole('button', { name })).toBeDisabled();
});
