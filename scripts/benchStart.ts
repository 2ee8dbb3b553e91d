import type { Browser, BrowserContextOptions } from 'playwright-core';
import { Phone, type Portal } from '../journeys/phone.ts';
import type { RunningSandbox } from '../sandbox/server/server.ts';

/** Measurements of one start of the app: times in milliseconds, sizes in bytes. */
export type Start = {
  /** Time until the first element with a label is drawn: the launch cover, or the only text of the empty app. */
  firstScreen: number;
  /** Time until the first heading is drawn: that of role selection, or of the signed-in user's home. */
  firstPage: number;
  script: number;
};

/** The cookies and the storage that a phone keeps while the app is closed. */
type Kept = BrowserContextOptions['storageState'];

/** In English, because in Arabic the first start would restart the app to draw it from right to left. */
const newPhone = (url: string): Kept => ({
  cookies: [],
  origins: [{ origin: new URL(url).origin, localStorage: [{ name: '@nolto_sy_language', value: 'en' }] }],
});

export async function signedInPhone(browser: Browser, server: RunningSandbox, portal: Portal): Promise<Kept> {
  const phone = await Phone.create(browser, server);
  await phone.startSignedIn(portal);
  const kept = await phone.page.context().storageState();
  await phone.page.context().close();
  return kept;
}

/**
 * Measures one start of the app on a slowed processor. Each start renews the session, so the next one has to use the
 * returned `kept`.
 */
export async function measureStart(
  browser: Browser,
  slowdown: number,
  { url, until, kept = newPhone(url) }: { url: string; until: keyof Start; kept?: Kept },
): Promise<{ start: Start; kept: Kept }> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, storageState: kept });
  await context.addInitScript(() => {
    const awaited = { firstScreen: '#root [aria-label]', firstPage: '#root h1' };
    const isShown = (element: Element | null) => element && !element.closest('[aria-hidden="true"]');
    requestAnimationFrame(function look() {
      for (const [name, selector] of Object.entries(awaited)) {
        const isNew = performance.getEntriesByName(name).length === 0;
        if (isNew && isShown(document.querySelector(selector))) performance.mark(name);
      }
      requestAnimationFrame(look);
    });
  });
  const page = await context.newPage();
  const tools = await context.newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await page.goto(url);
  await page.waitForFunction((name) => performance.getEntriesByName(name).length > 0, until);

  const start = await page.evaluate(() => {
    const timeOf = (name: string) => performance.getEntriesByName(name)[0]?.startTime ?? 0;
    const firstScreen = timeOf('firstScreen');
    const script = performance
      .getEntriesByType('resource')
      .filter((entry) => entry instanceof PerformanceResourceTiming)
      .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd < firstScreen)
      .reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0);
    return { firstScreen, firstPage: timeOf('firstPage'), script };
  });
  const keptThen = await context.storageState();
  await context.close();
  return { start, kept: keptThen };
}
