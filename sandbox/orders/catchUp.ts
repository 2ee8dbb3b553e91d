/*
 * Gathers the next steps of open orders, the ends of customers' choices about baskets and what the
 * other modules report as due into one list of entries, each with a time and an act. The clock
 * receives the earliest entry. As an act can change the orders, the list is built afresh at each
 * call of the callback.
 */
import { reviewsDue } from '../accounts/applicationReview.ts';
import { batchesDue } from '../cod/cash.ts';
import { offerWhatIsReady } from '../driver/missions.ts';
import { ridesDue } from '../driver/rides.ts';
import { manualTenantPayoutsDue } from '../finance/manualTenantPayouts.ts';
import { transfersDue } from '../finance/transfersDue.ts';
import { accountsDue } from '../payments/receivingAccounts.ts';
import { paymentsDue } from '../payments/wallet.ts';
import type { Due } from '../server/clock.ts';
import { isSignedIn, type World } from '../server/world.ts';
import { choiceEndsAt, goOnWithoutUncovered, groupOf, uncoveredOf } from './groups.ts';
import type { Actor, Order } from './orders.ts';
import { isLost, statusOf } from './orders.ts';
import { move, orderSteps } from './steps.ts';

/**
 * Carries out everything that was due until now. It runs with each request, so the sandbox needs no timers. People who
 * are not signed in act by themselves, but only on orders that somebody who is signed in can see: the other orders stay
 * as they are, for whoever signs in next.
 */
export function catchUp(world: World): void {
  const open = () => world.orders.filter((order) => !isLost(order) && statusOf(order) !== 'COMPLETED');
  // The first sighting counts: a later request does not move the start of an order's waiting time.
  for (const order of open()) if (isWatched(order, world)) order.awakeSince ??= world.clock.now();
  world.clock.catchUp(() => {
    const steps = open().flatMap((order) => stepsDue(order, world));
    const due = [
      ...steps,
      ...choicesDue(world),
      ...ridesDue(world),
      ...paymentsDue(world),
      ...reviewsDue(world),
      ...batchesDue(world),
      ...transfersDue(world),
      ...accountsDue(world),
      ...manualTenantPayoutsDue(world),
    ];
    return due.sort((one, other) => one.at - other.at)[0];
  });
}

function isWatched({ customerId, storeId, driverId }: Order, world: World): boolean {
  return (
    isSignedIn(world, { customerId }) ||
    isSignedIn(world, { merchantId: storeId }) ||
    (driverId !== null && isSignedIn(world, { driverId }))
  );
}

/**
 * A step of the system counts from the last step at full length. A step of a person counts from
 * the later of the last step and awakeSince, divided by the pace: last step 12:00, awake since
 * 12:10, 4 minutes at pace 2 gives 12:12.
 */
function stepsDue(order: Order, world: World): Due[] {
  const since = Date.parse(order.steps.at(-1)?.at ?? '');
  return orderSteps.flatMap(({ from, to, by, takes }) => {
    if (!takes || !from.includes(statusOf(order))) return [];
    const act = () => move(world, order, to, by);
    if (by === 'SYSTEM') return { at: since + takes(order), act };
    // Whoever is signed in takes the step by hand, so nothing is scheduled for them.
    if (!order.awakeSince || isActorSignedIn(order, by, world)) return [];
    return { at: Math.max(since, order.awakeSince) + takes(order) / world.pace, act };
  });
}

function isActorSignedIn({ customerId, storeId }: Order, by: Actor, world: World): boolean {
  return isSignedIn(world, by === 'CUSTOMER' ? { customerId } : { merchantId: storeId });
}

function choicesDue(world: World): Due[] {
  const groupIds = new Set(world.orders.flatMap(({ groupId }) => groupId ?? []));
  // Groups without uncovered orders must drop out before choiceEndsAt: Math.max of nothing is
  // -Infinity, which would sort first.
  return [...groupIds]
    .map((id) => groupOf(world, id))
    .filter((group) => uncoveredOf(group).length > 0)
    .map((group) => ({
      at: choiceEndsAt(group),
      act: () => {
        // This empties uncoveredOf, so the group yields no entry at the next call.
        goOnWithoutUncovered(group);
        for (const order of group.orders.slice(0, 1)) offerWhatIsReady(world, order);
      },
    }));
}
