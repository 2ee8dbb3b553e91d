import { z } from 'zod';
import { deliveryRouteSummary } from '@/checkout/deliveryPricing';
import { normalizedNumericInput, readCount } from '@/ui/input/digits';
import type { TenantRecordOption } from '../picker/records';
import type { DeliveryFeePolicy } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';

// What a delivery would cost under a policy that is not saved: over a distance that somebody types, or along the road.

export type Simulation = {
  policy: DeliveryFeePolicy;
  distanceMeters: number;
  merchantCount: number;
  pickupCount: number;
  originZoneId?: string;
  destinationZoneId?: string;
};

export type SimulationInputs = {
  distance: string;
  merchants: string;
  pickups: string;
  originZoneId: string;
};

/** Nothing before the three numbers are there. */
export function simulationOf(
  policy: DeliveryFeePolicy,
  { distance, merchants, pickups, originZoneId }: SimulationInputs,
  destinationZoneId: string,
): Simulation | undefined {
  const distanceMeters = readCount(distance);
  const merchantCount = readCount(merchants);
  const pickupCount = readCount(pickups);
  if (distanceMeters === undefined || merchantCount === undefined || pickupCount === undefined) return undefined;
  return {
    policy,
    distanceMeters,
    merchantCount,
    pickupCount,
    ...(originZoneId && { originZoneId }),
    ...(destinationZoneId && { destinationZoneId }),
  };
}

const simulationAnswer = z.object({ price: z.object({ totalMinor: z.int() }) });

export function simulatedPrice(answer: unknown): number {
  return simulationAnswer.parse(answer).price.totalMinor;
}

/** So many stores at most lie on one way. */
export const MOST_MERCHANTS = 26;

export type RoadPreview = PolicyPlace & {
  policy: DeliveryFeePolicy;
  merchantIds: string[];
  destination: { lat: number; lng: number };
  destinationZoneId: string;
};

export type RoadInputs = { merchants: TenantRecordOption[]; latitude: string; longitude: string };

/** What somebody has typed for the previews. It outlives the policy on view, so that several can be compared. */
export type PreviewInputs = {
  simulation: SimulationInputs;
  road: RoadInputs;
  /** Of both. */
  destinationZoneId: string;
};

export const FIRST_PREVIEW: PreviewInputs = {
  simulation: { distance: '', merchants: '1', pickups: '1', originZoneId: '' },
  road: { merchants: [], latitude: '', longitude: '' },
  destinationZoneId: '',
};

/** Nothing before it is known from where to where. */
export function roadPreviewOf(
  place: PolicyPlace,
  policy: DeliveryFeePolicy,
  { merchants, latitude, longitude }: RoadInputs,
  destinationZoneId: string,
): RoadPreview | undefined {
  const lat = readDegrees(latitude, 90);
  const lng = readDegrees(longitude, 180);
  if (merchants.length === 0 || destinationZoneId === '' || lat === undefined || lng === undefined) return undefined;
  return { ...place, policy, merchantIds: merchants.map(({ id }) => id), destination: { lat, lng }, destinationZoneId };
}

function readDegrees(typed: string, most: number): number | undefined {
  // Arabic keyboards write a comma of their own.
  const text = normalizedNumericInput(typed).replace(/[,\u066B]/, '.');
  const degrees = /^[+-]?[0-9]+(\.[0-9]*)?$/.test(text) ? Number(text) : Number.NaN;
  return Math.abs(degrees) <= most ? degrees : undefined;
}

const roadAnswer = z.object({ quote: z.unknown().transform(deliveryRouteSummary) });

export function roadQuote(answer: unknown) {
  const { quote } = roadAnswer.parse(answer);
  if (!quote) throw new Error('INVALID_ROUTE_QUOTE');
  return quote;
}
