import type { MissionFeed } from '@/business/drivers/drivers.api';
import type { Order } from '@/business/orders/order';

/** The mission that a notification is about: still an offer, or already the driver's own. */
export function findMission(feed: MissionFeed, missionId: string): Order | undefined {
  const { availableOffers, deliveryMissions = [], assignedOrders } = feed;
  return [...availableOffers, ...deliveryMissions, ...assignedOrders].find(
    ({ offer, navigation }) => offer?.missionId === missionId || navigation?.missionId === missionId,
  );
}
