import type { Browser, BrowserContextOptions } from 'playwright-core';
import { Phone, type Portal } from '../journeys/phone.ts';
import type { RunningSandbox } from '../sandbox/server/server.ts';

/** In milliseconds and bytes. */
export type Start = {
  /** What is drawn first has a label for screen readers: here the launch cover, in the empty app its only text. */
  firstScreen: number;
  /** The first heading is that of role selection, or of the home of whoever is signed in. */
  firstPage: number;
  script: number;
};

/** What a phone keeps while the app is closed. */
type Kept = BrowserContextOptions['storageState'];

/** English needs no restart, since a browser starts from left to right. */
const newPhone = (url: string): Kept => ({
  cookies: [],
  origins: [{ origin: new URL(url).origin, localStorage: [{ name: '@nolto_sy_language', value: 'en' }] }],
});

export async function signedInPhone(browser: Browser, server: RunningSandbox, portal: Portal): Promise<Kept> {
  const phone = await Phone.unpack(browser, server);
  await phone.startSignedIn(portal);
  const kept = await phone.page.context().storageState();
  await phone.page.context().close();
  return kept;
}

/** One start of the app on a slowed processor. Each renews the session, so the next one goes on from what is kept. */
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
