import { act, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { renderRoutes } from '@/testing/renderRoutes';
import { SAME_TAP_MS, useShieldedLayer } from './PressShield';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

let show: (visible: boolean) => void;

function Screen() {
  const [isVisible, setIsVisible] = useState(false);
  show = setIsVisible;
  useShieldedLayer(isVisible);
  return <Text>menu</Text>;
}

test('a layer that comes up just as the last moment without touches ends does not block the app for good', async () => {
  await renderRoutes({ index: Screen }, { initialUrl: '/' });
  const isShielded = () => screen.queryByTestId('press-shield', { includeHiddenElements: true }) !== null;
  await act(() => jest.advanceTimersByTimeAsync(SAME_TAP_MS));
  expect(isShielded()).toBe(false);

  await act(async () => show(true));
  expect(isShielded()).toBe(true);
  await act(async () => {
    jest.advanceTimersByTime(SAME_TAP_MS);
    show(false);
  });
  expect(isShielded()).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(SAME_TAP_MS));
  expect(isShielded()).toBe(false);
});
