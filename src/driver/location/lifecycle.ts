import { oneAtATime } from '@/platform/oneAtATime';

/**
 * Decides which of several overlapping starts, stops and runs of a background task counts. Each start and stop begins a
 * new generation, and work of an earlier generation gives up. Changes on the device run one at a time.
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
