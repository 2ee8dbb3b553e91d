/**
 * A queue of asynchronous operations: each one starts when the last one has ended, successfully or not. An operation
 * must not wait for another one of the same queue, as neither would ever end.
 */
export function oneAtATime() {
  let last: Promise<unknown> = Promise.resolve();

  return function inTurn<Result>(operation: () => Promise<Result>): Promise<Result> {
    const result = last.then(operation);
    last = result.catch(() => undefined);
    return result;
  };
}
