/*
 * Runs `ActionPressable` on fake timers and checks at which moment a press gets through. Most
 * cases move the clock to just before and then exactly to the end of the reading time, so they
 * depend on a wait of 1000 ms. Whether a control is blocked is found out by pressing it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ToastContext, ToastLayer } from '../dialogs/ToastLayer';
import { LaunchCoverContext } from '../launch/launchCover';
import { ActionPressable } from './ActionPressable';
import { noteEarlyTap } from './PressShield';

// The screen counts as focused throughout, so only dialogs, the launch cover, the terms and early
// taps affect the wait.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async variant also lets promises settle between timers, and `act` applies the state updates
 * that follow.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const order = jest.fn();

/** "Place order", and a dialog over it if it has one. */
function Review({ total, hasDialog = false }: { total: number; hasDialog?: boolean }) {
  // Held above both buttons, so that the dialog and the button below it work with the same list of
  // layers.
  const [layers, setLayers] = useState<string[]>([]);
  return (
    <ToastContext value={{ layers, setLayers }}>
      <ActionPressable label="Place order" agreesTo={`${total}`} onPress={order}>
        {null}
      </ActionPressable>
      {hasDialog && (
        <ToastLayer>
          <ActionPressable label="Pay" agreesTo="dialog" onPress={order}>
            {null}
          </ActionPressable>
        </ToastLayer>
      )}
    </ToastContext>
  );
}

/**
 * Clears the mock first, because both buttons share `order` and earlier presses would count
 * otherwise.
 */
async function canPress(name = 'Place order'): Promise<boolean> {
  order.mockClear();
  await fireEvent.press(screen.getByRole('button', { name }));
  return order.mock.calls.length > 0;
}

test('a price that rises below a dialog has to be in view for a second, and one that stays the same stays read', async () => {
  const { rerender } = await render(<Review total={100} />);
  await pass(1000);
  expect(await canPress()).toBe(true);

  await rerender(<Review total={100} hasDialog />);
  await pass(1000);
  expect(await canPress('Pay')).toBe(true);
  await rerender(<Review total={100} />);
  expect(await canPress()).toBe(true);

  // The new price spends 5000 ms below the dialog, and none of it counts. After the dialog has
  // gone, 900 ms are too short and 1000 ms are enough.
  await rerender(<Review total={120} hasDialog />);
  await pass(5000);
  await rerender(<Review total={120} />);
  await pass(900);
  expect(await canPress()).toBe(false);
  await pass(100);
  expect(await canPress()).toBe(true);
});

test('an order that was drawn behind the launch cover has to be in view for a second, too', async () => {
  const app = (isStarting: boolean) => (
    <LaunchCoverContext value={isStarting}>
      <Review total={100} />
    </LaunchCoverContext>
  );
  // The 1800 ms behind the cover do not count, so the second starts when the cover goes.
  const { rerender } = await render(app(true));
  await pass(1800);
  await rerender(app(false));
  await pass(900);
  expect(await canPress()).toBe(false);
  await pass(100);
  expect(await canPress()).toBe(true);
});

test('a control stays busy during a press, also when its terms go meanwhile', async () => {
  // Ends the running press when called. Until then, the promise from `save` keeps the control
  // busy.
  let answer = () => {};
  const save = jest.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  const form = (failure?: string) => (
    <ActionPressable label="Save" agreesTo={failure} onPress={save}>
      {null}
    </ActionPressable>
  );
  const { rerender } = await render(form('The price has changed'));
  await pass(1000);
  await fireEvent.press(screen.getByRole('button'));
  // Without terms, another component is drawn in place of the old one. The busy state survives
  // because it is held in `ActionPressable`, above both.
  await rerender(form());
  expect(screen.getByRole('button')).toBeBusy();
  await fireEvent.press(screen.getByRole('button'));
  expect(save).toHaveBeenCalledTimes(1);
  await act(async () => answer());
  expect(screen.getByRole('button')).not.toBeBusy();
});

test('early taps prolong the second until they end, or for three seconds', async () => {
  const { rerender } = await render(<Review total={100} />);
  // The tap at 900 ms moves the end of the wait: at 1600 ms the button is still blocked, and at
  // 1700 ms, 800 ms after the tap, it is free.
  await pass(900);
  noteEarlyTap();
  await pass(700);
  expect(await canPress()).toBe(false);
  await pass(100);
  expect(await canPress()).toBe(true);

  await rerender(<Review total={120} />);
  // Taps every 500 ms come too fast for the wait to end by itself. After six rounds, at 3000 ms,
  // the button is free although the last tap was only 500 ms ago.
  for (let ms = 0; ms < 3000; ms += 500) {
    expect(await canPress()).toBe(false);
    noteEarlyTap();
    await pass(500);
  }
  expect(await canPress()).toBe(true);
});
