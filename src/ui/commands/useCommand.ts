import { type QueryClient, type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query';
import { isAnswerMissing } from '@/core/apiError';
import { type Command, lookLater, runCommand } from '@/core/runCommand';
import { requireUser } from '@/core/session/guard';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { useSession } from '../reads/useSession';
import { sessionKey } from '../reads/useSessionQuery';
import { StillBusyError } from './commandFailure';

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
  /** Query key of the record. Its cached value is replaced by the result of the command at once. */
  shownBy?: readonly string[];
  /** Writes the result to the query cache, for a record that is part of several queries. */
  show?: (cache: QueryClient, state: State, input: Input, session: MobileSession) => unknown;
  /** Query keys to read again after the command, also after a failed one. The command does not wait for these reads. */
  changes?: (input: Input, session: MobileSession) => QueryKey[];
};

const locked = new Set<string>();

/** How long the query cache keeps the input after the screen has closed. It may hold a code or a password. */
const KEPT_MS = 1_000;

/**
 * Mutation for a command of the signed-in user. It succeeds with the server's answer, without waiting for the reads
 * that the command makes necessary.
 */
export function useCommand<Input, State>(options: CommandOptions<Input, State>) {
  const { role, plan, lock, shownBy, show, changes } = options;
  const session = useSession(role);
  const cache = useQueryClient();
  const record = shownBy && { queryKey: sessionKey(shownBy) };

  async function display(state: State): Promise<State> {
    if (!record) return state;
    // A read that started before the change would overwrite it with the old record.
    await cache.cancelQueries(record);
    cache.setQueriesData<State>(record, state);
    return state;
  }

  function carryOut(user: MobileSession, input: Input): Promise<State> {
    const shown = record && cache.getQueriesData<State>(record).find(([, state]) => state !== undefined)?.[1];
    const command = plan(user, input, shown);
    if ('then' in command) return command;
    const { send, read } = command;
    return runCommand<State>({
      ...command,
      send: async (...given) => display(await send(...given)),
      read: async () => display(await read()),
    });
  }

  return useMutation({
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
    onSettled: (_state, error, input) => {
      const stale = [...(shownBy ? [shownBy] : []), ...(session && changes ? changes(input, session) : [])];
      const readAgain = () => stale.map((queryKey) => cache.invalidateQueries({ queryKey }));
      void readAgain();
      if (isAnswerMissing(error)) lookLater(readAgain);
    },
  });
}
