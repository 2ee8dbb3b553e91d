import type { Query, QueryClient, QueryObserverOptions, QueryPersister } from '@tanstack/react-query';

/** After each read, the next one waits for at least this many times as long as the read took. */
const REST = 4;
/** A gap between two ticks that only a sleeping phone can explain. It does not count as time that a read took. */
const SLEPT = 15_000;

/** How long the last successful read took, and the visit at which it arrived. */
const lastRead = new WeakMap<Query, { took: number; visit: number }>();

let visit = 0;

/** Notes that another screen has come into view. */
export function noteVisit(): void {
  visit += 1;
}

/** Measures how long each successful read takes, which sets the pause before the next one. */
export const timed: QueryPersister = async (read, context, query) => {
  lastRead.delete(query);
  const watch = startWatch();
  try {
    const answer = await read(context);
    lastRead.set(query, { took: watch.awake(), visit });
    return answer;
  } finally {
    watch.stop();
  }
};

function startWatch() {
  let awake = 0;
  let last = Date.now();
  const count = () => {
    const since = Date.now() - last;
    last += since;
    if (since < SLEPT) awake += since;
    return awake;
  };
  const timer = setInterval(count, 1_000);
  return { awake: count, stop: () => clearInterval(timer) };
}

/** The pause before a failed read is repeated, so that a notice about it ends soon after the network is back. */
const PAUSE_AFTER_FAILURE = 30_000;

type Options = QueryObserverOptions & { _defaulted?: boolean };

/**
 * Makes a client read what somebody sees, and only that. What a screen shows is read again when it comes into view, and
 * at the interval that the read asks for. A read with a `staleTime` of its own is left alone for that long.
 */
export function withPace(client: QueryClient, isSeen: boolean): QueryClient {
  const complete = client.defaultQueryOptions.bind(client) as (options: Options) => Options;
  const atPace = (options: Options): Options => {
    const completed = complete(options);
    if (options._defaulted) return completed;
    const { enabled, refetchInterval, staleTime = restOf } = completed;
    // Whoever comes back while a long read rests gets it after the rest.
    const isOwed = (query: Query) => staleTime === restOf && lastRead.get(query)?.visit !== visit;
    return {
      ...completed,
      staleTime,
      enabled: isSeen && enabled,
      refetchInterval: (query) => pauseOf(query, refetchInterval) || (isOwed(query) && restOf(query)),
    };
  };
  client.defaultQueryOptions = atPace as typeof client.defaultQueryOptions;
  return client;
}

/** How long a read rests: the longer it took, the longer it is until the next one. */
const restOf = (query: Query): number => REST * (lastRead.get(query)?.took ?? 0);

function pauseOf(query: Query, interval: Options['refetchInterval']): number | false {
  const pause = (typeof interval === 'function' ? interval(query) : interval) || Number.POSITIVE_INFINITY;
  const isFailed = query.state.status === 'error';
  const soonest = isFailed ? Math.min(pause, PAUSE_AFTER_FAILURE) : pause;
  return Number.isFinite(soonest) && Math.max(soonest, restOf(query));
}
