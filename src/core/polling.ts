import type { Query, QueryClient, QueryObserverOptions, QueryPersister } from '@tanstack/react-query';

/** A slow line or a slow phone rests four times as long as it has worked. */
const REST = 4;
/** For what fell due while nobody looked. */
const SOON = 1_000;
/** No work stops a phone for so long. It slept, and a sleep is no reason to ask less often. */
const SLEPT = 15_000;

const lastTook = new WeakMap<Query, number>();

/** Runs around every read. One that failed says nothing of what the next will cost. */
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

/** Makes a client poll at the pace that a read asks for, or slower where that costs too much, or not at all. */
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
