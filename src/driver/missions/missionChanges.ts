import type { MissionFeed } from '@/business/drivers/drivers.api';
import type { Order } from '@/business/orders/order';
import type { OrderStatus } from '@/business/orders/orderStatus';
import { missionState } from './missionModel';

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
