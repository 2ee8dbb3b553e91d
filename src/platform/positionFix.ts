export type Position = { lat: number; lng: number };

/** A position with what the device knows of it: metres, degrees, metres per second, and the time of its clock. */
export type PositionFix = Position & Record<'accuracy' | 'heading' | 'speed', number | null> & { timestamp: number };

export type PositionReading = {
  coords: Record<'latitude' | 'longitude', number> & Record<'accuracy' | 'heading' | 'speed', number | null>;
  timestamp: number;
};

/** Phones and browsers report a position in the same form. */
export function fixOf({ coords, timestamp }: PositionReading): PositionFix {
  const { latitude, longitude, accuracy, heading, speed } = coords;
  return { lat: latitude, lng: longitude, accuracy, heading, speed, timestamp };
}
