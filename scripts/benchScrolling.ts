import type { Browser, Page } from 'playwright-core';
import { z } from 'zod';
import { Phone } from '../journeys/phone.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { resize } from '../sandbox/server/size.ts';
import { webRoot } from './builds.ts';

/** The longest lists of a customer, with a text that stands there once each has loaded. */
const stores = { path: '/explore', text: 'متاح الآن' };
const menu = { path: '/store/store-souq', text: 'آراء العملاء' };

/** Above the bar of the workspace. */
const VISIBLE_HEIGHT = 766;
const PAGES_TURNED = 20;

export type Scrolling = {
  /**
   * How much the app's own thread has to do while a person looks through a list, as a multiple of what swiping through
   * plain lines takes. A list scrolls on all the same, as on Android, but a press or an animation of the app would wait.
   */
  workInStores: number;
  workInMenu: number;
  /**
   * The share of frames that a person who swipes through the stores does not get to see as they should be: Chromium has
   * shown none in time, or one with blank parts, by its own count; or rows are missing, which only the app can know.
   */
  dropped: number;
};

/** The empty app shows the plain lines at "/list". */
export async function measureScrolling(browser: Browser, slowdown: number, emptyApp: string): Promise<Scrolling> {
  const server = await startSandbox({ port: 4400, webRoot });
  const phone = await Phone.unpack(browser, server);
  await phone.startSignedIn('customer', 'ar');
  resize(server.world, 200);
  // The clock of a phone on a journey can jump, so its frames are none of the browser's own.
  const storageState = await phone.page.context().storageState();
  // On a screen as fine as a phone's. For a coarse one, Chromium draws each text in a layer of its own.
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
  await phone.putAway();
  return { workInStores: throughStores / plainLines, workInMenu: throughMenu / plainLines, dropped };
}

async function swipe(page: Page): Promise<void> {
  const tools = await page.context().newCDPSession(page);
  for (const yDistance of [-3000, -3000]) {
    // Beside the cards: no finger rests on a phone's list while it runs, but a mouse would light up each card in turn.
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

/** A menu comes in pages, each of them a new list. */
function workOfTurningPages(page: Page): Promise<number> {
  return workDuring(page, async () => {
    for (let next = 2; next <= PAGES_TURNED; next += 1) {
      await page.getByRole('button', { name: 'الصفحة التالية' }).click();
      await page.locator(`[aria-label="الصفحة ${next}"][aria-selected="true"]`).waitFor();
    }
  });
}

/** The processor time of the page's own thread in seconds, which other programs on the machine do not lengthen. */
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

/** Chromium counts for each scroll how many frames it should have shown. */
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
  /** How far the list is scrolled, and where its last row ends that has been drawn. */
  offset: number;
  drawnTo: number;
};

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
