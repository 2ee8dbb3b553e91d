import type { MapPoint, MapRegion } from '@/platform/MapView';

/** Factor that leaves room around the outermost places. */
const MARGIN = 1.6;

/** The map region that shows all places, at least `leastSpan` degrees wide and high. */
export function regionOver(places: [MapPoint, ...MapPoint[]], leastSpan: number): MapRegion {
  const spanOf = (degrees: number[]): [middle: number, span: number] => {
    const [least, greatest] = [Math.min(...degrees), Math.max(...degrees)];
    return [(least + greatest) / 2, Math.max((greatest - least) * MARGIN, leastSpan)];
  };
  const [latitude, latitudeDelta] = spanOf(places.map((place) => place.latitude));
  const [longitude, longitudeDelta] = spanOf(places.map((place) => place.longitude));
  return { latitude, longitude, latitudeDelta, longitudeDelta };
}
