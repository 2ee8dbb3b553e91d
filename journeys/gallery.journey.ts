import assert from 'node:assert/strict';
import { join } from 'node:path';
import type { Locator } from 'playwright-core';
import type { Area } from '../gallery/parts.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { buildGallery, galleryRoot } from '../scripts/builds.ts';
import { projectRoot } from '../scripts/expo.ts';
import type { Language } from '../src/core/market.ts';
import type { Journeys, Phone } from './phone.ts';

let built: Promise<void> | undefined;

async function inGallery(phone: Phone, language: Language, look: (url: string) => Promise<void>): Promise<void> {
  built ??= buildGallery();
  await built;
  const gallery = await startSandbox({ port: 4500, webRoot: galleryRoot });
  try {
    await phone.start({ language, link: gallery.url });
    await look(gallery.url);
  } finally {
    gallery.close();
  }
}

/**
 * Checks every shared part in the look of one workspace. The screenshots in `dist/gallery/` are for developers to look
 * at.
 */
async function lookAtParts(phone: Phone, area: Area, language: Language, url: string): Promise<void> {
  const { page } = phone;
  const links = page.locator(`a[href^="/${area}/"]`);
  await links.first().waitFor();
  const parts = await links.evaluateAll((found) => found.map((link) => link.getAttribute('href') ?? ''));

  const problems: string[] = [];
  page.on('pageerror', (error) => problems.push(`${page.url()}: ${error.message}`));
  page.on('console', (message) => {
    const isOurs = message.type() === 'error' && !message.text().startsWith('Failed to load resource');
    if (isOurs) problems.push(`${page.url()}: ${message.text()}`);
  });
  for (const part of parts) {
    await page.setViewportSize({ width: 390, height: 844 });
    await chooseScheme(phone, 'light');
    await page.goto(url + part);
    await page.getByText(/\S/).first().waitFor();
    await showWhole(phone);
    for (const colorScheme of ['light', 'dark'] as const) {
      await chooseScheme(phone, colorScheme);
      await phone.saveScreenshot(join(projectRoot, 'dist/gallery', `${part.slice(1)}-${language}-${colorScheme}.png`));
    }
    for (const width of [390, 320]) {
      await page.setViewportSize({ width, height: 844 });
      problems.push(...(await findLastingCutOff(phone)).map((text) => `${part}: cut off at ${width}: ${text}`));
    }
  }
  assert.deepEqual(problems, []);
}

/** Whether the whole control is on the screen without scrolling. */
function isInView(control: Locator): Promise<boolean> {
  return control.evaluate((element) => {
    const { x, width, top, bottom } = element.getBoundingClientRect();
    return [top + 2, bottom - 2].every((y) => element.contains(document.elementFromPoint(x + width / 2, y)));
  });
}

/** Switches between the light and the dark theme, without animations, and waits until the screen is drawn. */
async function chooseScheme({ page }: Phone, colorScheme: 'light' | 'dark'): Promise<void> {
  await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' });
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn, 50))));
}

/** Makes the window as high as its content. */
async function showWhole({ page }: Phone): Promise<void> {
  const height = await page.evaluate(() =>
    Math.max(...Array.from(document.querySelectorAll('*'), (element) => element.scrollHeight)),
  );
  await page.setViewportSize({ width: 390, height: Math.ceil(height) });
}

/**
 * Finds what stays cut off. A long list measures its rows again after the window has changed, which can take a moment.
 */
async function findLastingCutOff(phone: Phone): Promise<string[]> {
  let cutOff: string[] = [];
  for (let look = 0; look < 40; look += 1) {
    await chooseScheme(phone, 'light');
    cutOff = await findCutOff(phone);
    if (cutOff.length === 0) break;
  }
  return cutOff;
}

/** Texts and controls that reach beyond the edge of the screen, except in rows that scroll sideways. */
function findCutOff({ page }: Phone): Promise<string[]> {
  return page.evaluate(() => {
    const movesSideways = (element: Element): boolean =>
      /auto|scroll/.test(getComputedStyle(element).overflowX) && element.scrollWidth > element.clientWidth + 1;
    const isInMovingRow = (element: Element | null): boolean =>
      element !== null && (movesSideways(element) || isInMovingRow(element.parentElement));
    return Array.from(document.querySelectorAll('[role], input, textarea, [dir]'))
      .filter((element) => element.checkVisibility({ visibilityProperty: true, opacityProperty: true }))
      .filter((element) => {
        const { left, right, width } = element.getBoundingClientRect();
        return width > 0 && (left < -1 || right > window.innerWidth + 1) && !isInMovingRow(element);
      })
      .map((element) => element.getAttribute('aria-label') ?? element.textContent);
  });
}

const eyes: Record<Area, string> = {
  auth: 'a newcomer',
  customer: 'a customer',
  merchant: 'a merchant',
  driver: 'a driver',
  tenant: 'a tenant',
};

// One journey for each workspace and language, so that they run at the same time.
export const journeys: Journeys = {
  'a list to choose from shows its options in a low window': (phone) =>
    inGallery(phone, 'ar', async (url) => {
      await phone.page.setViewportSize({ width: 640, height: 360 });
      await phone.page.goto(`${url}/customer/cod`);
      await phone.press(/^المحافظة/);
      // Waits until the dialog accepts presses.
      await phone.page.getByRole('dialog').getByRole('button', { name: 'إغلاق' }).click({ trial: true });
      for (const option of ['كل المحافظات', 'دمشق']) assert(await isInView(phone.control(option)), option);
    }),
};
for (const area of Object.keys(eyes) as Area[]) {
  journeys[`a contributor looks at every shared part as ${eyes[area]} does, in Arabic`] = (phone) =>
    inGallery(phone, 'ar', (url) => lookAtParts(phone, area, 'ar', url));
  journeys[`a contributor looks at every shared part as ${eyes[area]} does, in English`] = (phone) =>
    inGallery(phone, 'en', (url) => lookAtParts(phone, area, 'en', url));
}
