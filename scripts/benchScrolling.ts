import type { Browser, Page } from 'playwright-core';
import { Phone } from '../journeys/phone.ts';
import { resize } from '../sandbox/market/size.ts';
import { startSandbox } from '../sandbox/server.ts';
import { webRoot } from './webBuild.ts';

/** What a customer scrolls through, with a text that stands there once it has loaded. */
const lists = [
  { name: 'explore with 200 stores', path: '/explore', text: 'متاح الآن' },
  { name: 'a store with 1,000 products', path: '/store/store-souq', text: 'آراء العملاء' },
];

/** Above the bar of the workspace. */
const VISIBLE_HEIGHT = 766;

/** The share of frames in which a person who swipes through a long list sees that rows are missing. */
export async function measureScrolling(browser: Browser, slowdown: number) {
  const server = await startSandbox({ port: 4400, webRoot });
  const phone = await Phone.unpack(browser, server);
  await phone.startSignedIn('customer', 'ar');
  resize(server.world, 200);
  // The clock of a phone on a journey can jump, so its frames are none of the browser's own.
  const storageState = await phone.page.context().storageState();
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, storageState });

  const measured: { name: string; holes: number }[] = [];
  for (const { name, path, text } of lists) {
    const page = await context.newPage();
    await page.goto(server.url + path);
    await page.getByText(text, { exact: true }).first().waitFor();
    measured.push({ name, holes: await swipe(page, slowdown) });
    await page.close();
  }
  await context.close();
  await phone.putAway();
  return measured;
}

type Moment = {
  time: number;
  /** How far the list is scrolled, and where its last row ends that has been drawn. */
  offset: number;
  drawnTo: number;
};

async function swipe(page: Page, slowdown: number): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await page.evaluate(watchRows);
  for (const yDistance of [-3000, -3000]) {
    await tools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance, speed: 1500 });
  }
  return shareWithHoles(await page.evaluate(() => Reflect.get(window, 'moments')));
}

/** Runs in the page. */
function watchRows(): void {
  const moments: Moment[] = [];
  Object.assign(window, { moments });
  const isList = (element: Element) => element.scrollHeight > element.clientHeight + 1 && element.clientHeight > 500;
  const list = Array.from(document.querySelectorAll('*')).findLast(isList);
  requestAnimationFrame(function look(time) {
    const controls = Array.from(list?.querySelectorAll('[role="button"]') ?? []);
    const offset = list?.scrollTop ?? 0;
    const drawnTo = offset + Math.max(...controls.map((control) => control.getBoundingClientRect().bottom));
    moments.push({ time, offset, drawnTo });
    requestAnimationFrame(look);
  });
}

/**
 * The browser goes on scrolling while the app is busy, until it comes to rows that the app has not drawn yet. From then
 * on a person sees a hole, up to the next moment at which the app draws.
 */
function shareWithHoles(moments: Moment[]): number {
  const end = Math.max(...moments.map(({ drawnTo }) => drawnTo));
  const withHoles = moments.slice(1).map(({ time, offset }, index) => {
    const before = moments[index];
    if (!before || offset <= before.offset) return 0;
    const hole = Math.min(offset + VISIBLE_HEIGHT, end) - before.drawnTo;
    return (time - before.time) * Math.min(1, Math.max(0, hole / (offset - before.offset)));
  });
  const duration = (moments.at(-1)?.time ?? 0) - (moments[0]?.time ?? 0);
  return withHoles.reduce((sum, time) => sum + time, 0) / duration;
}
