import { type Account, createAccounts } from '../accounts/accounts.ts';
import type { Device } from '../notifications/pushes.routes.ts';
import { Clock } from './clock.ts';
import type { Fault } from './faults.ts';
import { createMarket, type Market } from './market.ts';
import type { StoredFile } from './uploads.ts';

/** One sign-in on one device. */
export type Session = {
  id: string;
  accountId: string;
  cookie: string;
  /** Each access token with the time at which it ends. */
  accessTokens: Map<string, number>;
  /** For which of its operators a store works on this device, once somebody has chosen another one there. */
  tenantId?: string;
  refresh?: { token: string; used: string | null; deviceId: string; expiresAt: number };
};

/** A request as it came in. Without a status it got no answer: the connection was dropped or the answer is under way. */
type ReceivedRequest = { method: string; path: string; status?: number };

/** All that the sandbox knows. Every request reads and changes this one record. */
export type World = Market & {
  clock: Clock;
  /** How many times faster than in life those people act who are not signed in. */
  pace: number;
  /** The phones that get messages, by the token at which the push service reaches them. */
  devices: Map<string, Device>;
  /** Uploaded pictures by the path at which they are served. */
  files: Map<string, StoredFile>;
  accounts: Account[];
  sessions: Session[];
  /** As on a strict server: the phone that loses the answer to a renewal has lost its session. */
  refreshTokensWorkOnce: boolean;
  /** The order steps that the operator has switched off. */
  closedSteps: Set<string>;
  releasePolicy: Record<string, unknown> | null;

  faults: Fault[];
  received: ReceivedRequest[];
  /** The answers to commands that carried an idempotency key. */
  answers: Map<string, { body: string; answer: Promise<Response> }>;
};

type Part = Partial<Pick<Account, 'customerId' | 'merchantId' | 'driverId'>>;

/** Whether somebody has signed in who plays this part himself. For all others the sandbox plays it. */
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
