import { resolveApiBaseUrl } from '@/core/environment';
import { storage } from '@/platform/storage';
import { RELEASE_CACHE_KEY, RELEASE_DISMISS_KEY } from './release';
import type { ReleasePolicy } from './releasePolicy';

/** The start waits for the answer, so it cannot wait for long. */
const LONGEST_MS = 4500;

export type ReleaseCheck = {
  policy: ReleasePolicy | null;
  /** What is stored of the last time that somebody put an update off. */
  dismissal: string | null;
};

/** Asks the server which builds may run. Without an answer, what it said within the last day holds. */
export async function checkRelease(): Promise<ReleaseCheck> {
  const transfer = new AbortController();
  const timer = setTimeout(() => transfer.abort(), LONGEST_MS);
  try {
    const [stored, answer] = await Promise.all([
      beforeAbort(transfer.signal, readStored()).catch(() => nothingStored),
      beforeAbort(transfer.signal, ask(transfer.signal)).catch(() => undefined),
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

/** Nobody is signed in yet, so this request says nothing of anybody. */
async function ask(signal: AbortSignal): Promise<unknown> {
  const url = `${resolveApiBaseUrl()}/api/mobile/release-policy`;
  const response = await fetch(url, { headers: { Accept: 'application/json' }, credentials: 'omit', signal });
  if (!response.ok) throw new Error('POLICY_UNAVAILABLE');
  return (await response.json()).policy;
}

/** Mostly there is no policy, and then the start need not read what one looks like. */
async function policyOf(answer: unknown, cached: string | null): Promise<ReleasePolicy | null> {
  if (answer === null) return keep(null);
  if (answer === undefined && cached === null) return null;
  const { releasePolicySchema, cachedRelease } = await import('./releasePolicy');
  const policy = releasePolicySchema.safeParse(answer);
  return policy.success ? keep(policy.data) : cachedRelease(cached);
}

function keep(policy: ReleasePolicy | null): ReleasePolicy | null {
  storage.write(RELEASE_CACHE_KEY, JSON.stringify({ policy, confirmedAt: Date.now() })).catch(() => undefined);
  return policy;
}

let asked: Promise<ReleaseCheck> | undefined;

/** Lets the server answer while the app's code is still being read. */
export function askAhead(): void {
  asked ??= checkRelease();
}

/** The first check of the gate: mostly the one that is under way already. */
export function firstCheck(): Promise<ReleaseCheck> {
  const first = asked ?? checkRelease();
  asked = undefined;
  return first;
}
