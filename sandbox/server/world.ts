import { type Account, createAccounts } from '../accounts/accounts.ts';
import type { Device } from '../notifications/pushes.routes.ts';
import { Clock } from './clock.ts';
import type { Fault } from './faults.ts';
import { createMarket, type Market } from './market.ts';
import type { StoredFile } from './uploads.ts';

/** A sign-in of one account on one device. */
export type Session = {
  id: string;
  accountId: string;
  cookie: string;
  /** The time at which each access token expires, by token. */
  accessTokens: Map<string, number>;
  /** The tenant that the store has selected on this device. Undefined until it has switched for the first time. */
  tenantId?: string;
  refresh?: { token: string; used: string | null; deviceId: string; expiresAt: number };
};

/**
 * A request that the sandbox has received. Without a status it has not been answered: it is still running, or the
 * connection was dropped.
 */
type ReceivedRequest = { method: string; path: string; status?: number };

/** All records of the sandbox. Every request reads and changes this one object. */
export type World = Market & {
  clock: Clock;
  /** How many times faster than in reality the sandbox acts for users who are not signed in. */
  pace: number;
  /** Phones that get push messages, by push token. */
  devices: Map<string, Device>;
  /** Uploaded pictures, by the path at which they are served. */
  files: Map<string, StoredFile>;
  accounts: Account[];
  sessions: Session[];
  /** Whether a refresh token works only once. A phone that loses the answer to a renewal then loses its session. */
  refreshTokensWorkOnce: boolean;
  /** Order steps that the tenant has switched off. */
  closedSteps: Set<string>;
  releasePolicy: Record<string, unknown> | null;

  faults: Fault[];
  received: ReceivedRequest[];
  /** Answers to commands that had an idempotency key, by account, path and key. */
  answers: Map<string, { body: string; answer: Promise<Response> }>;
};

type Part = Partial<Pick<Account, 'customerId' | 'merchantId' | 'driverId'>>;

/** Whether a user with this role in the marketplace is signed in. The sandbox acts for all others. */
export function isSignedIn({ accounts, sessions }: World, part: Part): boolean {
  const names = Object.keys(part) as (keyof Part)[];
  return accounts.some(
    (account) =>
      names.every((name) => account[name] === part[name]) && sessions.some(({ accountId }) => accountId === account.id),
  );
}

export function createWorld(): World {
  const accounts = createAccounts();
  const clock = new Clock();
  return {
    ...createMarket(accounts, clock.now()),
    clock,
    pace: 1,
    devices: new Map(),
    files: new Map(),
    accounts,
    sessions: [],
    refreshTokensWorkOnce: false,
    closedSteps: new Set(),
    releasePolicy: null,
    faults: [],
    received: [],
    answers: new Map(),
  };
}
