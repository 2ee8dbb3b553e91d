/** Resolves when JavaScript is idle, or after two seconds at the latest. For work that is not urgent. */
export function whenIdle(): Promise<void> {
  return new Promise((resolve) => {
    // Safari cannot tell when it is idle. A moment's pause does as well there.
    if (!globalThis.requestIdleCallback) setTimeout(resolve, 200);
    else requestIdleCallback(() => resolve(), { timeout: 2000 });
  });
}
