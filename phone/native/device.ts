import { randomUUID } from 'node:crypto';
import { Files } from './files.ts';
import { Permissions, type Reply } from './permissions.ts';

/** A notification, in the form in which Android hands it to the app. */
export type Notice = { date: number; request: { identifier: string; content: Message; trigger: null } };
export type Message = { title: string; body: string; data: Record<string, unknown> };

/** Android drops further notifications of an app without a sound. */
const MOST_NOTICES = 50;

/** An approximate position is up to two kilometres off. */
const roughly = (degrees: number) => Math.round(degrees * 50) / 50;

/** The state of a phone that outlives the app, and what its owner answers when the app asks. */
export class Device {
  /** The phone's clock. */
  readonly now: () => number;
  readonly permissions = new Permissions();
  /** What the owner answers to Android's next questions. */
  reply: Reply = 'allow';
  readonly settings = new Map<string, string>();
  readonly secrets = new Map<string, string>();
  readonly files: Files;
  /** Options of the background tasks that get positions, by the name of the task. */
  readonly locationTasks = new Map<string, { foregroundService?: object }>();
  readonly pushToken = 'phone-1';
  /** Notifications on view, by id. */
  readonly notices = new Map<string, Notice>();
  /** The channels of notifications, by id. Once a channel exists, only the owner changes how loud it is. */
  readonly channels = new Map<string, { importance: number }>();
  /** The notification that was tapped last. */
  tapped: { actionIdentifier: string; notification: Notice } | undefined;
  /** The language and country that the owner has chosen for all apps. */
  locale = 'ar_SY';
  /** What the app has asked for: whether a phone in Arabic may mirror it, and whether every phone has to. */
  readonly mirroring = { isAllowed: true, isForced: false };
  /** Whether the app is on the screen. Android also starts it in the background, for a task. */
  isOpen = true;
  /** The link with which the app was started. */
  openedBy: string | null = null;
  /** What the file picker returns. Without it, the picker is cancelled. Some apps do not tell the size of a file. */
  chosenFile: { uri: string; name: string; mimeType: string; size: number | null } | undefined;
  /** Whether Android ends the app while the camera is open, as it needs the memory. */
  endsAppBehindCamera = false;
  /** The photo that the camera has taken since. */
  photoBehindCamera: string | undefined;
  position = { latitude: 33.5138, longitude: 36.2765 };
  /** The address of the position. Without it, the address service never answers, as on a line without internet. */
  address: Record<string, string | null> | undefined;

  constructor(now: () => number) {
    this.now = now;
    this.files = new Files(now);
  }

  show(content: Message, identifier: string = randomUUID()): Notice {
    const notice: Notice = { date: this.now(), request: { identifier, content, trigger: null } };
    const isAllowed = this.permissions.allowed.has('POST_NOTIFICATIONS');
    if (isAllowed && this.notices.size < MOST_NOTICES) this.notices.set(identifier, notice);
    return notice;
  }

  /** The current position, in the form in which Android reports it. */
  reading(): object {
    const { latitude, longitude } = this.position;
    const place = this.permissions.allowed.has('ACCESS_FINE_LOCATION')
      ? { latitude, longitude, accuracy: 10 }
      : { latitude: roughly(latitude), longitude: roughly(longitude), accuracy: 2000 };
    const coords = { ...place, altitude: 690, altitudeAccuracy: 3, heading: 0, speed: 0 };
    return { timestamp: this.now(), coords, mocked: false };
  }
}
