import type { MissionFeed } from '@/business/drivers/drivers.api';
import type { Order } from '@/business/orders/order';

/** What a notification about this mission speaks of: still an offer, or the driver's own by now. */
export function findMission(feed: MissionFeed, missionId: string): Order | undefined {
  const { availableOffers, deliveryMissions = [], assignedOrders } = feed;
  return [...availableOffers, ...deliveryMissions, ...assignedOrders].find(
    ({ offer, navigation }) => offer?.missionId === missionId || navigation?.missionId === missionId,
  );
}
