import { type Account, createAccounts } from '../accounts/accounts.ts';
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
  refresh?: { token: string; used: string | null; deviceId: string; expiresAt: number };
};

/** A request as it came in. Without a status it got no answer: the connection was dropped or the answer is under way. */
export type ReceivedRequest = { method: string; path: string; status?: number };

/** All that the sandbox knows. Every request reads and changes this one record. */
export type World = Market & {
  clock: Clock;
  /** Uploaded pictures by the path at which they are served. */
  files: Map<string, StoredFile>;
  accounts: Account[];
  sessions: Session[];
  /** As on a strict server: the phone that loses the answer to a renewal has lost its session. */
  refreshTokensWorkOnce: boolean;
  releasePolicy: Record<string, unknown> | null;

  faults: Fault[];
  received: ReceivedRequest[];
  /** The answers to commands that carried an idempotency key. */
  answers: Map<string, { body: string; answer: Promise<Response> }>;
};

export function createWorld(): World {
  const accounts = createAccounts();
  return {
    ...createMarket(accounts),
    clock: new Clock(),
    files: new Map(),
    accounts,
    sessions: [],
    refreshTokensWorkOnce: false,
    releasePolicy: null,
    faults: [],
    received: [],
    answers: new Map(),
  };
}
