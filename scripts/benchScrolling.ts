import type { Browser, Page } from 'playwright-core';
import { z } from 'zod';
import { Phone } from '../journeys/phone.ts';
import { resize } from '../sandbox/market/size.ts';
import { startSandbox } from '../sandbox/server.ts';
import { webRoot } from './webBuild.ts';

/** What a customer scrolls through, with a text that stands there once it has loaded. */
const lists = [
  { name: 'explore with 200 stores', path: '/explore', text: 'متاح الآن' },
  { name: 'a store with 1,000 products', path: '/store/store-souq', text: 'آراء العملاء' },
];

/** The share of frames that do not reach the screen in time while a person swipes through a long list. */
export async function measureScrolling(browser: Browser, slowdown: number) {
  const server = await startSandbox({ port: 4400, webRoot });
  const phone = await Phone.unpack(browser, server);
  await phone.startSignedIn('customer', 'ar');
  resize(server.world, 200);
  // The clock of a phone on a journey can jump, so its frames are none of the browser's own.
  const storageState = await phone.page.context().storageState();
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, storageState });

  const measured: { name: string; dropped: number }[] = [];
  for (const { name, path, text } of lists) {
    const page = await context.newPage();
    await page.goto(server.url + path);
    await page.getByText(text, { exact: true }).first().waitFor();
    measured.push({ name, dropped: await swipe(page, slowdown) });
    await page.close();
  }
  await context.close();
  await phone.putAway();
  return measured;
}

/** What Chromium notes about every frame. */
const frameEvent = z.object({
  name: z.literal('PipelineReporter'),
  args: z.object({
    frame_reporter: z.object({ scroll_state: z.string(), state: z.string(), has_missing_content: z.boolean() }),
  }),
});

async function swipe(page: Page, slowdown: number): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  await page
    .context()
    .browser()
    ?.startTracing(page, { categories: ['cc', 'benchmark'] });
  for (const yDistance of [-3600, 3600, -3600]) {
    await tools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance, speed: 1500 });
  }
  const trace = await page.context().browser()?.stopTracing();

  const events = z.object({ traceEvents: z.array(z.unknown()) }).parse(JSON.parse(String(trace))).traceEvents;
  const frames = events
    .map((event) => frameEvent.safeParse(event).data?.args.frame_reporter)
    .filter((frame) => frame !== undefined)
    .filter(({ scroll_state, state }) => scroll_state !== 'SCROLL_NONE' && state !== 'STATE_NO_UPDATE_DESIRED');
  const dropped = frames.filter(({ state, has_missing_content }) => state === 'STATE_DROPPED' || has_missing_content);
  console.log(frames.length, dropped.length);
  return dropped.length / frames.length;
}
