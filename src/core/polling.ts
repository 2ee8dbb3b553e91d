import type { Query, QueryClient, QueryObserverOptions, QueryPersister } from '@tanstack/react-query';

/** After each read, polling pauses for at least this many times as long as the read took. */
const REST = 4;
/** The pause before a read that fell due while the screen was hidden. */
const SOON = 1_000;
/** A gap between two ticks that only a sleeping phone can explain. It does not count as time that a read took. */
const SLEPT = 15_000;

const lastTook = new WeakMap<Query, number>();

/** Measures how long each successful read takes, which sets the pause before the next one. */
export const timed: QueryPersister = async (read, context, query) => {
  lastTook.delete(query);
  const watch = startWatch();
  try {
    const answer = await read(context);
    lastTook.set(query, watch.awake());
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

type Options = QueryObserverOptions & { _defaulted?: boolean };

/**
 * Makes a client poll at the interval that a read asks for, more slowly after slow reads, and not at all for hidden
 * screens.
 */
export function withPace(client: QueryClient, isSeen: boolean): QueryClient {
  const complete = client.defaultQueryOptions.bind(client) as (options: Options) => Options;
  const atPace = (options: Options): Options => {
    const completed = complete(options);
    const { refetchInterval } = completed;
    if (options._defaulted || !refetchInterval) return completed;
    return { ...completed, refetchInterval: isSeen && ((query) => pauseOf(query, refetchInterval)) };
  };
  client.defaultQueryOptions = atPace as typeof client.defaultQueryOptions;
  return client;
}

function pauseOf(query: Query, interval: NonNullable<Options['refetchInterval']>): number | false {
  const rest = REST * (lastTook.get(query) ?? 0);
  if (typeof interval === 'function') {
    const pause = interval(query);
    return pause ? Math.max(pause, rest) : false;
  }
  const { dataUpdatedAt, errorUpdatedAt, fetchStatus } = query.state;
  if (!interval || fetchStatus === 'fetching') return false;
  const pause = Math.max(interval, rest);
  const isOverdue = Math.max(dataUpdatedAt, errorUpdatedAt) + pause < Date.now();
  return isOverdue ? SOON : pause;
}
