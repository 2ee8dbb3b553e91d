import { randomUUID } from 'node:crypto';

/** A notification, in the form in which Android hands it to the app. */
export type Notice = { date: number; request: { identifier: string; content: Message; trigger: null } };
export type Message = { title: string; body: string; data: Record<string, unknown> };

/** The state of a phone that outlives the app, and what its owner answers when the app asks. */
export class Device {
  readonly settings = new Map<string, string>();
  readonly secrets = new Map<string, string>();
  readonly files = new Map<string, Uint8Array>();
  /** Options of the background tasks that get positions, by the name of the task. */
  readonly locationTasks = new Map<string, { distanceInterval?: number }>();
  readonly pushToken = 'phone-1';
  /** Notifications on view, by id. */
  readonly notices = new Map<string, Notice>();
  /** The notification that was tapped last. */
  tapped: { actionIdentifier: string; notification: Notice } | undefined;
  isRightToLeft = false;
  /** Whether the app is on the screen. Android also starts it in the background, for a task. */
  isOpen = true;
  /** The link with which the app was started. */
  openedBy: string | null = null;
  /** What the file picker returns. Without it, the picker is cancelled. */
  chosenFile: { uri: string; name: string; mimeType: string; size: number } | undefined;
  position = { latitude: 33.5138, longitude: 36.2765 };

  show(content: Message, identifier: string = randomUUID()): Notice {
    const notice: Notice = { date: Date.now(), request: { identifier, content, trigger: null } };
    this.notices.set(identifier, notice);
    return notice;
  }

  /** The current position, in the form in which Android reports it. */
  reading(timestamp = Date.now()): object {
    const coords = { ...this.position, accuracy: 10, altitude: 690, altitudeAccuracy: 3, heading: 0, speed: 0 };
    return { timestamp, coords };
  }
}
