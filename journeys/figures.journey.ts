import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

const retry = 'Some period totals could not load · Retry';

export const journeys: Journeys = {
  'a merchant looks up the revenue of some days, and exports the year for the accountant': async (phone) => {
    await phone.startSignedIn('merchant');
    planFault(phone.server.world, { path: '/api/merchant/reports/performance', kind: 'drop' });
    await phone.press(/^Change financial summary period/);
    await phone.press('Custom range');
    await phone.press('Previous month');
    await phone.press('3');
    await phone.press('2');
    await phone.page.getByText(/^Updates financial totals/).scrollIntoViewIfNeeded();
    const reason = phone.page.getByText('Select a valid range of up to 366 days.');
    const isOnView = await reason.evaluate((text) => {
      const { x, y, width, height } = text.getBoundingClientRect();
      return text.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
    assert.ok(isOnView, 'The reason why the period cannot be applied is out of view.');
    await phone.press('20');
    await phone.press('Apply period');
    await phone.press(retry);
    await phone.page.getByText(retry).waitFor({ state: 'detached' });

    await phone.press('Reports');
    await phone.press('1 year');
    await phone.loseNetwork();
    await phone.press('Export report CSV');
    await phone.press('OK');
    await phone.findNetwork();
    const [file] = await Promise.all([phone.page.waitForEvent('download'), phone.press('Export report CSV')]);
    assert.equal(file.suggestedFilename(), 'nolto-devid-merchant-report-365d.csv');
    const [header, ...rows] = (await readFile(await file.path(), 'utf8')).split('\r\n');
    assert.equal(header, '\ufeffCurrency,Orders,Delivered,Revenue,Store net,Fees');
    assert.equal(rows.length, 1);
  },
};
