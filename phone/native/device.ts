import { randomUUID } from 'node:crypto';

/** A message that the phone shows, as Android describes it to the app. */
export type Notice = { date: number; request: { identifier: string; content: Message; trigger: null } };
export type Message = { title: string; body: string; data: Record<string, unknown> };

/** What a phone keeps while the app is closed, and what happens to it from outside the app. */
export class Device {
  readonly settings = new Map<string, string>();
  readonly secrets = new Map<string, string>();
  readonly files = new Map<string, Uint8Array>();
  /** The options of each task that gets positions, by its name. */
  readonly locationTasks = new Map<string, object>();
  readonly pushToken = 'phone-1';
  readonly notices = new Map<string, Notice>();
  /** The message with whose tap the app was opened last. */
  tapped: { actionIdentifier: string; notification: Notice } | undefined;
  isRightToLeft = false;
  /** Whether the app is in front of somebody. Android also starts it without a screen. */
  isOpen = true;
  /** The link with which the app was started. */
  openedBy: string | null = null;
  /** What the person chooses when the app asks for a file. */
  chosenFile: { uri: string; name: string; mimeType: string; size: number } | undefined;
  position = { latitude: 33.5138, longitude: 36.2765 };

  show(content: Message, identifier: string = randomUUID()): Notice {
    const notice: Notice = { date: Date.now(), request: { identifier, content, trigger: null } };
    this.notices.set(identifier, notice);
    return notice;
  }

  /** The position as Android reports it. */
  reading(timestamp = Date.now()): object {
    const coords = { ...this.position, accuracy: 10, altitude: 690, altitudeAccuracy: 3, heading: 0, speed: 0 };
    return { timestamp, coords };
  }
}
