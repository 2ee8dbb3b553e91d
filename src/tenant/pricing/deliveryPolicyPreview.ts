import { z } from 'zod';
import { deliveryRouteSummary } from '@/checkout/deliveryPricing';
import { normalizedNumericInput, readCount } from '@/ui/input/digits';
import type { TenantRecordOption } from '../picker/records';
import type { DeliveryFeePolicy } from './deliveryPolicy';
import type { PolicyPlace } from './deliveryPolicy.api';

// Price previews for an unsaved policy: over a typed distance, or along a real road route.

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

/** The preview request, or undefined while one of the three numbers is missing. */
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

export const simulatedPrice = z
  .object({ price: z.object({ totalMinor: z.int() }) })
  .transform(({ price }) => price.totalMinor);

/** Largest number of stores in one road preview. */
export const MOST_MERCHANTS = 26;

export type RoadPreview = PolicyPlace & {
  policy: DeliveryFeePolicy;
  merchantIds: string[];
  destination: { lat: number; lng: number };
  destinationZoneId: string;
};

export type RoadInputs = { merchants: TenantRecordOption[]; latitude: string; longitude: string };

/** The inputs of both previews. They are kept when the user opens another policy, so that policies can be compared. */
export type PreviewInputs = {
  simulation: SimulationInputs;
  road: RoadInputs;
  /** Used by both previews. */
  destinationZoneId: string;
};

export const FIRST_PREVIEW: PreviewInputs = {
  simulation: { distance: '', merchants: '1', pickups: '1', originZoneId: '' },
  road: { merchants: [], latitude: '', longitude: '' },
  destinationZoneId: '',
};

/** The preview request, or undefined while stores or a valid destination are missing. */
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
  // Arabic keyboards have a decimal separator of their own.
  const text = normalizedNumericInput(typed).replace(/[,\u066B]/, '.');
  const degrees = /^[+-]?[0-9]+(\.[0-9]*)?$/.test(text) ? Number(text) : Number.NaN;
  return Math.abs(degrees) <= most ? degrees : undefined;
}

export const roadAnswer = z.object({ quote: z.unknown().transform(deliveryRouteSummary) });
