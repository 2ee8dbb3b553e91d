import { randomUuid } from '@/platform/randomId';
import { ApiError, beforeSending, hasApiErrorCode, isAnswerMissing, isConflict, UnsentError } from './apiError';
import { asRecord } from './coercion';
import { openCommand } from './openCommands';
import { sessionGuard } from './session/guard';
import { getMobileSessionRevision } from './session/revision';

export type Command<State> = {
  /** The record that the command changes, with its owner, such as "cart customer-1". */
  record: string;
  /** What the user asks for, without versions and keys, so that a repeated press is recognised as the same command. */
  intent: unknown;
  /** The record as it was when the user pressed. */
  before: State;
  /**
   * Sends the command and resolves to the changed record. Versions come from the record that it is given, and the
   * idempotency key from `keyFor`, which gives the same body the same key again.
   */
  send: (before: State, keyFor: KeyFor) => Promise<State>;
  /** Reads the record from the server, not from the cache, and puts it where the screens look. */
  read: () => Promise<State>;
  /**
   * The id of a form that may create only one record. However often it is sent, and even after it was changed or its
   * result was seen, it does not create a second one.
   */
  form?: string;
  /**
   * Two commands with the same intent count as one, such as a transfer with its reference. After a lost answer, neither
   * a new form nor a look at the result makes a second one of it.
   */
  isUnique?: boolean;
  /** Called after a conflict with the record as it is now: whether the command still makes sense and is sent again. */
  stillHolds?: (now: State, before: State) => boolean;
} & Proof<State>;

/** How to tell that the command was carried out. `before` is the record as it was when the command was sent. */
export type Proof<State> =
  | { isDone: (now: State, before: State) => boolean; adds?: undefined }
  | {
      /**
       * For commands that report or request money: the ids of all entries that match the command. A new id shows that
       * it arrived. Such a command is also remembered when the app is closed before the answer comes.
       */
      adds: (now: State) => string[];
      isDone?: undefined;
    };

type KeyFor = (body: unknown) => string;

/** For `stillHolds`: only the version of the record has changed, as after the user's own last change. */
export const onlyVersionIsNew = (version: string) => (now: unknown, before: unknown) => {
  const rest = (record: unknown) => JSON.stringify({ ...asRecord(record), [version]: undefined });
  return rest(now) === rest(before);
};

/** The form was carried out as it was before its last change. The next press carries it out once more. */
export class DoneBeforeError extends Error {}

type UnansweredCommand = {
  intent: string;
  form?: string;
  isDone: (now: unknown) => boolean;
  /** The failure that left the outcome open, and when that was. */
  failure: unknown;
  failedAt: number;
  /** Empty after a conflict, which is an answer: some servers repeat it whenever they see the same key. */
  keys: Map<string, string>;
  forget: () => void;
};

/**
 * Commands with an unknown outcome, by record: their answer was lost, and the read after it failed or did not show
 * them.
 */
const unanswered = new Map<string, UnansweredCommand>();

/** The delay before another read, as a server that answered too late may still be working on the command. */
const LOOK_AGAIN_MS = 5_000;

/** How long a server may still be working on a command whose answer was lost. It refuses the same one meanwhile. */
const WORKED_ON_MS = 60_000;

/**
 * Carries a command out once, however bad the network is. After a missing answer or a conflict nobody knows whether it
 * was carried out, so the record is read again and decides. If it does not show the command:
 *
 * - After a missing answer, the failure is told, and the command stays open with its keys: the next one for the same
 *   record reads first, and is sent only if it is still needed. Once the record on view shows the open one as done, it is
 *   forgotten, and the same press is a new command.
 * - After a conflict, the command is sent once more if it still holds. Otherwise the conflict is told and nothing stays
 *   open, unless the record could not be read. But within a minute of a press without an answer, the server may still be
 *   working on that one, which then stays open as it was. Money waits for it longer: as long as the app is open, and after
 *   a restart until that press is a day old.
 *
 * Any other refusal is told, and leaves an earlier press as it was.
 *
 * Resolves to the record. Rejects with the error of the command, or of the read before it, in which case nothing was
 * sent. `isAnswerMissing` tells whether it may have been carried out. After sign-out it rejects with SESSION_CHANGED.
 */
export async function runCommand<State>({ record, form, read, ...command }: Command<State>): Promise<State> {
  const assertCurrentSession = sessionGuard();
  const intent = JSON.stringify(command.intent);
  let { before } = command;

  const { adds = () => [] } = command;
  const hasNew = (now: State, known: string[]) => adds(now).some((id) => !known.includes(id));
  const isDone = command.isDone ?? ((now: State, then: State) => hasNew(now, adds(then)));
  const onPhone = command.adds && openCommand(record, intent);
  const look = () => read().catch(() => undefined);
  const forget = () => {
    unanswered.delete(record);
    onPhone?.forget();
  };

  const note = onPhone && !unanswered.has(record) ? await onPhone.find() : undefined;
  assertCurrentSession();
  if (note) {
    unanswered.set(record, {
      intent,
      failure: new ApiError('', 'TIMEOUT'),
      failedAt: note.sentAt,
      keys: new Map(note.keys),
      isDone: (now) => hasNew(now as State, note.known),
      forget,
    });
  }

  const isOfForm = (other: UnansweredCommand | undefined) =>
    (form !== undefined && other?.form === form) || (command.isUnique && other?.intent === intent);

  const seen = unanswered.get(record);
  if (seen?.isDone(before) && !isOfForm(seen)) seen.forget();
  const earlier = unanswered.get(record);
  if (earlier) {
    // Whoever asks for the same in a new form means the same thing, and sees there what becomes of it.
    if (earlier.intent === intent) earlier.form = form;
    before = await beforeSending(read()).catch((unread) => {
      // The same command may already have been carried out, so this counts as a missing answer and not as "not sent".
      throw earlier.intent === intent && unread instanceof UnsentError ? earlier.failure : unread;
    });
    assertCurrentSession();
    if (earlier.isDone(before)) {
      earlier.forget();
      if (earlier.intent === intent) return before;
      if (isOfForm(earlier)) throw new DoneBeforeError();
    }
  }

  const open = unanswered.get(record);
  const keys = new Map(open?.keys);
  const keepOnPhone = (sentAt = Date.now()) => onPhone?.keep({ known: adds(before), keys: [...keys], sentAt });
  const isRepeated = open?.intent === intent;
  /** A press that was answered must not prolong the wait for an earlier one, whose key the server may never free. */
  const leaveOnPhone = () => (isRepeated ? keepOnPhone(open.failedAt) : onPhone?.forget());
  const keyFor = (body: unknown) => {
    const text = JSON.stringify(body);
    const key = keys.get(text) ?? randomUuid();
    keys.set(text, key);
    keepOnPhone();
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
        leaveOnPhone();
        throw error;
      }

      const [now] = await Promise.allSettled([read()]);
      assertCurrentSession();
      const isRead = now.status === 'fulfilled';
      if (isRead && isDone(now.value, before)) {
        forget();
        return now.value;
      }
      // The server may still be working on the earlier press, which stays open as it is. Whoever asks for the same money
      // hears again that no answer came.
      const isRecent = open !== undefined && Date.now() - open.failedAt < WORKED_ON_MS;
      if (isConflict(error) && open?.keys.size && (isRecent || command.adds)) {
        leaveOnPhone();
        lookLater(look);
        throw isRepeated && isRecent && command.adds ? open.failure : error;
      }
      if (isRead && isConflict(error)) {
        forget();
        if (isSecondTry || !command.stillHolds?.(now.value, before)) throw error;
        before = now.value;
        continue;
      }
      if (isConflict(error)) keys.clear();
      const sentFor = before;
      unanswered.set(record, {
        intent,
        form,
        isDone: (state) => isDone(state as State, sentFor),
        failure: error,
        failedAt: Date.now(),
        keys,
        forget,
      });
      keepOnPhone();
      lookLater(look);
      throw error;
    }
  }
}

/**
 * Repeats a read once if its answer was lost. For reads around commands that people send from the street, where every
 * other answer is lost. A read that has timed out is not repeated, as the user has waited long enough.
 */
export async function readTwice<State>(read: () => Promise<State>): Promise<State> {
  try {
    return await read();
  } catch (error) {
    if (!isAnswerMissing(error) || hasApiErrorCode(error, 'TIMEOUT')) throw error;
    return read();
  }
}

/** Runs `look` a little later, so that screens see what the server finished after the app had stopped waiting. */
export function lookLater(look: () => unknown): void {
  const revision = getMobileSessionRevision();
  setTimeout(() => {
    if (revision === getMobileSessionRevision()) look();
  }, LOOK_AGAIN_MS);
}

/** Called when another user signs in. A session that merely could not be checked keeps its open commands. */
export function forgetUnansweredCommands(): void {
  unanswered.clear();
}
