import type { Browser, Page } from 'playwright-core';
import { z } from 'zod';
import { Phone } from '../journeys/phone.ts';
import { resizeMarketplace } from '../sandbox/server/resizeMarketplace.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { webRoot } from './builds.ts';

/** The longest lists that a customer sees, each with a text that appears once it has loaded. */
const stores = { path: '/explore', text: 'متاح الآن' };
const menu = { path: '/store/store-souq', text: 'آراء العملاء' };

/** Height of the list on the screen, above the tab bar. */
const VISIBLE_HEIGHT = 766;
const PAGES_TURNED = 20;

export type Scrolling = {
  /**
   * Processor time of the app's thread while a list is scrolled, as a multiple of the time for a list of plain lines.
   * Scrolling itself does not wait for that thread, on Android neither, but presses and animations do.
   */
  workInStores: number;
  workInMenu: number;
  /**
   * Share of the frames that are faulty while the stores are scrolled: frames that Chromium has dropped or drawn with
   * blank parts, and frames in which the app has not drawn all rows yet.
   */
  dropped: number;
};

/** `emptyApp` is the address of the empty app, which shows the plain lines at "/list". */
export async function measureScrolling(browser: Browser, slowdown: number, emptyApp: string): Promise<Scrolling> {
  const server = await startSandbox({ port: 4400, webRoot });
  const phone = await Phone.create(browser, server);
  await phone.startSignedIn('customer', 'ar');
  resizeMarketplace(server.world, 200);
  // A new context, because the clock of a journey's phone is simulated, and with it the browser does not draw frames by
  // itself.
  const storageState = await phone.page.context().storageState();
  // With the pixel density of a phone: at a lower one, Chromium draws each text in a layer of its own.
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    storageState,
  });

  async function open(address: string, text: string): Promise<Page> {
    const page = await context.newPage();
    await page.goto(address);
    await page.getByText(text, { exact: true }).first().waitFor();
    const tools = await context.newCDPSession(page);
    await tools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    return page;
  }

  const plainLines = await workOfSwiping(await open(`${emptyApp}/list`, 'Line 1'));
  const throughStores = await workOfSwiping(await open(server.url + stores.path, stores.text));
  const throughMenu = await workOfTurningPages(await open(server.url + menu.path, menu.text));
  const dropped = await framesDropped(browser, await open(server.url + stores.path, stores.text));
  await context.close();
  await phone.close();
  return { workInStores: throughStores / plainLines, workInMenu: throughMenu / plainLines, dropped };
}

async function swipe(page: Page): Promise<void> {
  const tools = await page.context().newCDPSession(page);
  for (const yDistance of [-3000, -3000]) {
    // Scrolls at the edge, beside the cards: the mouse would highlight each card that passes below it, which a finger
    // does not.
    await tools.send('Input.synthesizeScrollGesture', { x: 6, y: 500, yDistance, speed: 1500 });
  }
}

async function framesDropped(browser: Browser, page: Page): Promise<number> {
  await browser.startTracing(page, { categories: ['cc', 'benchmark'] });
  await page.evaluate(watchRows);
  await swipe(page);
  const moments: Moment[] = await page.evaluate(() => Reflect.get(window, 'moments'));
  const trace = await browser.stopTracing();
  return shareDropped(trace.toString()) + shareWithHoles(moments);
}

function workOfSwiping(page: Page): Promise<number> {
  return workDuring(page, () => swipe(page));
}

/** A menu is divided into pages, and each page draws a new list. */
function workOfTurningPages(page: Page): Promise<number> {
  return workDuring(page, async () => {
    for (let next = 2; next <= PAGES_TURNED; next += 1) {
      await page.getByRole('button', { name: 'الصفحة التالية' }).click();
      await page.locator(`[aria-label="الصفحة ${next}"][aria-selected="true"]`).waitFor();
    }
  });
}

/**
 * Processor time of the page's main thread during `act`, in seconds. Other programs on the machine do not change it.
 */
async function workDuring(page: Page, act: () => Promise<void>): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const workSoFar = async () => {
    const { metrics } = await tools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0;
  };
  const before = await workSoFar();
  await act();
  return (await workSoFar()) - before;
}

const scrollCount = z.object({
  name: z.literal('FrameSequenceTrackerV3'),
  args: z.object({
    name: z.literal('WheelScroll'),
    args: z.object({
      data: z.object({ expected: z.number(), dropped_v4: z.number(), checkerboarded: z.number() }),
    }),
  }),
});

/** Share of dropped and incomplete frames, from Chromium's own count of each scroll. */
function shareDropped(trace: string): number {
  const { traceEvents }: { traceEvents: unknown[] } = JSON.parse(trace);
  const counts = traceEvents.flatMap((event) => scrollCount.safeParse(event).data?.args.args.data ?? []);
  if (counts.length === 0) throw new Error('Chromium has counted no frames.');
  const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
  const faulty = sum(counts.map(({ dropped_v4, checkerboarded }) => dropped_v4 + checkerboarded));
  return faulty / sum(counts.map(({ expected }) => expected));
}

type Moment = {
  time: number;
  /** Scroll offset of the list, and the position at which its last drawn row ends. */
  offset: number;
  drawnTo: number;
};

/** Notes in every frame how far the list is scrolled and drawn. Runs in the page. */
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
 * Share of the time in which rows are missing on the screen. The browser scrolls on while the app is busy, so the user
 * sees a gap from the moment at which it reaches rows that are not drawn yet, until the app draws them.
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
