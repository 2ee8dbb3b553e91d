import { useEffect, useRef, useState } from 'react';
import type { MapPoint } from '@/platform/MapView';
import { useIsForeground } from '@/platform/useIsForeground';
import {
  type DriverLocationReadiness,
  readCurrentDriverPosition,
  readDriverLocationReadiness,
  requestPreciseDriverLocationPermission,
} from '../../location/readiness';

/** How long a position is shown. After that the driver is somewhere else. */
const SHOWN_MS = 30_000;

/** The driver's position, read without asking for permission. `askForPosition` asks. */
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

  /** Asks for the missing permission and reads the position. False when there is still none. */
  async function askForPosition(): Promise<boolean> {
    const place = await requestPreciseDriverLocationPermission()
      .then((readiness) => readPosition(readiness))
      .catch(() => undefined);
    if (place) setPosition(place);
    // After the map has been closed, the driver is not told of a failure.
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
