import { oneAtATime } from '@/platform/oneAtATime';

/**
 * Settles which of several starts, stops and runs of a background task counts: each start and stop begins a generation,
 * and what belongs to an earlier one gives up. What they change on the device they change in turn.
 */
export function createDriverLocationLifecycle() {
  let generation = 0;
  const queue = oneAtATime();

  const isCurrent = (own: number) => own === generation;

  return {
    capture: () => generation,
    invalidate: () => {
      generation += 1;
      return generation;
    },
    isCurrent,
    queue,
    /** Skips the job if its generation is over when its turn comes. */
    run: <Result>(own: number, job: () => Promise<Result>) => queue(async () => (isCurrent(own) ? job() : undefined)),
  };
}
