import { build } from './build';
import type { loadNativeNotifications as load, PushDevice, PushMessage, PushPermissionSnapshot } from './push';
import { randomUuid } from './randomId';

// Imitates what a phone has around the app, so that push messages can be tried in a browser: a push service,
// notifications that can be tapped, and the permission dialog. Only development builds contain it.

type Notice = PushMessage & { title: string; body: string };

type Phone = {
  permission: 'granted' | 'undetermined' | 'denied';
  token: string | null;
  /** Notifications on view, the latest last. */
  notices: Notice[];
  lastTap: PushMessage | null;
};

const KEY = 'phone-around-the-app';
const PAUSE = 1500;
const ON_VIEW = 6000;

const newPhone: Phone = { permission: 'granted', token: null, notices: [], lastTap: null };

function readPhone(): Phone {
  return { ...newPhone, ...JSON.parse(localStorage.getItem(KEY) ?? '{}') };
}

function change(changes: Partial<Phone>): void {
  localStorage.setItem(KEY, JSON.stringify({ ...readPhone(), ...changes }));
}

export function supportsNativeNotifications(): boolean {
  return build.appEnv === 'development';
}

export const loadNativeNotifications: typeof load = async () => (supportsNativeNotifications() ? device : undefined);

export async function openMobilePushSettings(): Promise<void> {
  change({ permission: window.confirm('Settings: allow notifications?') ? 'granted' : 'denied' });
}

/** The dialog is part of the page, so the user never leaves the app. */
export const visitMobilePushSettings = openMobilePushSettings;

function listeners<Value>() {
  const all: ((value: Value) => void)[] = [];
  return {
    tell: (value: Value) => {
      for (const listener of all) listener(value);
    },
    add: (listener: (value: Value) => void) => void all.push(listener),
  };
}

const received = listeners<PushMessage>();
const taps = listeners<PushMessage>();
const tokens = listeners<string>();
let isShown: (message: PushMessage) => boolean = () => false;

const permissionOf = ({ permission }: Phone): PushPermissionSnapshot => ({
  granted: permission === 'granted',
  canAskAgain: permission !== 'denied',
});

const device: PushDevice = {
  readPermission: async () => permissionOf(readPhone()),
  askPermission: async () => {
    if (readPhone().permission === 'undetermined') {
      change({ permission: window.confirm('Allow NOLTO Devid to send you notifications?') ? 'granted' : 'denied' });
    }
    return permissionOf(readPhone());
  },
  setChannel: async () => false,
  setQuietChannel: async () => undefined,

  readToken: async () => {
    const token = readPhone().token ?? randomUuid();
    change({ token });
    tokens.tell(token);
    return token;
  },
  onToken: tokens.add,
  unregister: async () => change({ token: null }),

  decideShowing: (decide) => {
    isShown = decide;
  },
  onReceived: received.add,
  onTap: taps.add,
  lastTap: () => readPhone().lastTap,
  forgetLastTap: () => change({ lastTap: null }),

  show: async ({ title, body, data }) => {
    const notice = { id: randomUuid(), title, body, data };
    arrive(notice);
    return notice.id;
  },
  readShown: async () =>
    readPhone()
      .notices.map(({ id }) => id)
      .reverse(),
  dismiss: async (id) => take(id),
  dismissAll: async () => {
    change({ notices: [] });
    draw();
  },
  clearBadge: async () => undefined,
};

/** As on a phone, the app decides whether to show a message while it is open, and otherwise it is always shown. */
function arrive(notice: Notice): void {
  if (document.visibilityState === 'visible') {
    received.tell(notice);
    if (!isShown(notice)) return;
  }
  show(notice);
}

function show(notice: Notice): void {
  change({ notices: [...readPhone().notices, notice] });
  draw();
  // Browsers play no sound before the user has touched the page.
  new Audio(String(require('../../assets/sounds/nolto_chime.wav'))).play().catch(() => undefined);
}

function take(id: string): void {
  change({ notices: readPhone().notices.filter((notice) => notice.id !== id) });
  draw();
}

function tap({ id, data }: Notice): void {
  change({ lastTap: { id, data } });
  take(id);
  taps.tell({ id, data });
}

const STYLE = `position: fixed; z-index: 2147483647; top: 8px; left: 50%; transform: translateX(-50%); display: grid;
  gap: 2px; width: min(360px, calc(100vw - 24px)); padding: 10px 16px; border: 0; border-radius: 18px; cursor: pointer;
  background: #202124; color: #fff; font: 14px/1.5 system-ui; text-align: start; box-shadow: 0 6px 24px #0006;`;

/** Shows the latest notification above the app for a few seconds. */
function draw(): void {
  document.getElementById(KEY)?.remove();
  const notice = readPhone().notices.at(-1);
  if (!notice) return;
  if (document.visibilityState === 'visible') setTimeout(() => take(notice.id), ON_VIEW);
  const button = document.createElement('button');
  button.id = KEY;
  button.dir = 'auto';
  button.style.cssText = STYLE;
  for (const text of [notice.title, notice.body])
    button.append(Object.assign(document.createElement('span'), { textContent: text }));
  button.addEventListener('click', () => tap(notice));
  document.body.append(button);
}

async function collect(isAppOpen: boolean): Promise<void> {
  const { token, permission } = readPhone();
  if (!token || permission !== 'granted') return;
  const response = await fetch(`/__sandbox/pushes/${token}`).catch(() => undefined);
  const messages: Omit<Notice, 'id'>[] = response?.ok ? await response.json() : [];
  for (const message of messages) (isAppOpen ? arrive : show)({ ...message, id: randomUuid() });
}

if (supportsNativeNotifications()) {
  draw();
  document.addEventListener('visibilitychange', draw);
  // The first messages were sent while the app was closed.
  void collect(false).then(() => setInterval(() => collect(true), PAUSE));
}
