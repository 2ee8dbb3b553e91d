import type { Store } from '../catalogue/stores.ts';
import { MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

/** Commands that an administrator can send to a tablet. */
export const tabletCommands = [
  'ENTER_KIOSK',
  'EXIT_KIOSK',
  'RESTART_APP',
  'FORCE_LOGOUT',
  'CLEAR_APP_SESSION',
  'LOCK_MERCHANT_ACCESS',
  'RESET_ACTIVATION',
  'ROTATE_CREDENTIAL',
  'UPDATE_APP_POLICY',
  'REFRESH_CONFIGURATION',
  'FORCE_SYNC',
  'REQUEST_STATUS',
  'REQUEST_DIAGNOSTICS',
] as const;
export type TabletCommand = (typeof tabletCommands)[number];

export const tabletStatuses = ['ACTIVE', 'PENDING_ACTIVATION', 'DISABLED', 'REVOKED', 'LOST', 'STOLEN'] as const;

type Terms = {
  merchantId: string;
  ownershipType: 'COMPANY_OWNED' | 'BYOD';
  operatingMode: 'KIOSK' | 'STANDARD';
};

/** A tablet or phone that a store uses and its tenant manages. */
export type Tablet = Terms & {
  id: string;
  /** The id that the device itself reports. It stays the same when the device is activated again. */
  uuid: string;
  name: string;
  tenantId: string;
  status: (typeof tabletStatuses)[number];
  credential: string;
  /**
   * Replaces `credential` when the device first uses it. Until then both work, because the answer with the new one may
   * have been lost.
   */
  nextCredential: string | null;
  kioskEnabled: boolean;
  appVersion: string;
  /** The device is blocked until its app has at least this version. */
  minimumVersion: string | null;
  /** The account that is signed in on the device. */
  accountId: string | null;
  lastSeenAt: string | null;
  commands: { id: string; commandType: string; status: string }[];
};

export type Tablets = { devices: Tablet[]; codes: Map<string, Terms & { tenantId: string; expiresAt: number }> };

/** Ends the kiosk mode of every tablet in the sandbox. */
export const EXIT_PIN = '246810';

const OFFLINE_AFTER = 5 * MINUTE;

export function createTablets(stores: Store[], now: number): Tablets {
  const names: [name: string, status: Tablet['status'], seenMinutesAgo: number | null][] = [
    ['لوحي الصندوق', 'ACTIVE', 24 * 60],
    ['Kitchen tablet', 'DISABLED', 9 * 24 * 60],
    ['هاتف المناوبة', 'PENDING_ACTIVATION', null],
  ];
  const devices = names.flatMap(([name, status, minutes], index): Tablet[] => {
    const store = stores[index + 2];
    if (!store) return [];
    const isTablet = index < 2;
    return [
      {
        id: `tablet-${index + 1}`,
        uuid: `tablet-${index + 1}`,
        name,
        status,
        merchantId: store.id,
        tenantId: store.tenantId,
        credential: newCredential(),
        nextCredential: null,
        ownershipType: isTablet ? 'COMPANY_OWNED' : 'BYOD',
        operatingMode: isTablet ? 'KIOSK' : 'STANDARD',
        kioskEnabled: isTablet,
        appVersion: '1.0.0',
        minimumVersion: null,
        accountId: null,
        commands: [],
        lastSeenAt: minutes === null ? null : timeText(now - minutes * MINUTE),
      },
    ];
  });
  return { devices, codes: new Map() };
}

export function newCredential(): string {
  return `ndv1_${crypto.randomUUID()}${crypto.randomUUID()}`;
}

export function shownStatus({ status, lastSeenAt }: Tablet, { clock }: World): string {
  const isSilent = !lastSeenAt || clock.now() - Date.parse(lastSeenAt) > OFFLINE_AFTER;
  return status === 'ACTIVE' && isSilent ? 'OFFLINE' : status;
}

/**
 * Sends a command to a tablet, which executes it when it next asks for commands. The server's own records change at
 * once.
 */
export function sendCommand(tablet: Tablet, commandType: TabletCommand): void {
  if (commandType === 'ENTER_KIOSK') tablet.kioskEnabled = true;
  if (commandType === 'EXIT_KIOSK') tablet.kioskEnabled = false;
  if (commandType === 'RESET_ACTIVATION') tablet.status = 'PENDING_ACTIVATION';
  tablet.commands.push({ id: crypto.randomUUID(), commandType, status: 'PENDING' });
}

export function needsUpdate({ appVersion, minimumVersion }: Tablet): boolean {
  return minimumVersion !== null && appVersion.localeCompare(minimumVersion, 'en', { numeric: true }) < 0;
}
