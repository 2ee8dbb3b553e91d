/** Resolves when JavaScript is idle, or after two seconds at the latest. For work that is not urgent. */
export function whenIdle(): Promise<void> {
  return new Promise((resolve) => requestIdleCallback(() => resolve(), { timeout: 2000 }));
}
