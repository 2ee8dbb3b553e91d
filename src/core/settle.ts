import { randomUuid } from '@/platform/randomId';
import { beforeSending, isAnswerMissing, isConflict, UnsentError } from './apiError';
import { asRecord } from './coercion';
import { sessionGuard } from './session/guard';
import { getMobileSessionRevision } from './session/revision';

export type Command<State> = {
  /** The one record that it changes, with its owner: "cart customer-1". */
  record: string;
  /** What is asked for, without versions and keys, so that the same press again is known as such. */
  wish: unknown;
  /** The record as it stood when the person pressed. */
  before: State;
  /**
   * Resolves to the record as the server then holds it. It takes versions from the record that it is given, and the
   * idempotency key of its request from `keyFor`: the same body goes out again under the same key.
   */
  send: (before: State, keyFor: KeyFor) => Promise<State>;
  /** Asks the server, never the cache, and puts the record where the screens look. */
  read: () => Promise<State>;
  /** The record holds what was asked for. `before` is how it stood when the command was sent. */
  isDone: (now: State, before: State) => boolean;
  /**
   * Which form was sent, for one that is to be carried out once, however often somebody presses its button: neither a look
   * at what it has done nor a change of the form makes a second command of it.
   */
  form?: string;
  /** After a conflict: the command holds for the record as it is now, too, and goes out once more. */
  stillHolds?: (now: State, before: State) => boolean;
};

type KeyFor = (body: unknown) => string;

/** For `stillHolds`: nothing is new but the version, as after one's own last change. */
export const onlyVersionIsNew = (version: string) => (now: unknown, before: unknown) => {
  const rest = (record: unknown) => JSON.stringify({ ...asRecord(record), [version]: undefined });
  return rest(now) === rest(before);
};

/** The form was carried out as it stood before its last change. Pressed again, it is carried out once more. */
export class DoneBeforeError extends Error {}

type Unsettled = {
  wish: string;
  form?: string;
  isDone: (now: unknown) => boolean;
  /** Why nobody knows. */
  failure: unknown;
  keys: Map<string, string>;
};

/** Commands of which nobody knows whether they were carried out: their answer was lost, and the look after it too. */
const unsettled = new Map<string, Unsettled>();

/** A server that answered too late may still be at work. */
const LOOK_AGAIN_MS = 5_000;

/**
 * Carries a command out once, however bad the network is. No answer and a conflict both leave open whether it was
 * carried out, so the record is read again, and what it says counts. When it does not say "done", the command is
 * remembered, and the next one for the record looks first and is sent only if it still has to be. It is remembered no
 * longer once the person sees it done, whichever read has shown it: the same press then asks for the same once more.
 *
 * Resolves to the record. Rejects with the failure of the command, or with that of the look before it: then nothing was
 * sent. `isAnswerMissing` tells whether it may have been carried out all the same. Once the person has signed out, it
 * rejects with SESSION_CHANGED.
 */
export async function settle<State>({ record, form, read, isDone, ...command }: Command<State>): Promise<State> {
  const assertCurrentSession = sessionGuard();
  const wish = JSON.stringify(command.wish);
  let { before } = command;

  const isOfForm = (other: Unsettled | undefined) => form !== undefined && other?.form === form;

  const open = unsettled.get(record);
  if (open?.isDone(before) && !isOfForm(open)) unsettled.delete(record);
  const earlier = unsettled.get(record);
  if (earlier) {
    before = await beforeSending(read()).catch((unread) => {
      // Whoever asks for the same again may have it already.
      throw earlier.wish === wish && unread instanceof UnsentError ? earlier.failure : unread;
    });
    assertCurrentSession();
    if (earlier.isDone(before)) {
      unsettled.delete(record);
      if (earlier.wish === wish) return before;
      if (isOfForm(earlier)) throw new DoneBeforeError();
    }
  }

  const keys = earlier?.keys ?? new Map<string, string>();
  const keyFor = (body: unknown) => {
    const text = JSON.stringify(body);
    const key = keys.get(text) ?? randomUuid();
    keys.set(text, key);
    return key;
  };

  for (let isSecondTry = false; ; isSecondTry = true) {
    try {
      const after = await command.send(before, keyFor);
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
        if (isSecondTry || !command.stillHolds?.(now.value, before)) throw error;
        before = now.value;
        continue;
      }
      const sentFor = before;
      unsettled.set(record, { wish, form, isDone: (state) => isDone(state as State, sentFor), failure: error, keys });
      lookLater(() => read().catch(() => undefined));
      throw error;
    }
  }
}

/** Lets the screens see what a server does that is still at work on a command after the app has given up waiting. */
export function lookLater(look: () => unknown): void {
  const revision = getMobileSessionRevision();
  setTimeout(() => {
    if (revision === getMobileSessionRevision()) look();
  }, LOOK_AGAIN_MS);
}

/** Whoever signs out leaves nothing behind. A session that only could not be checked is no reason to forget. */
export function forgetUnsettled(): void {
  unsettled.clear();
}
