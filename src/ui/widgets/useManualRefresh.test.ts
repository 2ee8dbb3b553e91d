/*
 * Checks the lock of `useManualRefresh` with reloads that the test settles by hand.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useManualRefresh } from './useManualRefresh';

test('pulling again while the reload runs does nothing, and a failed reload can be tried again', async () => {
  const runs: PromiseWithResolvers<void>[] = [];
  const reload = () => {
    const run = Promise.withResolvers<void>();
    runs.push(run);
    return run.promise;
  };
  const { result } = await renderHook(() => useManualRefresh(reload));
  // Both pulls use this handler from one render, so the second is stopped by the ref and not by
  // redrawn state.
  const { onRefresh } = result.current;
  let first = Promise.resolve();
  await act(async () => {
    first = onRefresh();
    await onRefresh();
  });
  expect(runs).toHaveLength(1);
  expect(result.current.refreshing).toBe(true);

  await act(async () => {
    runs[0]?.reject(new Error('offline'));
    // The hook clears its mark but passes the error on to whoever awaits `onRefresh`.
    await expect(first).rejects.toThrow('offline');
  });
  expect(result.current.refreshing).toBe(false);
  await act(async () => void result.current.onRefresh());
  expect(runs).toHaveLength(2);
});
