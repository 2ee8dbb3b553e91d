import { randomUuid } from '@/platform/randomId';
import { ApiError, beforeSending, isAnswerMissing, isConflict, UnsentError } from './apiError';
import { asRecord } from './coercion';
import { openCommand } from './openCommands';
import { sessionGuard } from './session/guard';
import { getMobileSessionRevision } from './session/revision';

export type Command<State> = {
  /** The one record that it changes, with its owner: "cart customer-1". */
  record: string;
  /** What is asked for, without versions and keys, so that the same press again is known as such. */
  intent: unknown;
  /** The record as it stood when the person pressed. */
  before: State;
  /**
   * Resolves to the record as the server then holds it. It takes versions from the record that it is given, and the
   * idempotency key of its request from `keyFor`: the same body goes out again under the same key.
   */
  send: (before: State, keyFor: KeyFor) => Promise<State>;
  /** Asks the server, never the cache, and puts the record where the screens look. */
  read: () => Promise<State>;
  /**
   * Which form was sent, for one that is to be carried out once, however often somebody presses its button: neither a look
   * at what it has done nor a change of the form makes a second command of it.
   */
  form?: string;
  /**
   * Two of the same intent are one, such as a transfer with its reference: after a lost answer, neither a new form nor a
   * look at what was done makes a second one of it.
   */
  isUnique?: boolean;
  /** After a conflict: the command holds for the record as it is now, too, and goes out once more. */
  stillHolds?: (now: State, before: State) => boolean;
} & Proof<State>;

/** What tells that a command was carried out. `before` is the record as it stood when the command was sent. */
export type Proof<State> =
  | { isDone: (now: State, before: State) => boolean; adds?: undefined }
  | {
      /**
       * For money that is reported or asked for: the ids of all in the record that is as it was asked for, of which one is
       * to be new. Such a command is known even after the app was closed before its answer came.
       */
      adds: (now: State) => string[];
      isDone?: undefined;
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
  intent: string;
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
export async function settle<State>({ record, form, read, ...command }: Command<State>): Promise<State> {
  const assertCurrentSession = sessionGuard();
  const intent = JSON.stringify(command.intent);
  let { before } = command;

  const { adds = () => [] } = command;
  const hasNew = (now: State, known: string[]) => adds(now).some((id) => !known.includes(id));
  const isDone = command.isDone ?? ((now: State, then: State) => hasNew(now, adds(then)));
  const onPhone = command.adds && openCommand(record);
  const forget = () => {
    unsettled.delete(record);
    onPhone?.forget();
  };

  const note = onPhone && !unsettled.has(record) ? await onPhone.find() : undefined;
  assertCurrentSession();
  if (note?.wish === intent) {
    const failure = new ApiError('', 'TIMEOUT');
    unsettled.set(record, {
      intent,
      failure,
      keys: new Map(note.keys),
      isDone: (now) => hasNew(now as State, note.known),
    });
  }

  const isOfForm = (other: Unsettled | undefined) =>
    (form !== undefined && other?.form === form) || (command.isUnique && other?.intent === intent);

  const open = unsettled.get(record);
  if (open?.isDone(before) && !isOfForm(open)) forget();
  const earlier = unsettled.get(record);
  if (earlier) {
    before = await beforeSending(read()).catch((unread) => {
      // Whoever asks for the same again may have it already.
      throw earlier.intent === intent && unread instanceof UnsentError ? earlier.failure : unread;
    });
    assertCurrentSession();
    if (earlier.isDone(before)) {
      forget();
      if (earlier.intent === intent) return before;
      if (isOfForm(earlier)) throw new DoneBeforeError();
    }
  }

  const keys = earlier?.keys ?? new Map<string, string>();
  const keyFor = (body: unknown) => {
    const text = JSON.stringify(body);
    const key = keys.get(text) ?? randomUuid();
    keys.set(text, key);
    onPhone?.keep({ wish: intent, known: adds(before), keys: [...keys] });
    return key;
  };

  for (let isSecondTry = false; ; isSecondTry = true) {
    try {
      const after = await command.send(before, keyFor);
      assertCurrentSession();
      forget();
      return after;
    } catch (error) {
      assertCurrentSession();
      if (!isConflict(error) && !isAnswerMissing(error)) {
        if (!earlier) onPhone?.forget();
        throw error;
      }

      const [now] = await Promise.allSettled([read()]);
      assertCurrentSession();
      const isRead = now.status === 'fulfilled';
      if (isRead && isDone(now.value, before)) {
        forget();
        return now.value;
      }
      // Under the key of money that is on its way, a conflict may mean that the server is still at work on it.
      const failure = isConflict(error) && command.adds && earlier ? earlier.failure : error;
      if (isRead && isConflict(failure)) {
        forget();
        if (isSecondTry || !command.stillHolds?.(now.value, before)) throw error;
        before = now.value;
        continue;
      }
      const sentFor = before;
      unsettled.set(record, { intent, form, isDone: (state) => isDone(state as State, sentFor), failure, keys });
      lookLater(() => read().catch(() => undefined));
      throw failure;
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

/** For whoever signs in next. A session that only could not be checked is no reason to forget. */
export function forgetUnsettled(): void {
  unsettled.clear();
}
