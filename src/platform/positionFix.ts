export type Position = { lat: number; lng: number };

/**
 * A position with its accuracy in metres, heading in degrees, speed in metres per second, and the time by the device's
 * clock.
 */
export type PositionFix = Position & Record<'accuracy' | 'heading' | 'speed', number | null> & { timestamp: number };

export type PositionReading = {
  coords: Record<'latitude' | 'longitude', number> & Record<'accuracy' | 'heading' | 'speed', number | null>;
  timestamp: number;
};

export function fixOf({ coords, timestamp }: PositionReading): PositionFix {
  const { latitude, longitude, accuracy, heading, speed } = coords;
  return { lat: latitude, lng: longitude, accuracy, heading, speed, timestamp };
}
