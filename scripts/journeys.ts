// Runs every journey, or those with the given words in their name: `npm run journeys wrong password`.

import { globSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { type Journeys, Phone } from '../journeys/phone.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { buildForBrowser, webRoot } from './builds.ts';
import { startChromium } from './chromium.ts';
import { projectRoot } from './expo.ts';

const words = process.argv.slice(2).join(' ').toLowerCase();
const waiting: [string, Journeys[string]][] = [];
for (const file of globSync('journeys/*.journey.ts', { cwd: projectRoot }).sort()) {
  const { journeys }: { journeys: Journeys } = await import(`../${file}`);
  waiting.push(...Object.entries(journeys).filter(([name]) => name.toLowerCase().includes(words)));
}
if (waiting.length === 0) throw new Error(`No journey has "${words}" in its name.`);

await buildForBrowser();
const browser = await startChromium();

/** Runs one journey on a phone and a server of its own. Resolves to whether it has passed. */
async function runJourney(name: string, journey: Journeys[string]): Promise<boolean> {
  const startedAt = performance.now();
  const phone = await Phone.create(browser, await startSandbox({ port: 4300, webRoot }));
  try {
    await journey(phone);
    console.log(`ok      ${name} (${((performance.now() - startedAt) / 1000).toFixed(1)} s)`);
    return true;
  } catch (error) {
    const picture = join(projectRoot, 'dist/journeys', `${name.replace(/\W+/g, '-')}.png`);
    await phone.saveScreenshot(picture);
    console.log(`FAILED  ${name}\n`, error, `\nThe phone at that moment: ${picture}\n`);
    return false;
  } finally {
    await phone.close();
  }
}

/** Journeys that have failed. They run again alone, because on a busy machine a browser can be too slow. */
const failed: typeof waiting = [];

async function runInTurn(): Promise<void> {
  for (let next = waiting.shift(); next; next = waiting.shift()) {
    if (!(await runJourney(...next))) failed.push(next);
  }
}

await Promise.all(Array.from({ length: availableParallelism() }, runInTurn));
for (const next of failed) {
  if (!(await runJourney(...next))) process.exitCode = 1;
}
await browser.close();
