import type { Browser, Page } from 'playwright-core';
import { z } from 'zod';
import { Phone } from '../journeys/phone.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { resize } from '../sandbox/server/size.ts';
import { webRoot } from './webBuild.ts';

/** What a customer scrolls through, with a text that stands there once it has loaded. */
const lists = [
  { name: 'explore with 200 stores', path: '/explore', text: 'متاح الآن' },
  { name: 'a store with 1,000 products', path: '/store/store-souq', text: 'آراء العملاء' },
];

/** Above the bar of the workspace. */
const VISIBLE_HEIGHT = 766;
const FRAME = 1000 / 60;

export type Scrolling = {
  name: string;
  /**
   * The share of frames that a person who swipes through the list does not get to see as they should be: Chromium has
   * shown none in time, or one with blank parts, by its own count; or rows are missing, which only the app can know.
   */
  dropped: number;
  /**
   * The share of frames in which the app's own thread was still busy with the one before. The list scrolls on all the
   * same, as on Android, but a press or an animation of the app would wait.
   */
  busy: number;
};

export async function measureScrolling(browser: Browser, slowdown: number): Promise<Scrolling[]> {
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

  const measured: Scrolling[] = [];
  for (const { name, path, text } of lists) {
    const page = await context.newPage();
    await page.goto(server.url + path);
    await page.getByText(text, { exact: true }).first().waitFor();
    measured.push({ name, ...(await swipe(browser, page, slowdown)) });
    await page.close();
  }
  await context.close();
  await phone.putAway();
  return measured;
}

async function swipe(browser: Browser, page: Page, slowdown: number): Promise<Omit<Scrolling, 'name'>> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await browser.startTracing(page, { categories: ['cc', 'benchmark'] });
  await page.evaluate(watchRows);
  for (const yDistance of [-3000, -3000]) {
    // Beside the cards: no finger rests on a phone's list while it runs, but a mouse would light up each card in turn.
    await tools.send('Input.synthesizeScrollGesture', { x: 6, y: 500, yDistance, speed: 1500 });
  }
  const moments: Moment[] = await page.evaluate(() => Reflect.get(window, 'moments'));
  const trace = await browser.stopTracing();
  return { dropped: shareDropped(trace.toString()) + shareWithHoles(moments), busy: shareBusy(moments) };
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

function shareBusy(moments: Moment[]): number {
  const frames = ((moments.at(-1)?.time ?? 0) - (moments[0]?.time ?? 0)) / FRAME;
  return Math.max(0, 1 - (moments.length - 1) / frames);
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
