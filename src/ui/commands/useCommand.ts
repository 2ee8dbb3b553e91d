import {
  partialMatchKey,
  type Query,
  type QueryClient,
  type QueryKey,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query';
import { isAnswerMissing, isConflict } from '@/core/apiError';
import { pause } from '@/core/pause';
import { type Command, lookLater, runCommand } from '@/core/runCommand';
import { requireUser } from '@/core/session/guard';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useSession } from '../reads/useSession';
import { sessionKey } from '../reads/useSessionQuery';
import { ChangedMeanwhileError, StillBusyError } from './commandFailure';

type CommandOptions<Input, State> = {
  /** Role that may run the command. Without it, every signed-in user may. */
  role?: MobileRole;
  /**
   * Returns the command for `runCommand`, or a promise that handles a lost answer itself. `shown` is the record as the
   * query cache has it.
   */
  plan: (session: MobileSession, input: Input, shown: State | undefined) => Command<State> | Promise<State>;
  /**
   * Names what may run only once at a time, on all screens together. A second command under the same name fails with a
   * `StillBusyError`.
   */
  lock?: (input: Input) => string;
  /**
   * Query key of the record. Its cached value is replaced at once by the result of the command, or by what is read
   * after a refusal.
   */
  shownBy?: readonly string[] | ((input: Input) => readonly string[]);
  /** Writes the result to the query cache, for a record that is part of several queries. */
  show?: (cache: QueryClient, state: State, input: Input, session: MobileSession) => unknown;
  /** Query keys to read again after the command, also after a failed one. */
  changes?: (input: Input, session: MobileSession) => QueryKey[];
  /**
   * For an answer without the changed record: the command ends only once what is on view has been read again. Otherwise
   * the user would see the old state beside an active button, and press it a second time. With a query key, it waits
   * for that record only, and not for sums on the same page that take long.
   */
  endsWithRead?: boolean | QueryKey;
  /** Whether the command itself puts on view what a refusal is about, which is then told without waiting for a read. */
  showsRefusal?: (input: Input) => boolean;
  /** For `useIsMutating`: names the command for screens that have to wait for it. */
  mutationKey?: QueryKey;
};

const locked = new Set<string>();

/** How long a command waits for the read that shows its result, as the line may have died since the answer. */
const SHOWN_WITHIN_MS = 10_000;

/**
 * How long a refusal waits for the read that shows what has changed. The next press then acts on the new record, and is
 * not refused again. Some of these reads take long, such as a driver's, which finds his position first.
 */
export const TOLD_WITHIN_MS = 2_000;

/** Finds the records whose query key begins with one of these. */
const isUnder =
  (keys: QueryKey[]) =>
  ({ queryKey }: Query) =>
    keys.some((key) => partialMatchKey(queryKey, key));

/** How long the query cache keeps the input after the screen has closed. It may hold a code or a password. */
const KEPT_MS = 1_000;

/**
 * Mutation for a command of the signed-in user. It succeeds with the server's answer, without waiting for the reads
 * that the command makes necessary, unless `endsWithRead` asks for it.
 */
export function useCommand<Input, State>(options: CommandOptions<Input, State>) {
  const { role, plan, lock, shownBy, show, changes, endsWithRead, showsRefusal, mutationKey } = options;
  const session = useSession(role);
  const cache = useQueryClient();
  const keyOf = (input: Input) => (typeof shownBy === 'function' ? shownBy(input) : shownBy);

  function carryOut(user: MobileSession, input: Input): Promise<State> {
    const key = keyOf(input);
    const record = key && { queryKey: sessionKey(key) };
    const display = async (state: State) => {
      if (!record) return state;
      // A read that started before the change would overwrite it with the old record.
      await cache.cancelQueries(record);
      cache.setQueriesData<State>(record, state);
      return state;
    };
    const shown = record && cache.getQueriesData<State>(record).find(([, state]) => state !== undefined)?.[1];
    const command = plan(user, input, shown);
    if ('then' in command) return command;
    const { send, read } = command;
    return runCommand<State>({
      ...command,
      send: endsWithRead ? send : async (...given) => display(await send(...given)),
      read: async () => display(await read()),
    });
  }

  return useMutation({
    mutationKey,
    gcTime: KEPT_MS,
    mutationFn: async (input: Input) => {
      const user = requireUser(session);
      const key = lock && `${user.id}:${lock(input)}`;
      if (key && locked.has(key)) throw new StillBusyError();
      if (key) locked.add(key);
      try {
        return await carryOut(user, input);
      } finally {
        if (key) locked.delete(key);
      }
    },
    onSuccess: async (state, input) => {
      if (session) await show?.(cache, state, input, session);
    },
    onSettled: async (_state, error, input) => {
      const news = error instanceof ChangedMeanwhileError ? error.news : [];
      for (const [key, now] of news) cache.setQueriesData({ queryKey: sessionKey(key) }, now);
      const changed = session && changes ? changes(input, session) : [];
      const stale = [keyOf(input), ...changed].filter((key) => key !== undefined);
      // All in one call, as several of the keys may name the same record, which is read only once.
      const readAgain = () => cache.invalidateQueries({ predicate: isUnder(stale) });
      const reads = readAgain();
      if (isAnswerMissing(error)) lookLater(readAgain);
      const isUnseen = isConflict(error) || (error instanceof ChangedMeanwhileError && news.length === 0);
      if (isUnseen && !showsRefusal?.(input)) await Promise.race([reads, pause(TOLD_WITHIN_MS)]);
      if (!error && endsWithRead) {
        const isShown = isUnder(endsWithRead === true ? stale : [endsWithRead]);
        // The reads that have just begun are awaited, not made again.
        const look = (predicate: (query: Query) => boolean) =>
          cache.refetchQueries({ type: 'active', predicate }, { cancelRefetch: false });
        // On a bad network every other answer is lost, so such a read is made once more.
        const seen = look(isShown).then(() => look((query) => isShown(query) && isAnswerMissing(query.state.error)));
        await Promise.race([seen, pause(SHOWN_WITHIN_MS)]);
      }
    },
  });
}
