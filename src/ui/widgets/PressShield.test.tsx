/*
 * Replays, on fake timers, a route change that falls on the very end of the shield's pause, and
 * checks that the shield stays up and still comes down afterwards.
 */
import { act, render, screen } from '@testing-library/react-native';
import { usePathname } from 'expo-router';
import { PressShieldProvider, SAME_TAP_MS } from './PressShield';

jest.mock('expo-router', () => ({ usePathname: jest.fn() }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const isShielded = () => screen.queryByTestId('press-shield', { includeHiddenElements: true }) !== null;

test('a screen that opens just as the moment without touches ends does not block the app for good', async () => {
  const { rerender } = await render(<PressShieldProvider />);
  const open = (pathname: string) => {
    jest.mocked(usePathname).mockReturnValue(pathname);
    return rerender(<PressShieldProvider />);
  };
  await open('/menu');
  expect(isShielded()).toBe(true);

  // The first pause ends with a count of 1 just as the new path raises the count to 2. The two
  // differ, so the shield stays up for another 400 ms.
  await act(async () => {
    jest.advanceTimersByTime(SAME_TAP_MS);
    await open('/basket');
  });
  expect(isShielded()).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(SAME_TAP_MS));
  expect(isShielded()).toBe(false);
});
