import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

const path = '/api/finance/v2/tenant-manual-payouts';

export const journeys: Journeys = {
  'an operator asks the platform for its money although the answer is lost, and says that too little has arrived':
    async (phone) => {
      const { world } = phone.server;
      const earlier = world.manualTenantPayouts.length;
      await phone.startSignedIn('tenant');
      await phone.press(/^COD Network/);
      await phone.press('Direct cash handover');
      await phone.press('Request a payout');
      await phone.press(/8c41f7d20b6e93a5/);
      await phone.field('Requested amount').fill('٢٥٠٠٫٥');

      // The server records the request, but its answer gets lost, and the next read fails as well.
      planFault(world, { path, method: 'POST', kind: 'dropAnswer' });
      planFault(world, { path, method: 'GET', kind: 'drop' });
      await phone.press('Record action');
      await phone.sees(/^Not confirmed/);
      await phone.lookAway();
      await phone.press('Record action');
      await phone.sees('awaiting platform transfer');
      assert.equal(world.manualTenantPayouts.length, earlier + 1);
      const [payout] = world.manualTenantPayouts;
      assert.equal(payout?.amountMinor, 250_050);

      await phone.letPass(150);
      await phone.press('Refresh status');
      await phone.press(/^Confirm receipt/);
      await phone.field('Amount actually received').fill('2000');
      await phone.field('Receipt basis or reason (at least 8 characters)').fill('500.50 are missing');
      await phone.page.getByRole('switch').click();
      await phone.press('Record action');
      await phone.press('Confirm receipt');
      await phone.sees(/If another amount has arrived/);
      assert.equal(payout.status, 'IN_TRANSFER');
      await phone.press('Close');

      await phone.press(/^Dispute/);
      await phone.field('Receipt basis or reason (at least 8 characters)').fill('500.50 are missing');
      await phone.press('Record action');
      await phone.sees('reservation retained');
      assert.equal(payout.events.at(-1)?.reason, '500.50 are missing');
      assert.equal(await phone.control(/^Confirm receipt/).count(), 0);
    },
};
