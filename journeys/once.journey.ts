import assert from 'node:assert/strict';
import { setTimeout as wait } from 'node:timers/promises';
import { isLost, type Order, type Step, statusOf } from '../sandbox/orders/orders.ts';
import { move } from '../sandbox/orders/steps.ts';
import { openCollection } from '../sandbox/payments/payments.ts';
import { endUnpaid } from '../sandbox/payments/wallet.ts';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

/** A command that the customer can carry out only once, each time on a new record. */
type Command = {
  /** The screen with the button. Afterwards it shows the state of the record. */
  link: string;
  path: string;
  button: string;
  /** The steps between opening the screen and pressing the button. */
  approach?: () => Promise<void>;
  isDone: () => boolean;
  /** Waits for the text that the screen shows once the command is carried out. */
  seesDone: () => Promise<void>;
  /**
   * Changes the record as another user would, while the command is on its way. `seesOvertaken` waits for what the
   * customer sees then.
   */
  overtake: () => void;
  seesOvertaken: () => Promise<void>;
};

let made = 0;

/** A copy of Layla's latest order that has just reached this status. */
function newOrder({ server: { world } }: Phone, status: Step['status'], changes: Partial<Order> = {}): Order {
  const latest = world.orders.findLast(({ customerId }) => customerId === 'customer-layla');
  assert(latest);
  made += 1;
  const at = world.clock.text();
  const steps: Order['steps'] = [{ status, at, by: 'CUSTOMER' }];
  const own = { id: `order-once-${made}`, groupId: null, paymentMethod: 'COD' as const };
  const order = { ...structuredClone(latest), ...own, ...changes, steps, updatedAt: at };
  world.orders.push(order);
  return order;
}

function newPayment(phone: Phone) {
  const { world } = phone.server;
  const order = newOrder(phone, 'CREATED', { paymentMethod: 'SHAM_CASH' });
  world.orders.pop();
  world.payments.unpaidOrders.push(order);
  const key = `payment-${made}`;
  const terms = { customerId: order.customerId, mode: 'FULL_SHAM_CASH' as const, bought: [] };
  return openCollection(world, { ...terms, idempotencyKey: key, requestBinding: key }, [order]);
}

const commands: Record<string, (phone: Phone) => Command> = {
  'cancels an order': (phone) => {
    const order = newOrder(phone, 'PENDING_STORE_CONFIRMATION');
    return {
      link: `/order-tracking/${order.id}`,
      path: `/api/customer/orders/${order.id}/cancel`,
      button: 'Cancel order',
      isDone: () => statusOf(order) === 'CANCELLED',
      seesDone: () => phone.sees('Cancelled'),
      overtake: () => move(phone.server.world, order, 'ACCEPTED', 'MERCHANT'),
      seesOvertaken: () => phone.sees('Accepted by the merchant'),
    };
  },

  'confirms that an order has arrived': (phone) => {
    const order = newOrder(phone, 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION');
    const seesDone = () => phone.sees('Rate your experience');
    return {
      link: `/order-tracking/${order.id}`,
      path: `/api/orders/${order.id}/confirm-received`,
      button: 'Confirm receipt',
      isDone: () => statusOf(order) === 'DELIVERED',
      seesDone,
      overtake: () => move(phone.server.world, order, 'DELIVERED', 'SYSTEM'),
      seesOvertaken: seesDone,
    };
  },

  'goes on without a store that does not deliver': (phone) => {
    const groupId = `group-once-${made}`;
    const missed = newOrder(phone, 'REJECTED', { groupId });
    const order = newOrder(phone, 'PENDING_STORE_CONFIRMATION', { groupId });
    const goOn = 'Continue without uncovered stores';
    const seesDone = async () => {
      await phone.sees('Awaiting merchant review');
      await phone.control(goOn).waitFor({ state: 'hidden' });
    };
    return {
      link: `/order-tracking/${order.id}`,
      path: `/api/customer/order-groups/${groupId}/decision`,
      approach: () => phone.press(goOn),
      button: 'Confirm',
      isDone: () => missed.isGivenUp === true && !isLost(order),
      seesDone,
      overtake: () => {
        missed.isGivenUp = true;
      },
      seesOvertaken: seesDone,
    };
  },

  'reports a transfer': (phone) => {
    const payment = newPayment(phone);
    return {
      link: `/central-payment/${payment.id}`,
      path: `/api/customer/checkout/central/${payment.id}`,
      button: 'I sent the transfer',
      isDone: () => payment.reportedAt !== null,
      seesDone: () => phone.sees('Transfer reported'),
      overtake: () => endUnpaid(payment, phone.server.world),
      seesOvertaken: () => phone.sees('Cancelled'),
    };
  },

  'cancels a payment': (phone) => {
    const payment = newPayment(phone);
    const seesDone = () => phone.sees('Cancelled');
    return {
      link: `/central-payment/${payment.id}`,
      path: `/api/customer/checkout/central/${payment.id}`,
      approach: async () => {
        await phone.press('Request cancellation / refund review');
        await phone.field('Reason · at least 8 characters').fill('Ordered by mistake');
      },
      button: 'Submit cancellation request',
      isDone: () => payment.status === 'CANCELLED',
      seesDone,
      overtake: () => endUnpaid(payment, phone.server.world),
      seesOvertaken: seesDone,
    };
  },
};

/** Presses the button twice, and lets something happen before the answer arrives. */
async function press(
  phone: Phone,
  { path, button }: Command,
  meanwhile: () => Promise<void> | void,
  kind: 'slow' | 'dropAnswer' = 'slow',
) {
  planFault(phone.server.world, { path, method: 'POST', kind, delayMs: 400 });
  const sent = phone.page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith(path));
  await Promise.all([sent, phone.control(button).dblclick()]);
  await meanwhile();
}

const troubles: Record<string, (phone: Phone, command: Command) => Promise<void>> = {
  'the answer is lost, and the next read fails too': async (phone, command) => {
    const { world } = phone.server;
    const loseLooks = () => planFault(world, { path: '/api/customer', method: 'GET', kind: 'drop', next: 99 });
    await press(phone, command, loseLooks, 'dropAnswer');
    await phone.page.waitForTimeout(1000);
    world.faults.length = 0;
    await phone.letPass(10);
  },
  'the app is closed and opened again': (phone, command) =>
    press(phone, command, () => phone.start({ link: command.link })),
  'the session is renewed': (phone, command) =>
    press(phone, command, async () => {
      await Promise.all([phone.page.waitForResponse('**/api/auth/refresh'), phone.lookAway()]);
    }),
};

/** Waits until the server has carried out the command, which may go on after the app was opened again. */
async function isCarriedOut({ isDone }: Command, trouble: string): Promise<void> {
  for (let looks = 0; !isDone(); looks += 1) {
    assert(looks < 100, `Never carried out: ${trouble}`);
    await wait(50);
  }
}

async function carryOutOnce(phone: Phone, prepare: (phone: Phone) => Command) {
  const { world } = phone.server;
  const open = async () => {
    const command = prepare(phone);
    await phone.start({ link: command.link });
    await command.approach?.();
    return command;
  };
  const timesSent = ({ path }: Command) =>
    world.received.filter((request) => request.method === 'POST' && request.path === path).length;

  await phone.startSignedIn('customer');
  for (const [trouble, happen] of Object.entries(troubles)) {
    const command = await open();
    await happen(phone, command);
    await isCarriedOut(command, trouble);
    await command.seesDone();
    assert.equal(timesSent(command), 1, trouble);
  }
  const late = await open();
  await press(phone, late, late.overtake);
  await late.seesOvertaken();
  assert.equal(timesSent(late), 1);
}

export const journeys: Journeys = Object.fromEntries(
  Object.entries(commands).map(([does, prepare]) => [
    `a customer ${does}, once, whatever goes wrong`,
    (phone: Phone) => carryOutOnce(phone, prepare),
  ]),
);
