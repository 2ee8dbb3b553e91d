/*
 * Checks the two conditions that keep a visible modal layer off the screen: a launch cover over
 * the app, and a screen that is not focused. `visible` stays set throughout, so only the context
 * or the focus can account for a change.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { LaunchCoverContext } from '../launch/launchCover';
import { ModalLayer } from './ModalLayer';

let mockIsInFront = true;
jest.mock('expo-router', () => ({ useIsFocused: () => mockIsInFront }));

test('a dialog that an early screen opens waits until the launch cover has gone', async () => {
  const app = (isCovered: boolean) => (
    <LaunchCoverContext value={isCovered}>
      <ModalLayer visible language="en" onRequestClose={() => undefined}>
        <Text>Where do you live?</Text>
      </ModalLayer>
    </LaunchCoverContext>
  );
  const { rerender } = await render(app(true));
  expect(screen.queryByText('Where do you live?')).toBeNull();
  await rerender(app(false));
  expect(screen.getByText('Where do you live?')).toBeTruthy();
});

test('a dialog is hidden while another screen is in front of its own', async () => {
  const dialog = () => (
    <ModalLayer visible language="en" onRequestClose={() => undefined}>
      <Text>Which day?</Text>
    </ModalLayer>
  );
  const { rerender } = await render(dialog());
  // The loop assigns the very variable that the mocked hook reads, so a plain rerender sees the
  // new focus. It ends with true, the value it started from.
  for (mockIsInFront of [false, true]) {
    await rerender(dialog());
    expect(screen.queryAllByText('Which day?')).toHaveLength(mockIsInFront ? 1 : 0);
  }
});
