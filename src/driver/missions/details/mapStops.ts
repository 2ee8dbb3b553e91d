import type { MissionNavigation, MissionStop } from '@/business/drivers/mission';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import type { Order } from '@/business/orders/order';
import type { Language } from '@/core/market';
import type { MapPoint, MapRegion } from '@/platform/MapView';
import { regionOver } from '@/ui/map/region';
import { missionCardCopy } from '../missionCard.copy';
import { pickupComplete } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';

/** A place to drive to, as the map shows it. */
export type MissionMapStop = {
  id: string;
  name: string;
  address: string;
  coordinate: MapPoint | undefined;
} & ({ kind: 'pickup'; completed: boolean } | { kind: 'delivery' });

/** One whose place is known, so that the driver can see it on the map and be led there. */
export type PlacedStop = MissionMapStop & { coordinate: MapPoint };

export const isPlaced = (stop: MissionMapStop): stop is PlacedStop => stop.coordinate !== undefined;

export function pickupOf(stop: MissionStop, language: Language): MissionMapStop {
  const { id, name, address, coordinate } = stop;
  return {
    id,
    name: name || driverNavigationCopy(language).pickup,
    address,
    coordinate,
    kind: 'pickup',
    completed: pickupComplete(stop),
  };
}

export function dropOffOf(order: Order, { destination }: MissionNavigation, language: Language): MissionMapStop {
  return {
    id: 'customer',
    name: order.customerName || missionCardCopy[language].customer,
    address: localizedOrderAddress(order, language),
    coordinate: destination.coordinate,
    kind: 'delivery',
  };
}

/** A few streets. */
const NEAR = 0.018;

/** What the map shows: the place alone, or the driver's way to it. */
export function regionAround(place: MapPoint, driver?: MapPoint): MapRegion {
  return regionOver(driver ? [place, driver] : [place], NEAR);
}
