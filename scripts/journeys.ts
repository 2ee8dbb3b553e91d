// Runs every journey, or those with the given words in their name: `npm run journeys wrong password`.

import { globSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { type Journeys, Phone } from '../journeys/phone.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { startChromium } from './chromium.ts';
import { projectRoot } from './expo.ts';
import { buildForBrowser, webRoot } from './webBuild.ts';

const waiting: [string, Journeys[string]][] = [];
for (const file of globSync('journeys/*.journey.ts', { cwd: projectRoot }).sort()) {
  const { journeys }: { journeys: Journeys } = await import(`../${file}`);
  const words = process.argv.slice(2).join(' ');
  waiting.push(...Object.entries(journeys).filter(([name]) => name.includes(words)));
}

await buildForBrowser();
const browser = await startChromium();

async function travel(): Promise<void> {
  for (let next = waiting.shift(); next; next = waiting.shift()) {
    const [name, journey] = next;
    const startedAt = performance.now();
    const phone = await Phone.unpack(browser, await startSandbox({ port: 4300, webRoot }));
    try {
      await journey(phone);
      console.log(`ok      ${name} (${((performance.now() - startedAt) / 1000).toFixed(1)} s)`);
    } catch (error) {
      process.exitCode = 1;
      const picture = join(projectRoot, 'dist/journeys', `${name.replace(/\W+/g, '-')}.png`);
      await phone.photograph(picture);
      console.log(`FAILED  ${name}\n`, error, `\nThe phone at that moment: ${picture}\n`);
    }
    await phone.putAway();
  }
}

await Promise.all(Array.from({ length: availableParallelism() }, travel));
await browser.close();
