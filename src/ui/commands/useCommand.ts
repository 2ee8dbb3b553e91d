import { type QueryClient, type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query';
import { isAnswerMissing } from '@/core/apiError';
import { requireUser } from '@/core/session/guard';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { type Command, lookLater, settle } from '@/core/settle';
import { useSession } from '../reads/useSession';
import { sessionKey } from '../reads/useSessionQuery';
import { StillBusyError } from './commandFailure';

type CommandOptions<Input, State> = {
  /** Who gives it. Without a role it may be anybody who is signed in. */
  role?: MobileRole;
  /** What `settle` needs, or a call that settles by itself. `shown` is the record as the screens have it. */
  plan: (session: MobileSession, input: Input, shown: State | undefined) => Command<State> | Promise<State>;
  /** What may not happen twice at a time, on whatever screens the buttons are. The second one is not sent. */
  lock?: (input: Input) => string;
  /** The key of the read that holds the record. What the command brings is on view there at once. */
  shownBy?: readonly string[];
  /** Puts what was done where the screens look, when no single read holds it. */
  show?: (cache: QueryClient, state: State, input: Input, session: MobileSession) => unknown;
  /** What else may have changed. It is read again after a failure, too, and nobody waits for it. */
  changes?: (input: Input, session: MobileSession) => QueryKey[];
};

const locked = new Set<string>();

/** What was sent may hold a code or a password: it goes soon after the screen has let go of it. */
const KEPT_MS = 1_000;

/**
 * What a signed-in person does. It ends with the server's answer: success is said then, and not when all that it has
 * changed has been read again.
 */
export function useCommand<Input, State>(options: CommandOptions<Input, State>) {
  const { role, plan, lock, shownBy, show, changes } = options;
  const session = useSession(role);
  const cache = useQueryClient();
  const record = shownBy && { queryKey: sessionKey(shownBy) };

  async function display(state: State): Promise<State> {
    if (!record) return state;
    // A read that is under way may have been answered before the change.
    await cache.cancelQueries(record);
    cache.setQueriesData<State>(record, state);
    return state;
  }

  function carryOut(user: MobileSession, input: Input): Promise<State> {
    const shown = record && cache.getQueriesData<State>(record).find(([, state]) => state !== undefined)?.[1];
    const command = plan(user, input, shown);
    if ('then' in command) return command;
    const { send, read } = command;
    return settle<State>({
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
