import { ApiError } from '@/core/apiError';
import { call } from '@/core/call';
import { asArray, asRecord, type JsonRecord } from '@/core/coercion';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { settle } from '@/core/settle';
import { drivers } from '../drivers/drivers.api';
import { mapOrder, type Order, type OrderAfter } from './order';
import { hasReached, merchantOrderPresentationStatus, type OrderStatus } from './orderStatus';

const orderNotFound = () => new Error('Order not found');

/** What merchants and drivers both do with orders, each through requests of their own. */
type OrderDesk = {
  list(session: MobileSession): Promise<Order[]>;
  details(session: MobileSession, orderId: string): Promise<Order>;
  updateStatus(session: MobileSession, orderId: string, status: OrderStatus, extra?: JsonRecord): Promise<OrderAfter>;
};

const merchantDesk: OrderDesk = {
  async list(session) {
    const answer = await http({
      path: '/api/orders',
      query: { merchantId: session.storeId || session.id },
      ...call(session),
    });
    return asArray(answer).map((payload) => {
      const order = mapOrder(payload);
      order.status = merchantOrderPresentationStatus(order);
      return order;
    });
  },

  async details(session, orderId) {
    const order = (await merchantDesk.list(session)).find(({ id }) => id === orderId);
    if (!order) throw orderNotFound();
    return order;
  },

  async updateStatus(session, orderId, status, extra) {
    await http({
      method: 'POST',
      path: '/api/orders/{orderId}/transition',
      values: { orderId },
      ...call(session),
      body: { status, ...extra },
    });
    return merchantDesk.details(session, orderId).catch(() => undefined);
  },
};

const driverDesk: OrderDesk = {
  async list(session) {
    return (await drivers.missions(session)).assignedOrders;
  },

  details: drivers.missionDetails,

  async updateStatus(session, orderId, status, extra = {}) {
    const answer = await http({
      method: 'POST',
      ...driverTransition(status, extra),
      values: { orderId },
      ...call(session),
    });
    return mapOrder(asRecord(answer).order ?? answer);
  },
};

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
    const desk = deskOf(session, 'updateStatus');
    return settle<OrderAfter>({
      record: `order ${orderId}`,
      wish: [status, extra],
      before: undefined,
      send: () => desk.updateStatus(session, orderId, status, extra),
      read: () => desk.details(session, orderId),
      isDone: (order) => order !== undefined && hasReached(order.status, status),
    });
  },

  async driverReject(session: MobileSession, orderId: string): Promise<void> {
    await drivers.declineAvailableMission(session, { id: orderId, offer: undefined });
  },

  async driverAccept(session: MobileSession, orderId: string): Promise<OrderAfter> {
    return settle<OrderAfter>({
      record: `order ${orderId}`,
      wish: 'accept',
      before: undefined,
      send: () => sendAcceptance(session, orderId),
      read: () => drivers.missionDetails(session, orderId),
      isDone: (order) => order?.driverAcceptedAt !== undefined,
    });
  },
} satisfies OrderDesk & Record<string, unknown>;

async function sendAcceptance(session: MobileSession, orderId: string): Promise<Order> {
  const answer = asRecord(
    await http({
      method: 'POST',
      path: '/api/driver/orders/{orderId}/accept',
      values: { orderId },
      ...call(session),
    }),
  );
  const accepted = answer.success === true && typeof answer.idempotent === 'boolean';
  if (!accepted || asRecord(answer.order).id !== orderId) {
    throw new ApiError('The accepted order response could not be verified.', 'UNKNOWN');
  }
  return mapOrder(answer.order);
}
