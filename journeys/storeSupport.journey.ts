import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';
import { attachPhoto, lookAt } from './ticketFiles.ts';

export const journeys: Journeys = {
  'a store asks its operator, who writes at the same time and passes it on to the platform, and reads the answer':
    async (store) => {
      const { world } = store.server;
      await store.startSignedIn('merchant');
      await store.start({ link: '/merchant-support' });
      await store.openTab('New ticket');
      await store.field('Subject').fill('Missing payout');
      await store.field('Description').fill('One order is not in the statement.');
      planFault(world, { path: '/api/merchant/support/tickets', method: 'POST', kind: 'dropAnswer' });
      await store.press('Submit ticket');
      await attachPhoto(store, 'statement.jpg');
      const written = world.support.tickets.filter(({ subject }) => subject === 'Missing payout');
      assert.equal(written.length, 1);
      const ticket = `ticketId=${written[0]?.id}`;

      const operator = await store.another();
      await operator.startSignedIn('tenant');
      await operator.start({ link: `/tenant-support?${ticket}` });
      await operator.press('Triage');
      await operator.press('Under review');
      await operator.field('Note').fill('Which order is it?');
      // Otherwise the operator may read of the change before the press.
      await operator.loseNetwork();
      await store.press('Save update');
      await store.sees('Ticket updated and note appended.');

      await operator.findNetwork();
      await operator.press('Save changes');
      await operator.press('OK');
      await lookAt(operator, 'statement.jpg');
      await operator.press('I reviewed the latest details: use this version');
      await operator.press('Save changes');
      await operator.press('Escalate to platform');
      await operator.page.getByRole('dialog').getByRole('button', { name: 'Escalate to platform' }).click();
      await operator.control('Escalate to platform').first().waitFor({ state: 'detached' });

      const agent = await store.another();
      await agent.startSignedIn('support');
      await agent.start({ link: `/support/tickets?${ticket}` });
      await lookAt(agent, 'statement.jpg');
      await agent.press('Resolved');
      await agent.field('Explain the verified resolution').fill('It is paid with the next statement.');
      await agent.press('Confirm update');
      await agent.sees('Resolution details');

      await store.start({ link: `/merchant-support?${ticket}` });
      await store.sees(/Which order is it\?/);
      await store.sees(/It is paid with the next statement/);
    },
};
