import { type Due, MINUTE } from '../server/clock.ts';
import { isSignedIn, type World } from '../server/world.ts';
import { answer } from './statements.ts';

const ANSWER_AFTER = 30 * MINUTE;

/** Stores and drivers who are not signed in confirm each transfer after a while. */
export function transfersDue(world: World): Due[] {
  return [...world.settlements.values()].flatMap(({ party, transfers }) => {
    if (isSignedIn(world, { merchantId: party }) || isSignedIn(world, { driverId: party })) return [];
    return transfers
      .filter((transfer) => !transfer.answer)
      .map((transfer) => ({
        at: Date.parse(transfer.createdAt) + ANSWER_AFTER / world.pace,
        act: () => answer(transfer, 'RECIPIENT_CONFIRMED', world.clock.text(), 'وصل المبلغ إلى الحساب'),
      }));
  });
}
