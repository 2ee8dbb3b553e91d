import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { usePathname } from 'expo-router';
import { useState } from 'react';
import { Text } from 'react-native';
import { ActionPressable } from './ActionPressable';
import { PressShieldProvider, SAME_TAP_MS, TAPPING_MS } from './PressShield';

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

  await act(async () => {
    jest.advanceTimersByTime(SAME_TAP_MS);
    await open('/basket');
  });
  expect(isShielded()).toBe(true);
  await act(() => jest.advanceTimersByTimeAsync(SAME_TAP_MS));
  expect(isShielded()).toBe(false);
});

const taken: string[] = [];

/** The same button accepts two orders, and then confirms their pickup. */
function Steps() {
  const [step, setStep] = useState('Accept 1');
  const take = async () => {
    taken.push(step);
    setStep(step === 'Accept 1' ? 'Accept 2' : 'Confirm pickup');
  };
  return (
    <ActionPressable label={step} onPress={take}>
      <Text>{step}</Text>
    </ActionPressable>
  );
}

test('the next step under an impatient finger waits until the tapping has stopped', async () => {
  await render(<Steps />);
  const tap = async () => {
    const button = screen.getByRole('button');
    await act(async () => button.props.onStartShouldSetResponderCapture?.());
    await fireEvent.press(button);
  };
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  // A count that goes on in the name makes no other step of it.
  await tap();
  await tap();
  for (let times = 0; times < 4; times += 1) {
    await pass(TAPPING_MS - 100);
    await tap();
  }
  expect(taken).toEqual(['Accept 1', 'Accept 2']);
  await pass(TAPPING_MS);
  await tap();
  expect(taken).toEqual(['Accept 1', 'Accept 2', 'Confirm pickup']);
});
