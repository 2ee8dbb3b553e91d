import type { MapPoint } from './MapView';

/** A position with the time at which it was recorded. */
export type MapFix = MapPoint & { recordedAt?: string };

const GLIDE_MS = 850;
/** Faster than any vehicle. A larger jump means that the position was unknown for a while, or wrong. */
const MOST_METRES_A_SECOND = 100;
const EARTH_DIAMETER_M = 12_742_000;

/** How long a pin takes to move to its next position. 0 when nobody could have driven there, so that it jumps. */
export function glideTime(from: MapFix, to: MapFix): number {
  const seconds = (Date.parse(to.recordedAt ?? '') - Date.parse(from.recordedAt ?? '')) / 1000;
  return seconds > 0 && pointDistanceMeters(from, to) / seconds <= MOST_METRES_A_SECOND ? GLIDE_MS : 0;
}

/** The point that lies this part of the way from one point to another. */
export function pointBetween(from: MapPoint, to: MapPoint, part: number): MapPoint {
  const between = (start: number, end: number) => start + (end - start) * part;
  return {
    latitude: between(from.latitude, to.latitude),
    longitude: between(from.longitude, to.longitude),
  };
}

export function pointDistanceMeters(from: MapPoint, to: MapPoint): number {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const halfChord = (one: number, other: number) => Math.sin(radians(other - one) / 2) ** 2;
  const a =
    halfChord(from.latitude, to.latitude) +
    Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * halfChord(from.longitude, to.longitude);
  return EARTH_DIAMETER_M * Math.atan2(Math.sqrt(a), Math.sqrt(Math.max(0, 1 - a)));
}
