/*
 * Tracks a running reload twice: a ref blocks a second pull at once, and state redraws the
 * indicator.
 */
import { useRef, useState } from 'react';

/** Props for pull-to-refresh. Pulling again while the reload runs does nothing. */
export function useManualRefresh(reload: () => unknown) {
  const running = useRef(false);
  const [refreshing, setRefreshing] = useState(false);

  function mark(isRunning: boolean) {
    running.current = isRunning;
    setRefreshing(isRunning);
  }

  async function onRefresh(): Promise<void> {
    if (running.current) return;
    mark(true);
    // Being async, it turns a synchronous throw of `reload` into a rejection, so `finally` still
    // runs.
    const run = async () => void (await reload());
    await run().finally(() => mark(false));
  }

  return { refreshing, onRefresh };
}
