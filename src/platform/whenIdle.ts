/** For what nobody waits for: when the thread has nothing else to do, or after two seconds in which it always had. */
export function whenIdle(): Promise<void> {
  return new Promise((resolve) => requestIdleCallback(() => resolve(), { timeout: 2000 }));
}
