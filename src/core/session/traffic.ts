import { serverNow } from '../serverClock';
import type { MobileSession } from './record';
import { mobileSessionOwner } from './revision';

// A renewal moves the session revision, and a call whose revision moved drops its answer. So an order that the server
// placed would be reported as failed, and sent again. Renewals and commands therefore keep out of each other's way.

type Outcome = { renewed: boolean };

const commandsUnderWay = new Set<Promise<unknown>>();
let renewals = 0;
let renewalsOver: Promise<Outcome> = Promise.resolve({ renewed: true });
let endRenewals: (outcome: Outcome) => void = () => undefined;
let latest: MobileSession | undefined;

/** A token must last until the call has arrived, and a command of several requests has sent the last of them. */
const LEAST_TIME_LEFT = 60_000;

let commandsOfSeveralRequests = 0;
let renewToken: ((session: MobileSession) => Promise<void>) | undefined;

/** The server refuses this session's token, or is about to. */
export function hasRunOut({ accessToken, accessTokenExpiresAt = '' }: MobileSession): boolean {
  return Boolean(accessToken) && Date.parse(accessTokenExpiresAt) < serverNow() + LEAST_TIME_LEFT;
}

/**
 * What has to happen before a call of this session goes out, if anything: a token that has run out is renewed first, as
 * the server would refuse the call. Between the requests of one command nothing is renewed.
 */
export function renewalBeforeSending(session: MobileSession): Promise<void> | undefined {
  if (commandsOfSeveralRequests > 0 || !hasRunOut(withLatestToken(session))) return undefined;
  return renewToken?.(session);
}

/** Takes who can renew the token of the signed-in person, and returns what ends it. */
export function renewTokensBy(renew: (session: MobileSession) => Promise<void>): () => void {
  renewToken = renew;
  return () => {
    if (renewToken === renew) renewToken = undefined;
  };
}

/** Runs a renewal once no command is under way; commands that come meanwhile wait until it has ended. */
export async function duringSessionRenewal<Renewed extends MobileSession | null>(
  renew: () => Promise<Renewed>,
): Promise<Renewed> {
  // Commands that start while this waits still go at once. A press is not held up by somebody else's slow upload, and a
  // command of several requests, which this waits for, can send the rest of them.
  while (renewals === 0 && commandsUnderWay.size > 0) await Promise.allSettled(commandsUnderWay);
  if (renewals === 0) {
    renewalsOver = new Promise((resolve) => {
      endRenewals = resolve;
    });
  }
  renewals += 1;
  let renewed = false;
  try {
    const session = await renew();
    renewed = session !== null;
    return session;
  } finally {
    renewals -= 1;
    if (renewals === 0) endRenewals({ renewed });
  }
}

/**
 * Sends a session's command once no renewal is running. When the renewal failed, the person no longer sees the screen
 * that gave the command, so it is refused instead of being carried out behind their back.
 */
export async function asSessionCommand<Result>(send: () => Promise<Result>, refusal: () => Error): Promise<Result> {
  while (renewals > 0) {
    const { renewed } = await renewalsOver;
    if (!renewed) throw refusal();
  }
  const command = send();
  commandsUnderWay.add(command);
  try {
    return await command;
  } finally {
    commandsUnderWay.delete(command);
  }
}

/** Until then the phone may not hold the token that the server expects next time, so the app must not be restarted. */
export async function sessionRenewalsOver(): Promise<void> {
  while (renewals > 0) await renewalsOver;
}

/** As `asSessionCommand`, for a command that takes several requests. */
export function asCommandOfSeveralRequests<Result>(run: () => Promise<Result>, refusal: () => Error): Promise<Result> {
  return asSessionCommand(async () => {
    commandsOfSeveralRequests += 1;
    try {
      return await run();
    } finally {
      commandsOfSeveralRequests -= 1;
    }
  }, refusal);
}

export function noteRenewedSession(session: MobileSession): void {
  latest = session;
}

/** A screen may still hold the session from before a renewal; its calls go out with the new token all the same. */
export function withLatestToken(session: MobileSession): MobileSession {
  return latest && mobileSessionOwner(latest) === mobileSessionOwner(session) ? latest : session;
}
