import { ApiError, isAnswerMissing } from './apiError';

export type Command<State> = {
  /** The one record that it changes, with its owner: "cart customer-1". */
  record: string;
  /** What is asked for, word for word, so that the same press again is known as such. */
  wish: unknown;
  /** The record as it stood when the person pressed. */
  before: State;
  /** Resolves to the record as the server then holds it. */
  send: (before: State) => Promise<State>;
  /** Asks the server for the record, and puts it where the screens look. */
  read: () => Promise<State>;
  isDone: (now: State, before: State) => boolean;
};

type Unsettled = { wish: string; isDone: (now: unknown) => boolean };

/** Commands of which nobody knows whether they were carried out: their answer was lost, and the look after it too. */
const unsettled = new Map<string, Unsettled>();

/** A server that answered too late may still be at work. */
const LOOK_AGAIN_MS = 5_000;

/**
 * Carries a command out once, however bad the network is. An answer that does not come is no refusal: the record is
 * read again, and what is true counts. When that cannot be read either, the command is remembered, and the next press
 * looks first. Rejects with why it was not done, or with why nobody can tell.
 */
export async function settle<State>(command: Command<State>): Promise<State> {
  const { record, read } = command;
  const wish = JSON.stringify(command.wish);
  const earlier = unsettled.get(record);
  let { before } = command;

  if (earlier) {
    before = await read();
    if (earlier.isDone(before)) {
      unsettled.delete(record);
      if (earlier.wish === wish) return before;
    }
  }

  try {
    const after = await command.send(before);
    unsettled.delete(record);
    return after;
  } catch (error) {
    // A version that is no longer current may have been replaced by the very command whose answer was lost.
    const isConflict = error instanceof ApiError && error.status === 409;
    if (!isConflict && !isAnswerMissing(error)) throw error;
    const now = await read().then(
      (state) => ({ state }),
      () => undefined,
    );
    if (isConflict) {
      if (now && earlier?.wish === wish && earlier.isDone(now.state)) {
        unsettled.delete(record);
        return now.state;
      }
      throw error;
    }
    if (now && command.isDone(now.state, before)) {
      unsettled.delete(record);
      return now.state;
    }
    const from = before;
    unsettled.set(record, { wish, isDone: (state) => command.isDone(state as State, from) });
    setTimeout(() => void read().catch(() => undefined), LOOK_AGAIN_MS);
    throw error;
  }
}

/** Somebody else is signed in: what the last person left open is no longer asked about. */
export function forgetUnsettled(): void {
  unsettled.clear();
}
