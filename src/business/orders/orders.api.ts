/*
 * Reads orders and moves them on, for merchants and drivers. `orders` chooses a desk by the role
 * of the session, and the desk knows the paths and the answers of that role; another role gets an
 * error before anything is sent. Status changes and a driver's acceptance go through `runCommand`,
 * which receives a way to send, a way to read the order again and a test for whether the goal is
 * reached.
 */
import { z } from 'zod';
import { ApiError } from '@/core/apiError';
import { call } from '@/core/call';
import type { JsonRecord } from '@/core/coercion';
import { recordWithId } from '@/core/fields';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import { readTwice, runCommand } from '@/core/runCommand';
import type { MobileSession } from '@/core/session/record';
import { drivers, hasAccepted } from '../drivers/drivers.api';
import { readFinishedOnce } from './finishedOrders';
import { mapOrder, type Order, type OrderAfterCommand, orderAnswer } from './order';
import { orderAfterCommand } from './orderRecord';
import { hasReached, merchantOrderPresentationStatus, type OrderStatus } from './orderStatus';

const orderNotFound = () => new Error('Order not found');

/** What merchants and drivers both do with orders, each role through its own requests. */
type OrderDesk = {
  list(session: MobileSession): Promise<Order[]>;
  details(session: MobileSession, orderId: string): Promise<Order>;
  updateStatus(
    session: MobileSession,
    orderId: string,
    status: OrderStatus,
    extra?: JsonRecord,
  ): Promise<OrderAfterCommand>;
};

/**
 * Used for the list and for the answer to a step, so both show the same status: CREATED with a
 * decision that timed out is MISSED in either.
 */
function readStoreOrder(payload: JsonRecord): Order {
  const order = mapOrder(payload);
  order.status = merchantOrderPresentationStatus(order);
  return order;
}
/**
 * Built once for the module, so one reader made by `readFinishedOnce` serves all lists, and an
 * unchanged finished order comes back as the same object. Entries are read one by one first;
 * `eachOnce` then works on the whole list.
 */
const storeOrders = listAnswer(recordWithId.transform(readFinishedOnce(readStoreOrder))).transform(eachOnce);

const storeOrderAfterStep = orderAfterCommand(recordWithId.transform(readStoreOrder));
const orderAfterStep = orderAfterCommand(orderAnswer);

const merchantDesk: OrderDesk = {
  // The id of the account stands in for the store's where `storeId` is missing or empty.
  async list(session) {
    return http({
      path: '/api/orders',
      query: { merchantId: session.storeId || session.id },
      ...call(session),
      answer: storeOrders,
    });
  },

  // Reads the whole list to find one order, so each call costs as much as a list. Orders of other
  // stores are not in it and end as "Order not found".
  async details(session, orderId) {
    const order = (await merchantDesk.list(session)).find(({ id }) => id === orderId);
    if (!order) throw orderNotFound();
    return order;
  },

  async updateStatus(session, orderId, status, extra) {
    return http({
      method: 'POST',
      path: '/api/orders/{orderId}/transition',
      values: { orderId },
      ...call(session),
      body: { status, ...extra },
      answer: storeOrderAfterStep,
    });
  },
};

const driverDesk: OrderDesk = {
  async list(session) {
    return (await drivers.missions(session)).assignedOrders;
  },

  details: drivers.missionDetails,

  // `extra` goes out only with DELIVERED, and the default makes that body an empty object instead
  // of none. The other steps send no more than their path or the status.
  async updateStatus(session, orderId, status, extra = {}) {
    return http({
      method: 'POST',
      ...driverTransition(status, extra),
      values: { orderId },
      ...call(session),
      answer: orderAfterStep,
    });
  },
};

/**
 * Three steps have a path of their own, and every other status is named in the body of the general
 * one. The result is spread into the request, so it may only hold fields that `http` takes.
 */
function driverTransition(status: OrderStatus, extra: JsonRecord) {
  switch (status) {
    case 'DELIVERED':
      return { path: '/api/driver/orders/{orderId}/deliver', body: extra } as const;
    case 'PICKED_UP':
      return { path: '/api/driver/orders/{orderId}/picked-up' } as const;
    case 'ON_THE_WAY':
      return { path: '/api/driver/orders/{orderId}/out-for-delivery' } as const;
    default:
      return { path: '/api/driver/orders/{orderId}/transition', body: { status } } as const;
  }
}

/**
 * `operation` serves only the error message.
 */
function deskOf({ role }: MobileSession, operation: keyof OrderDesk): OrderDesk {
  if (role === 'merchant') return merchantDesk;
  if (role === 'driver') return driverDesk;
  throw new Error(`realAdapter.orders.${operation} not implemented yet`);
}

export const orders = {
  async list(session: MobileSession) {
    return deskOf(session, 'list').list(session);
  },

  async details(session: MobileSession, orderId: string) {
    return deskOf(session, 'details').details(session, orderId);
  },

  async create(): Promise<never> {
    throw new Error('realAdapter.orders.create not implemented yet');
  },

  async updateStatus(session: MobileSession, orderId: string, status: OrderStatus, extra?: JsonRecord) {
    // Chosen before the command starts, so a role without a desk fails here and not within `send`.
    const desk = deskOf(session, 'updateStatus');
    return runCommand<OrderAfterCommand>({
      record: `order ${orderId}`,
      intent: [status, extra],
      before: undefined,
      send: () => desk.updateStatus(session, orderId, status, extra),
      read: () => readTwice(() => desk.details(session, orderId)),
      // A later status counts too: if PREPARING was asked for and the order is already READY, the
      // command is done. An order that could not be read proves nothing.
      isDone: (order) => order !== undefined && hasReached(order.status, status),
    });
  },

  async driverReject(session: MobileSession, orderId: string): Promise<void> {
    await drivers.declineAvailableMission(session, { id: orderId, offer: undefined });
  },

  // Names the record in the same way as `updateStatus`, so an acceptance and a later step are
  // commands on the same order. Success is judged by `hasAccepted` and not by a status.
  async driverAccept(session: MobileSession, orderId: string): Promise<OrderAfterCommand> {
    return runCommand<OrderAfterCommand>({
      record: `order ${orderId}`,
      intent: 'accept',
      before: undefined,
      send: () => sendAcceptance(session, orderId),
      read: () => readTwice(() => drivers.missionDetails(session, orderId)),
      isDone: (order) => hasAccepted(order, orderId),
    });
  },
} satisfies OrderDesk & Record<string, unknown>;

/**
 * An answer of any other shape becomes null instead of a parsing error, which leaves it to
 * `sendAcceptance` to report every unusable answer in the same way.
 */
const acceptance = z
  .object({ success: z.literal(true), idempotent: z.boolean(), order: orderAnswer })
  .nullable()
  .catch(null);

async function sendAcceptance(session: MobileSession, orderId: string): Promise<Order> {
  const accepted = await http({
    method: 'POST',
    path: '/api/driver/orders/{orderId}/accept',
    values: { orderId },
    ...call(session),
    answer: acceptance,
  });
  // Covers two cases: for null the left side is undefined, and an answer about another order has a
  // different id. Neither proves that this order was accepted.
  if (accepted?.order.id !== orderId) {
    throw new ApiError('The accepted order response could not be verified.', 'UNKNOWN');
  }
  return accepted.order;
}
