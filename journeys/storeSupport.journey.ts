import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

export const journeys: Journeys = {
  'a store asks its operator once although the answer is lost, and the operator sees what the store adds before he replies':
    async (phone) => {
      const { world } = phone.server;
      await phone.startSignedIn('merchant');
      await phone.start({ link: '/merchant-support' });
      await phone.openTab('New ticket');
      await phone.field('Subject').fill('Missing payout');
      await phone.field('Description').fill('One order is not in the statement.');
      planFault(world, { path: '/api/merchant/support/tickets', method: 'POST', kind: 'dropAnswer' });
      await phone.press('Submit ticket');
      await phone.field('Add information').fill('It is the order of Monday.');
      const written = () => world.support.tickets.filter(({ subject }) => subject === 'Missing payout');
      assert.equal(written().length, 1);

      const operator = await phone.another();
      await operator.startSignedIn('tenant');
      await operator.start({ link: `/tenant-support?ticketId=${written()[0]?.id}` });
      await operator.press('Triage');
      await operator.press('Under review');
      await operator.field('Note').fill('Which order is it?');
      await phone.press('Save update');
      await phone.sees('Ticket updated and note appended.');

      await operator.press('Save changes');
      await operator.press('OK');
      assert.equal(written()[0]?.status, 'NEW');
      await operator.press('I reviewed the latest details: use this version');
      await operator.press('Save changes');
      await operator.sees('Ticket updated successfully.');
      assert.equal(written()[0]?.status, 'UNDER_REVIEW');
      assert.equal(written()[0]?.notes.at(-1)?.message, 'Which order is it?');
    },
};
