/*
 * Checks the lock around an action, first with a promise that the test resolves itself, then with
 * one that rejects.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useSinglePress } from './useSinglePress';

test('two presses in one moment run the action once, and the next press runs it again', async () => {
  let finish = () => {};
  const send = jest.fn((_order: string) => new Promise<void>((resolve) => (finish = resolve)));
  const { result } = await renderHook(() => useSinglePress(send));

  await act(async () => {
    // Both presses share the handler of one render, before `busy` is drawn, so the ref alone has
    // to stop the second.
    const { onPress } = result.current;
    void onPress('first');
    void onPress('second');
  });
  expect(send.mock.calls).toEqual([['first']]);
  expect(result.current.busy).toBe(true);

  await act(async () => finish());
  expect(result.current.busy).toBe(false);
  // This action stays pending, which is enough for counting the calls.
  await act(async () => void result.current.onPress('third'));
  expect(send).toHaveBeenCalledTimes(2);
});

test('a fault in the action is reported and leaves the button working', async () => {
  const report = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const fault = new Error('no handler');
  const send = jest.fn().mockRejectedValue(fault);
  const { result } = await renderHook(() => useSinglePress(send));

  // `onPress` resolves although the action rejects, since the hook catches the fault and logs it.
  await act(() => result.current.onPress());
  expect(report).toHaveBeenCalledWith(fault);
  expect(result.current.busy).toBe(false);
  // Were the lock still held after the fault, the count would stay at 1.
  await act(() => result.current.onPress());
  expect(send).toHaveBeenCalledTimes(2);
});
