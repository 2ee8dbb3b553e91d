import { foreground } from '@/platform/foreground';

const EVERY_MS = 60_000;

/**
 * Asks again and again whether the operator has lifted the lock of this tablet, so that nobody is shut in with an app that
 * cannot run. Returns how to stop.
 */
export function followKioskExits(): () => void {
  async function ask() {
    const { obeyKioskExit } = await import('./merchantDeviceSync');
    // Without an answer the tablet stays locked until the next time.
    await obeyKioskExit().catch(() => undefined);
  }
  void ask();
  const timer = setInterval(ask, EVERY_MS);
  const stop = foreground.onReturn(ask);
  return () => {
    clearInterval(timer);
    stop();
  };
}
