import type { MissionStop } from '@/business/drivers/mission';
import { localizedOrderAddress } from '@/business/orders/addressNames';
import type { Order } from '@/business/orders/order';
import type { Language } from '@/core/market';
import type { MapPoint, MapRegion } from '@/platform/MapView';
import { regionOver } from '@/ui/map/region';
import { missionCardCopy } from '../missionCard.copy';
import { pickupComplete } from '../missionModel';
import { driverNavigationCopy } from '../navigation.copy';

/** A place of a mission, as the map shows it. */
export type MissionMapStop = {
  id: string;
  name: string;
  address: string;
  coordinate: MapPoint | undefined;
} & ({ kind: 'pickup'; completed: boolean } | { kind: 'delivery' });

/** A place with a known position, so that the map can show it and the driver can navigate there. */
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

export function dropOffOf(order: Order, language: Language): MissionMapStop {
  return {
    id: 'customer',
    name: order.customerName || missionCardCopy[language].customer,
    address: localizedOrderAddress(order, language),
    coordinate: order.navigation?.destination.coordinate,
    kind: 'delivery',
  };
}

/** Size of the map region around a single place, in degrees: a few streets. */
const NEAR = 0.018;

/** The map region around a place, or around the place and the driver. */
export function regionAround(place: MapPoint, driver?: MapPoint): MapRegion {
  return regionOver(driver ? [place, driver] : [place], NEAR);
}
