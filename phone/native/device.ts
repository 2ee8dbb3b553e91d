/** What a phone keeps while the app is closed, and what happens to it from outside the app. */
export class Device {
  readonly settings = new Map<string, string>();
  readonly secrets = new Map<string, string>();
  readonly files = new Map<string, Uint8Array>();
  /** The options of each task that gets positions, by its name. */
  readonly locationTasks = new Map<string, object>();
  isRightToLeft = false;
  /** Whether the app is in front of somebody. Android also starts it without a screen. */
  isOpen = true;
  /** The link with which the app was started. */
  openedBy: string | null = null;
  position = { latitude: 33.5138, longitude: 36.2765 };

  /** The position as Android reports it. */
  reading(timestamp = Date.now()): object {
    const coords = { ...this.position, accuracy: 10, altitude: 690, altitudeAccuracy: 3, heading: 0, speed: 0 };
    return { timestamp, coords };
  }
}
