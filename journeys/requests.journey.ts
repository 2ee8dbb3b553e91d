import assert from 'node:assert/strict';
import type { Journeys, Phone, Portal } from './phone.ts';

/** One account of each role, and members who may see less. */
const accounts: [Portal, string][] = [
  ['customer', 'customer'],
  ['merchant', 'merchant'],
  ['driver', 'driver'],
  ['tenant', 'tenant'],
  ['tenant', 'tenant2'],
  ['support', 'support'],
  ['superadmin', 'superadmin-observer'],
];

/** How often the open screen has asked for each record within a minute. */
async function countInAMinute(phone: Phone): Promise<Map<string, number>> {
  const { world } = phone.server;
  world.received = [];
  for (let second = 0; second < 60; second += 1) await phone.letPass(1);
  const counts = new Map<string, number>();
  for (const { path } of world.received) counts.set(path, (counts.get(path) ?? 0) + 1);
  return counts;
}

export const journeys: Journeys = Object.fromEntries(
  accounts.map(([portal, account]) => [
    `the home of ${account} asks for nothing more often than every few seconds, also after the clock was set back`,
    async (phone) => {
      await phone.startSignedIn(portal, 'en', account);
      const setBack = () => phone.page.clock.setSystemTime(phone.server.world.clock.now() - 3_600_000);
      for (const begin of [async () => {}, setBack]) {
        await begin();
        // Two reads of the first second, and a poll every five.
        const tooMany = [...(await countInAMinute(phone))].filter(([, count]) => count > 2 + 60 / 5);
        assert.deepEqual(tooMany, []);
      }
    },
  ]),
);
