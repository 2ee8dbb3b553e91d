import type { Query, QueryPersister } from '@tanstack/react-query';
import { hasApiErrorCode } from './apiError';

// What causes a read of a record that is on view:
// - a visit: its screen or section has come into view. After a long read, the record rests first.
// - time: its `refetchInterval` has passed. A record whose reads take long is read less often.
// - a change: a command, a message from the server or a new token has invalidated it. A change during a read leads to
//   another one.
// - a failure: it is read again within half a minute, and as soon as there is a network.
// - the user, who pulls the page down or presses "Retry".

/** After each read, the next one waits for at least this many times as long as the read took. */
const REST = 4;
/** A gap between two ticks during which the phone slept or was frozen. It does not count as time that a read took. */
const SLEPT = 3_000;

type Read = {
  /** How long it took. 0 while it is under way, and after a failure. */
  took: number;
  /** The visit at which it ended. */
  visit?: number;
  /** Why the last read has failed, until there is an answer. */
  failure: Error | null;
  /**
   * Whether it is made because the record has changed or could not be read, and not only because of the time. False
   * once it has ended. If it is cancelled before, this passes to the next read.
   */
  isAfterChange: boolean;
  /** Whether the record has changed since it was asked for, so that the answer may be from before the change. */
  isOutdated: boolean;
};

/** The latest read of each record. */
const latest = new WeakMap<object, Read>();

export const latestRead = (query: object | undefined): Read | undefined => query && latest.get(query);

let visit = 0;

/** Notes that another screen has come into view. */
export function noteVisit(): void {
  visit += 1;
}

/** Notes how each read goes, which decides about the next one. */
export const noteRead: QueryPersister = async (ask, context, query) => {
  const { isInvalidated, status, errorUpdateCount, fetchMeta } = query.state;
  const { failure = null, isAfterChange = false } = latestRead(query) ?? {};
  const read: Read = { took: 0, failure, isAfterChange: isAfterChange || isInvalidated, isOutdated: false };
  latest.set(query, read);
  // The screen goes on saying why the last read has failed. A first read that is only tried again has not failed yet.
  const hasFailed = status === 'pending' && errorUpdateCount > 0;
  const stillFailed = hasFailed && failure && ({ status: 'error', error: failure } as const);
  // A change during this read marks the record anew.
  query.setState({ isInvalidated: false, ...stillFailed });

  const watch = startWatch();
  try {
    const answer = await ask(context);
    // The next page of a list leaves the others as old as they are.
    const isStillOld = read.isAfterChange && Boolean(fetchMeta?.fetchMore);
    Object.assign(read, { took: watch.awake(), failure: null, isOutdated: isStillOld });
    return answer;
  } catch (error) {
    read.failure = error as Error;
    throw error;
  } finally {
    watch.stop();
    Object.assign(read, { visit, isAfterChange: false, isOutdated: read.isOutdated || query.state.isInvalidated });
  }
};

/** The phone's own clock may be set during a read, so `performance.now()` counts. */
function startWatch() {
  let awake = 0;
  let last = performance.now();
  const count = () => {
    const since = performance.now() - last;
    last += since;
    if (since < SLEPT) awake += since;
    return awake;
  };
  const timer = setInterval(count, 1_000);
  return { awake: count, stop: () => clearInterval(timer) };
}

/** The shortest pause between two reads that never rest. */
const BREATH = 100;

/** The pause before a failed read is repeated, so that a notice about it ends soon after the network is back. */
const PAUSE_AFTER_FAILURE = 30_000;

/** What decides when a read is repeated. */
export type Pace = {
  refetchInterval?: number | false | ((query: never) => number | false | undefined);
  staleTime?: unknown;
};
type Asked = Pick<Query<unknown, unknown>, 'state'>;

/**
 * When a read that is on view is repeated: at the interval that it asks for, and later if it takes long. One with a
 * `staleTime` of 0 never rests: its interval counts from the beginning of the last read.
 */
export const atPace =
  (pace: Pace) =>
  (query: Asked): number | false => {
    // Whoever comes back while a long read rests gets it after the rest.
    const isOwed = pace.staleTime === undefined && latestRead(query)?.visit !== visit;
    return (isOwed && restLeft(query)) || pauseOf(query, pace);
  };

const tookOf = (query: Asked): number => latestRead(query)?.took ?? 0;

/** How long a read rests: the longer it took, the longer it is until the next one. */
export const restOf = (query: Asked): number => REST * tookOf(query);

/** What is left of the rest since the last answer. All of it, if the phone's clock was set meanwhile. */
function restLeft(query: Asked): number {
  const rest = restOf(query);
  const left = query.state.dataUpdatedAt + rest - Date.now();
  return left > 0 && left < rest ? left : rest;
}

function pauseOf(query: Asked, { refetchInterval: interval, staleTime }: Pace): number | false {
  const { status, error, data } = query.state;
  const pause = (typeof interval === 'function' ? interval(query as never) : interval) || Number.POSITIVE_INFINITY;
  // Nobody gets a missing right by asking again. The next visit does, as an administrator may have given it meanwhile.
  // What is polled is asked for on, as a single refusal must not leave a store without its next orders.
  if (data === undefined && hasApiErrorCode(error, 'FORBIDDEN')) {
    return (Number.isFinite(pause) || latestRead(query)?.visit !== visit) && PAUSE_AFTER_FAILURE;
  }
  const soonest = status === 'error' ? Math.min(pause, PAUSE_AFTER_FAILURE) : pause;
  if (!Number.isFinite(soonest)) return false;
  return staleTime === 0 ? Math.max(soonest - tookOf(query), BREATH) : Math.max(soonest, restOf(query));
}
