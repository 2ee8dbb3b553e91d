import { readPart } from '@/core/answers';
import { resolveApiBaseUrl } from '@/core/environment';
import { storage } from '@/platform/storage';
import { RELEASE_CACHE_KEY, RELEASE_DISMISS_KEY } from './release';
import type { ReleasePolicy } from './releasePolicy';

/** Longest time that a check may take, in milliseconds: the start of the app waits for it. */
const LONGEST_MS = 4500;

export type ReleaseCheck = {
  policy: ReleasePolicy | null;
  /** The stored note of which update the user has put off, and when. */
  dismissal: string | null;
};

/** Asks the server which versions of the app may run. Without an answer, the policy of the last 24 hours applies. */
export async function checkRelease(): Promise<ReleaseCheck> {
  const transfer = new AbortController();
  const timer = setTimeout(() => transfer.abort(), LONGEST_MS);
  try {
    const [stored, answer] = await Promise.all([
      beforeAbort(transfer.signal, readStored()).catch(() => nothingStored),
      beforeAbort(transfer.signal, requestPolicy(transfer.signal)).catch(() => undefined),
    ]);
    return { policy: await policyOf(answer, stored.cached), dismissal: stored.dismissal };
  } finally {
    clearTimeout(timer);
  }
}

const nothingStored = { cached: null, dismissal: null };

async function readStored() {
  const [cached, dismissal] = await Promise.all([storage.read(RELEASE_CACHE_KEY), storage.read(RELEASE_DISMISS_KEY)]);
  return { cached, dismissal };
}

function beforeAbort<Result>(signal: AbortSignal, work: Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    signal.addEventListener('abort', () => reject(new Error('It took too long.')));
    work.then(resolve, reject);
  });
}

/** Reads the policy. The request goes out before a user is signed in, and carries no cookies. */
async function requestPolicy(signal: AbortSignal): Promise<unknown> {
  const url = `${resolveApiBaseUrl()}/api/mobile/release-policy`;
  const response = await fetch(url, { headers: { Accept: 'application/json' }, credentials: 'omit', signal });
  if (!response.ok) throw new Error('POLICY_UNAVAILABLE');
  return (await response.json()).policy;
}

/**
 * Reads the policy from the answer or the cache. In most cases there is none, and then the code of the schema is not
 * loaded, which makes the start faster.
 */
async function policyOf(answer: unknown, cached: string | null): Promise<ReleasePolicy | null> {
  if (answer === null) return cachePolicy(null);
  if (answer === undefined && cached === null) return null;
  const { releasePolicySchema, cachedRelease } = await import('./releasePolicy');
  const policy = readPart<ReleasePolicy>('policy', releasePolicySchema, answer);
  return policy ? cachePolicy(policy) : cachedRelease(cached);
}

function cachePolicy(policy: ReleasePolicy | null): ReleasePolicy | null {
  storage.write(RELEASE_CACHE_KEY, JSON.stringify({ policy, confirmedAt: Date.now() })).catch(() => undefined);
  return policy;
}

let asked: Promise<ReleaseCheck> | undefined;

/** Starts the first check early, while the code of the app is still loading. */
export function startReleaseCheck(): void {
  asked ??= checkRelease();
}

/** The result of the check that `startReleaseCheck` has started, or of a new one. */
export function firstReleaseCheck(): Promise<ReleaseCheck> {
  const first = asked ?? checkRelease();
  asked = undefined;
  return first;
}
