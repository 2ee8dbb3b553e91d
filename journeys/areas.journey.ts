/*
 * Lets an operator work on the tree of areas in the Zones tab: create, deactivate, archive and
 * restore, and open a row at the end of the list. Parent and child depend on each other
 * throughout, as archiving takes the descendants along and restoring has to begin at the top.
 * Results are checked on the screen and in the sandbox's world.
 */
import assert from 'node:assert/strict';
import type { Journeys, Phone } from './phone.ts';

async function openAreas(phone: Phone): Promise<void> {
  await phone.startSignedIn('tenant');
  await phone.openTab('Zones');
}

/**
 * Expects an open form with the kind of area already chosen. The wait for the message makes sure
 * that the area is stored before a caller looks for it or adds a child.
 */
async function save(phone: Phone, name: string): Promise<void> {
  await phone.field('English name').fill(name);
  await phone.press('Save area');
  await phone.sees('Changes saved.');
}

export const journeys: Journeys = {
  'an operator creates a neighbourhood with a street, archives both, and restores the neighbourhood before the street':
    async (phone) => {
      const { world } = phone.server;
      const areaNamed = (name: string) => world.areas.filter(({ nameEn }) => nameEn === name);
      await openAreas(phone);
      await phone.press('Add area');
      await phone.press('Neighborhood');
      // The surplus spaces are part of the test: the steps below look for `South Gate`, so the
      // name has to be tidied at both ends and in the middle.
      await save(phone, '  South   Gate ');
      await phone.press('Add child South Gate');
      await phone.sees('Within: South Gate');
      await phone.press('Street');
      await save(phone, 'Olive Street');
      assert.equal(areaNamed('Olive Street')[0]?.parentId, areaNamed('South Gate')[0]?.id);

      await phone.control('Deactivate South Gate').dblclick();
      await phone.control('Activate South Gate').waitFor();
      // A double press must send one change only. The count covers all PATCH requests since the
      // start, so it belongs before any further step that might send one.
      assert.equal(world.received.filter(({ method }) => method === 'PATCH').length, 1);

      await phone.press('Archive South Gate');
      await phone.press('Archive area and descendants');
      await phone.control('Archive South Gate').waitFor({ state: 'detached' });
      await phone.press('Archived');
      // The street is tried first and refused, because its parent is still archived. The loop
      // below then goes from parent to child.
      await phone.press('Restore Olive Street');
      await phone.sees('Restore the parent area before restoring this child.');
      await phone.press('OK');
      for (const name of ['South Gate', 'Olive Street']) {
        await phone.press(`Restore ${name}`);
        await phone.control(`Restore ${name}`).waitFor({ state: 'detached' });
      }
      assert(world.areas.every(({ archivedAt }) => archivedAt === null));

      await phone.press('Geography change history');
      for (const change of [
        'Area restored · Olive Street',
        'Area archived · South Gate',
        'Area created · Olive Street',
        'Area updated · South Gate',
      ]) {
        await phone.sees(change);
      }
    },

  'the last area of the list shows its content when it is opened': async (phone) => {
    await openAreas(phone);
    await phone.press('Browse descendants Tijara');
    const inside = await phone.control('Edit Forty Street').boundingBox();
    // `y` counts from the top of the viewport, so it is not enough that the child is drawn
    // somewhere further down.
    assert(inside && inside.y > 0 && inside.y < 844);
  },
};
