import { hasAccepted, type MissionFeed } from '@/business/drivers/drivers.api';
import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import type { MobileSession } from '@/core/session/record';
import { activeMissionStops, hasStops, isGrouped, missionState } from './missionModel';

// These functions put the result of a command into the cached missions, so that it is in view before the next read.

/** The mission with the step that the driver has taken for one of its orders. */
export function withStep(mission: Order, orderId: string, status: OrderStatus): Order {
  const { navigation } = mission;
  return {
    ...mission,
    ...(mission.id === orderId && { status, driverConfirmed: true }),
    navigation: navigation && {
      ...navigation,
      stops: navigation.stops.map((stop) => (stop.id === orderId ? { ...stop, status, accepted: true } : stop)),
    },
  };
}

export function feedWithStep(feed: MissionFeed, orderId: string, status: OrderStatus): MissionFeed {
  const changed = (order: Order) => withStep(order, orderId, status);
  return {
    ...feed,
    assignedOrders: feed.assignedOrders.map(changed),
    deliveryMissions: feed.deliveryMissions?.map(changed),
  };
}

/**
 * The feed without what the driver has just answered: an offer, or an order that the operator had assigned. What the
 * driver has accepted may already be among the missions, and stays.
 */
export function feedWithoutOffer(feed: MissionFeed, { id, offer, navigation }: Order): MissionFeed {
  const answered = [id, ...(navigation?.stops ?? []).map((stop) => stop.id)];
  const isOther = (order: Order) => !answered.includes(order.id) || missionState(order).accepted;
  return {
    ...feed,
    assignedOrders: feed.assignedOrders.filter(isOther),
    deliveryMissions: feed.deliveryMissions?.filter(isOther),
    availableOffers: feed.availableOffers.filter((order) => !offer || order.offer?.missionId !== offer.missionId),
  };
}

/**
 * The feed after the driver has accepted an offer. The mission is among the driver's own, with what the offer has shown
 * of it, unless the server has already listed it there. `orderId` is the order by which it opens.
 */
export function feedWithAccepted(feed: MissionFeed, offered: Order, orderId: string, driver: MobileSession) {
  const { assignedOrders, deliveryMissions, ...others } = feedWithoutOffer(feed, offered);
  const mission = acceptedMission(offered, orderId, driver);
  const withMission = (orders: Order[]) =>
    orders.some((order) => hasAccepted(order, orderId)) ? orders : [mission, ...orders];
  return {
    ...others,
    assignedOrders: withMission(assignedOrders),
    deliveryMissions: deliveryMissions && withMission(deliveryMissions),
  };
}

/** What an offer tells of the order in its list only, and not of others that the driver accepts with it or instead. */
const ofOneOrder = {
  merchantName: undefined,
  merchantAddress: undefined,
  items: [],
  total: undefined,
  paymentStatus: undefined,
} satisfies Partial<Order>;

function acceptedMission(offered: Order, id: string, driver: MobileSession): Order {
  const { navigation } = offered;
  const isOther = offered.id !== id;
  const isPart = isGrouped(offered) && !hasStops(offered);
  return {
    ...offered,
    ...((isOther || isPart) && ofOneOrder),
    id,
    offer: undefined,
    status: 'ASSIGNED',
    driverId: driver.driverId ?? driver.id,
    driverConfirmed: true,
    navigation: navigation && {
      ...navigation,
      orderReference: isOther ? undefined : navigation.orderReference,
      stops: activeMissionStops(navigation.stops).map((stop) => ({ ...stop, status: 'ASSIGNED', accepted: true })),
    },
  };
}
