import { foreground } from '@/platform/foreground';

const EVERY_MS = 60_000;

/**
 * Asks the server every minute whether the operator has ended the kiosk mode of this tablet. Otherwise the user would
 * be locked into an app that cannot run. Returns a function that stops it.
 */
export function pollKioskExits(): () => void {
  async function ask() {
    const { syncKioskExit } = await import('./merchantDeviceSync');
    // Without an answer the tablet stays in kiosk mode until the next request.
    await syncKioskExit().catch(() => undefined);
  }
  void ask();
  const timer = setInterval(ask, EVERY_MS);
  const stop = foreground.onReturn(ask);
  return () => {
    clearInterval(timer);
    stop();
  };
}
