import { useEffect, useRef, useState } from 'react';
import type { MapPoint } from '@/platform/MapView';
import { useIsForeground } from '@/platform/useIsForeground';
import {
  type DriverLocationReadiness,
  readCurrentDriverPosition,
  readDriverLocationReadiness,
  requestPreciseDriverLocationPermission,
} from '../../location/readiness';

/** By then the driver is somewhere else. */
const SHOWN_MS = 30_000;

/** Where the driver is, as far as the phone says so by itself. */
export function useOwnPosition() {
  const isForeground = useIsForeground();
  const [position, setPosition] = useState<MapPoint>();
  const isOpen = useRef(true);

  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  useEffect(() => {
    if (!isForeground) return;
    const reading = new AbortController();
    readDriverLocationReadiness(reading.signal)
      .then((readiness) => readPosition(readiness, reading.signal))
      .then((place) => !reading.signal.aborted && setPosition(place))
      .catch(() => undefined);
    return () => {
      reading.abort();
      setPosition(undefined);
    };
  }, [isForeground]);

  useEffect(() => {
    if (!position) return;
    const timer = setTimeout(() => setPosition(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [position]);

  /** Lets the phone ask for what is missing. False when that brought no position either. */
  async function askForPosition(): Promise<boolean> {
    const place = await requestPreciseDriverLocationPermission()
      .then((readiness) => readPosition(readiness))
      .catch(() => undefined);
    if (place) setPosition(place);
    // Whoever has closed the map meanwhile is not told about it.
    return place !== undefined || !isOpen.current;
  }

  return { position, askForPosition };
}

async function readPosition(
  { servicesEnabled, permissionGranted }: DriverLocationReadiness,
  signal?: AbortSignal,
): Promise<MapPoint | undefined> {
  if (!servicesEnabled || !permissionGranted) return undefined;
  const fix = await readCurrentDriverPosition(signal);
  return fix ? { latitude: fix.lat, longitude: fix.lng } : undefined;
}
