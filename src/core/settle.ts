import { isAnswerMissing, isConflict } from './apiError';
import { asOneCommand } from './session/oneCommand';
import { getMobileSessionRevision } from './session/revision';

export type Command<State> = {
  /** The one record that it changes, with its owner: "cart customer-1". */
  record: string;
  /** What is asked for, without versions and keys, so that the same press again is known as such. */
  wish: unknown;
  /** The record as it stood when the person pressed. */
  before: State;
  /** Resolves to the record as the server then holds it. It takes versions from the record that it is given. */
  send: (before: State) => Promise<State>;
  /** Asks the server, never the cache, and puts the record where the screens look. */
  read: () => Promise<State>;
  /** The record holds what was asked for. `before` is how it stood when the command was sent. */
  isDone: (now: State, before: State) => boolean;
};

type Unsettled = { wish: string; isDone: (now: unknown) => boolean };

/** Commands of which nobody knows whether they were carried out: their answer was lost, and the look after it too. */
const unsettled = new Map<string, Unsettled>();

/** A server that answered too late may still be at work. */
const LOOK_AGAIN_MS = 5_000;

/**
 * Carries a command out once, however bad the network is. No answer and a conflict both leave open whether it was
 * carried out, so the record is read again, and what it says counts. When it does not say "done", the command is
 * remembered, and the next one for the record looks first and is sent only if it still has to be.
 *
 * Resolves to the record. Rejects with the failure of the command, or with that of the look before it: then nothing was
 * sent. `isAnswerMissing` tells whether it may have been carried out all the same. Once the person has signed out, it
 * rejects with SESSION_CHANGED.
 */
export function settle<State>({ record, read, isDone, ...command }: Command<State>): Promise<State> {
  return asOneCommand(async (assertCurrentSession) => {
    const wish = JSON.stringify(command.wish);
    const earlier = unsettled.get(record);
    let { before } = command;

    if (earlier) {
      before = await read();
      assertCurrentSession();
      if (earlier.isDone(before)) {
        unsettled.delete(record);
        if (earlier.wish === wish) return before;
      }
    }

    try {
      const after = await command.send(before);
      assertCurrentSession();
      unsettled.delete(record);
      return after;
    } catch (error) {
      assertCurrentSession();
      if (!isConflict(error) && !isAnswerMissing(error)) throw error;

      const [now] = await Promise.allSettled([read()]);
      assertCurrentSession();
      const isRead = now.status === 'fulfilled';
      if (isRead && isDone(now.value, before)) {
        unsettled.delete(record);
        return now.value;
      }
      if (isRead && isConflict(error)) {
        unsettled.delete(record);
        throw error;
      }
      unsettled.set(record, { wish, isDone: (state) => isDone(state as State, before) });
      lookAgain(read);
      throw error;
    }
  });
}

function lookAgain(read: () => Promise<unknown>): void {
  const revision = getMobileSessionRevision();
  setTimeout(() => {
    // Otherwise the session was renewed, and everything is read again anyway, or the person has signed out.
    if (revision === getMobileSessionRevision()) void read().catch(() => undefined);
  }, LOOK_AGAIN_MS);
}

/** Whoever signs out leaves nothing behind. A session that only could not be checked is no reason to forget. */
export function forgetUnsettled(): void {
  unsettled.clear();
}
