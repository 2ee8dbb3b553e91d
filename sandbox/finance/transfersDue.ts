import { type Due, MINUTE } from '../server/clock.ts';
import { isSignedIn, type World } from '../server/world.ts';
import { answer, isPayout } from './statements.ts';

const ANSWER_AFTER = 30 * MINUTE;

/**
 * Stores and drivers who are not signed in confirm each transfer after a while. A payout that somebody has disputed comes
 * back to the platform, which can then pay it again.
 */
export function transfersDue(world: World): Due[] {
  return [...world.settlements.values()].flatMap(({ party, transfers }) => {
    const isHere = isSignedIn(world, { merchantId: party }) || isSignedIn(world, { driverId: party });
    return transfers.flatMap((transfer) => {
      const { createdAt, answer: given } = transfer;
      const comesBack = isPayout(transfer) && given?.eventType === 'DISPUTED';
      if (given ? !comesBack : isHere) return [];
      const at = Date.parse(given?.createdAt ?? createdAt) + ANSWER_AFTER / world.pace;
      const [outcome, reason] = comesBack
        ? (['RECIPIENT_REJECTED', 'عاد المبلغ إلى المحفظة'] as const)
        : (['RECIPIENT_CONFIRMED', 'وصل المبلغ إلى الحساب'] as const);
      return { at, act: () => answer(transfer, outcome, world.clock.text(), reason) };
    });
  });
}
