import assert from 'node:assert/strict';
import type { Locator } from 'playwright-core';
import type { Journeys } from './phone.ts';

const IMPATIENT_MS = [50, 150, 250, 350];

async function middleOf(control: Locator): Promise<[x: number, y: number]> {
  await control.click({ trial: true });
  const box = await control.boundingBox();
  assert(box);
  return [box.x + box.width / 2, box.y + box.height / 2];
}

export const journeys: Journeys = {
  'an impatient finger taps twice, and neither signs out nor presses what a dialog covered': async (phone) => {
    await phone.startSignedIn('customer');
    await phone.openTab('Profile');
    const { clock, mouse } = phone.page;
    const dialog = phone.page.getByRole('dialog');
    const logOut = await middleOf(phone.control('Log Out'));
    await mouse.click(...logOut);
    const signOut = await middleOf(dialog.getByRole('button', { name: 'Sign out' }));
    const cancel = await middleOf(dialog.getByRole('button', { name: 'Cancel' }).last());
    await mouse.click(...cancel);
    await phone.control('Log Out').click({ trial: true });
    const below = phone.page.url();

    // The time between two taps is the phone's own, however busy this machine is.
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    for (const pause of IMPATIENT_MS) {
      await mouse.click(...logOut);
      await clock.runFor(pause);
      await mouse.click(...signOut);
      await clock.runFor(1000);
      assert(await dialog.isVisible(), `the question was answered after ${pause} ms`);

      await mouse.click(...cancel);
      await clock.runFor(pause);
      await mouse.click(...logOut);
      await clock.runFor(1000);
      assert.equal(await dialog.count(), 0, `the screen below was pressed after ${pause} ms`);
      assert.equal(phone.page.url(), below);
    }
  },

  'an impatient finger that opens a province does not open its city too': async (phone) => {
    await phone.startSignedIn('tenant');
    await phone.openTab('Zones');
    await phone.press('Syrian place directory');
    await phone.control(/^Damascus · Governorate/).waitFor();
    await phone.letPass(1);
    const { clock, mouse } = phone.page;
    const browse = await middleOf(phone.control('Browse places within').first());
    await clock.pauseAt((await phone.page.evaluate(() => Date.now())) + 1000);
    await Promise.all([phone.page.waitForResponse(/parentId=gov-damascus/), mouse.click(...browse)]);
    await clock.runFor(100);
    await phone.control(/^Damascus · City/).waitFor();
    await mouse.click(...browse);
    await clock.runFor(1000);
    assert(await phone.control(/^Damascus · City/).isVisible());
  },
};
