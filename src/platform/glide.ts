import type { MapPoint } from './MapView';

/** A place, and when somebody was there. */
export type MapFix = MapPoint & { recordedAt?: string };

const GLIDE_MS = 850;
/** Nobody drives faster: whoever seems to was lost for a while, or was never there. */
const MOST_METRES_A_SECOND = 100;
const EARTH_DIAMETER_M = 12_742_000;

/** How long a pin takes to its next place. Where nobody could have driven, it is simply there. */
export function glideTime(from: MapFix, to: MapFix): number {
  const seconds = (Date.parse(to.recordedAt ?? '') - Date.parse(from.recordedAt ?? '')) / 1000;
  return seconds > 0 && pointDistanceMeters(from, to) / seconds <= MOST_METRES_A_SECOND ? GLIDE_MS : 0;
}

export function pointDistanceMeters(from: MapPoint, to: MapPoint): number {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const halfChord = (one: number, other: number) => Math.sin(radians(other - one) / 2) ** 2;
  const a =
    halfChord(from.latitude, to.latitude) +
    Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * halfChord(from.longitude, to.longitude);
  return EARTH_DIAMETER_M * Math.atan2(Math.sqrt(a), Math.sqrt(Math.max(0, 1 - a)));
}
