/**
 * A queue: each operation begins when the one before has ended, however it ended. None may wait for another one of its
 * queue, as it would wait for itself.
 */
export function oneAtATime() {
  let last: Promise<unknown> = Promise.resolve();

  return function inTurn<Result>(operation: () => Promise<Result>): Promise<Result> {
    const result = last.then(operation);
    last = result.catch(() => undefined);
    return result;
  };
}
