import type { MissionFeed } from '@/business/drivers/drivers.api';
import type { Order } from '@/business/orders/order';

/**
 * The mission that a notification is about: still an offer, or already the driver's own. The server may list the
 * driver's own without the id of the offer, but with one of its orders.
 */
export function findMission(feed: MissionFeed, missionId: string, orderIds: string[] = []): Order | undefined {
  const { availableOffers, deliveryMissions = [], assignedOrders } = feed;
  const own = [...deliveryMissions, ...assignedOrders];
  const isNamed = ({ offer, navigation }: Order) =>
    offer?.missionId === missionId || navigation?.missionId === missionId;
  return [...availableOffers, ...own].find(isNamed) ?? own.find(({ id }) => orderIds.includes(id));
}
