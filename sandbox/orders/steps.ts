/*
 * Holds the life of an order as a table of permitted changes and applies them. `move` finds the
 * entry for the current status, the target and the actor, checks that the world has not closed it,
 * records the step in the order and then calls `offerWhatIsReady`. `stepTaken` goes the other way,
 * from a recorded step back to its entry with the description and the notifications. `stepId`
 * names a single change, which is how the world's `closedSteps` refers to it.
 */
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import { offerWhatIsReady } from '../driver/missions.ts';
import { DAY, MINUTE } from '../server/clock.ts';
import { refuse } from '../server/requests.ts';
import { type Words, words } from '../server/words.ts';
import type { World } from '../server/world.ts';
import { type Actor, DECISION_TIME, type Order, statusOf, UNDECIDED } from './orders.ts';

export type Reader = 'customer' | 'merchant' | 'driver' | 'tenant';

/**
 * Two entries may share `from` and `to` and differ only in `by`, so the actor is part of what
 * identifies a step. An empty `from` marks the way an order begins. `move` can never use such an
 * entry, because no current status is in an empty list.
 */
type OrderStep = {
  from: OrderStatus[];
  to: OrderStatus;
  by: Actor;
  description: Words;
  /**
   * Time after which the step happens by itself. People who are not signed in act at the pace of the sandbox, the
   * system by the clock.
   */
  takes?: (order: Order) => number;
  /** The notification for each role that receives one. */
  tells: Partial<Record<Reader, Words>>;
};

const DELIVERED_BY_DRIVER = 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION';

/** All changes of status that an order can go through. No request can make another one. */
export const orderSteps: OrderStep[] = [
  {
    from: [],
    to: 'PENDING_STORE_CONFIRMATION',
    by: 'CUSTOMER',
    description: words('يطلب العميل.', 'The customer orders.'),
    tells: { merchant: words('طلب جديد', 'New order') },
  },
  {
    from: [],
    to: 'READY',
    by: 'OPERATOR',
    description: words('يسجل فريق التوزيع طلبًا لمتجر.', 'The operator enters an order for a store.'),
    tells: { merchant: words('طلب جديد', 'New order') },
  },
  {
    from: UNDECIDED,
    to: 'ACCEPTED',
    by: 'MERCHANT',
    description: words('يقبل المتجر الطلب.', 'The store accepts the order.'),
    // The `MISSED` entry starts from the same statuses but takes 15 minutes. Counted from the same
    // moment, the store's own answer at 2 minutes comes first.
    takes: () => 2 * MINUTE,
    tells: { customer: words('قبل المتجر طلبك', 'The store has accepted your order') },
  },
  {
    from: UNDECIDED,
    to: 'REJECTED',
    by: 'MERCHANT',
    description: words('يعتذر المتجر عن الطلب.', 'The store cannot take the order.'),
    tells: {
      customer: words('اعتذر المتجر عن طلبك', 'The store could not take your order'),
      tenant: words('رفض متجر طلبًا', 'A store rejected an order'),
    },
  },
  {
    from: UNDECIDED,
    to: 'MISSED',
    by: 'SYSTEM',
    description: words('انتهت مهلة المتجر دون رد.', 'The store’s time to decide is over.'),
    // The same constant sets the deadline in `storeDecision`, so the countdown that is shown and
    // the miss itself stay in agreement.
    takes: () => DECISION_TIME,
    tells: {
      customer: words('لم يرد المتجر في الوقت المحدد', 'The store did not answer in time'),
      merchant: words('فاتك طلب', 'You missed an order'),
      tenant: words('فات متجرًا طلب', 'A store missed an order'),
    },
  },
  {
    from: ['CREATED'],
    to: 'EXPIRED',
    by: 'SYSTEM',
    description: words('لم يُدفع ثمن الطلب في وقته.', 'The order was not paid in time.'),
    tells: {},
  },
  {
    from: UNDECIDED,
    to: 'CANCELLED',
    by: 'CUSTOMER',
    description: words('يلغي العميل الطلب قبل قبوله.', 'The customer cancels before the store has accepted.'),
    tells: { merchant: words('ألغى العميل الطلب', 'The customer cancelled the order') },
  },
  {
    from: [...UNDECIDED, 'ACCEPTED', 'PREPARING', 'READY'],
    to: 'CANCELLED',
    by: 'SYSTEM',
    description: words('أُلغيت كل طلبات السلة.', 'All orders of a basket are cancelled together.'),
    tells: {
      customer: words('أُلغي طلبك', 'Your order was cancelled'),
      merchant: words('أُلغي الطلب', 'The order was cancelled'),
    },
  },
  {
    from: ['ACCEPTED'],
    to: 'PREPARING',
    by: 'MERCHANT',
    description: words('يبدأ المتجر التحضير.', 'The store starts to prepare.'),
    takes: () => MINUTE,
    tells: {},
  },
  {
    from: ['PREPARING'],
    to: 'READY',
    by: 'MERCHANT',
    description: words('الطلب جاهز للاستلام.', 'The order can be fetched.'),
    // The only duration that depends on the order: 20 minutes of preparation give 1,200,000
    // milliseconds.
    takes: ({ prepMinutes }) => prepMinutes * MINUTE,
    tells: { tenant: words('طلب جاهز ينتظر سائقًا', 'An order is ready for a driver') },
  },
  {
    from: ['READY'],
    to: 'ASSIGNED',
    by: 'DRIVER',
    description: words('يقبل سائق المهمة.', 'A driver takes the order.'),
    tells: { customer: words('سائق في طريقه لاستلام طلبك', 'A driver is fetching your order') },
  },
  {
    from: ['READY', 'ASSIGNED'],
    to: 'ASSIGNED',
    by: 'OPERATOR',
    description: words('يسند فريق التوزيع الطلب إلى سائق.', 'The dispatcher gives the order to a driver.'),
    tells: { driver: words('مهمة توصيل جديدة', 'New delivery task') },
  },
  {
    from: ['ASSIGNED'],
    to: 'READY',
    by: 'DRIVER',
    description: words('يعتذر السائق عن المهمة.', 'The driver declines the order.'),
    tells: { tenant: words('اعتذر سائق عن مهمة', 'A driver declined an order') },
  },
  {
    from: ['ASSIGNED'],
    to: 'READY',
    by: 'SYSTEM',
    description: words('لم يرد السائق على المهمة في وقتها.', 'The driver has not answered in time.'),
    tells: { tenant: words('لم يرد سائق على مهمة', 'A driver did not answer') },
  },
  {
    from: ['ASSIGNED'],
    to: 'CANCELLED',
    by: 'MERCHANT',
    description: words(
      'يلغي المتجر طلبًا لم يُستلم بعد.',
      'The store cancels an order that the driver has not collected.',
    ),
    tells: {
      customer: words('ألغى المتجر طلبك', 'The store cancelled your order'),
      driver: words('ألغى متجر طلبه', 'A store cancelled its order'),
    },
  },
  {
    from: ['ASSIGNED'],
    to: 'PICKED_UP',
    by: 'DRIVER',
    description: words('يستلم السائق الطلب من المتجر.', 'The driver collects the order.'),
    tells: { merchant: words('استلم السائق الطلب', 'The driver has collected the order') },
  },
  {
    from: ['PICKED_UP'],
    to: 'ON_THE_WAY',
    by: 'DRIVER',
    description: words('ينطلق السائق إلى العميل.', 'The driver sets out to the customer.'),
    tells: { customer: words('طلبك في الطريق', 'Your order is on the way') },
  },
  {
    from: ['ON_THE_WAY'],
    to: DELIVERED_BY_DRIVER,
    by: 'DRIVER',
    description: words('يسلّم السائق الطلب.', 'The driver hands the order over.'),
    tells: {
      customer: words('هل استلمت طلبك؟', 'Has your order arrived?'),
      merchant: words('سُلّم الطلب', 'The order was delivered'),
      tenant: words('وصل إثبات التسليم', 'The proof of delivery has arrived'),
    },
  },
  {
    from: [DELIVERED_BY_DRIVER],
    to: 'DELIVERED',
    by: 'CUSTOMER',
    description: words('يؤكد العميل الاستلام.', 'The customer confirms the receipt.'),
    // Far shorter than the day in the next entry, which makes the same change for a customer who
    // does not confirm.
    takes: () => 3 * MINUTE,
    tells: { driver: words('أكد العميل الاستلام', 'The customer has confirmed the delivery') },
  },
  {
    from: [DELIVERED_BY_DRIVER],
    to: 'DELIVERED',
    by: 'SYSTEM',
    description: words('يُعد الطلب مستلمًا بعد يوم.', 'After a day the order counts as received.'),
    // Differs from the customer's confirmation in its actor and tells nobody. `stepTaken` needs
    // `by` to keep the two apart.
    takes: () => DAY,
    tells: {},
  },
  {
    from: ['DELIVERED'],
    to: 'COMPLETED',
    by: 'SYSTEM',
    description: words('يُقفل حساب الطلب.', 'The accounts of the order are closed.'),
    // `COMPLETED` stands in no `from`, so nothing follows this step.
    takes: () => DAY,
    tells: {},
  },
];

/**
 * An entry has one id for each status in its `from`. The dispatcher's assignment has two,
 * `ready-assigned-operator` and `assigned-assigned-operator`, which can be closed separately. The
 * ids are kept in `closedSteps` and sent back by clients, so another format would no longer match
 * them.
 */
export function stepId(from: OrderStatus, { to, by }: OrderStep): string {
  return `${from}-${to}-${by}`.toLowerCase();
}

/** The entry of `orderSteps` that led to a step of this order. */
export function stepTaken({ steps }: Order, index: number): OrderStep | undefined {
  // Undefined for the first step, which then matches only entries with an empty `from`.
  const before = steps[index - 1]?.status;
  const taken = steps[index];
  // An index beyond the last step finds nothing, because no entry has an undefined target.
  return orderSteps.find(
    ({ from, to, by }) =>
      to === taken?.status && by === taken.by && (before ? from.includes(before) : from.length === 0),
  );
}

/** Moves an order to a status, or refuses if `orderSteps` does not allow it. */
export function move(world: World, order: Order, to: OrderStatus, by: Actor): void {
  const from = statusOf(order);
  // The actor decides as much as the status. From `ASSIGNED`, a driver can return an order to
  // `READY`, but a merchant cannot.
  const step = orderSteps.find(
    (candidate) => candidate.to === to && candidate.by === by && candidate.from.includes(from),
  );
  // Kept apart from `step`, because a closed step still exists. If `assigned-assigned-operator` is
  // closed, assigning again is refused and does not pass as a repetition. If it is open, it is
  // recorded as a new step.
  const allowed = step && !world.closedSteps.has(stepId(from, step));
  // A repeated step is accepted without effect, because the answer to the first request may have been lost.
  if (!step && from === to && orderSteps.some((done) => done.to === to && done.by === by)) return;
  // Comes before the first write, so a refused move leaves the order as it was.
  if (!allowed) refuse(409, `An order cannot go from ${from} to ${to}.`, 'ORDER_STATUS_CONFLICT');
  // Set first, because the step takes its time from it. Callers rely on both being equal after a
  // move.
  order.updatedAt = world.clock.version(order.updatedAt);
  order.steps.push({ status: to, at: order.updatedAt, by });
  // Keeps the time of the first move; later ones do not restart it.
  order.awakeSince ??= world.clock.now();
  // Runs after every move, whatever the target, and must come last so that it finds the new status
  // in the order.
  offerWhatIsReady(world, order);
}
