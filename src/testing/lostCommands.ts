import { act } from '@testing-library/react-native';
import { queryClient } from '@/core/queryCache';
import { forgetUnansweredCommands } from '@/core/runCommand';
import type { MobileRole, MobileSession } from '@/core/session/record';
import type { Fault } from '../../sandbox/server/faults';
import { connectSandbox } from '../../sandbox/server/inTests';
import type { World } from '../../sandbox/server/world';
import { answers } from './answers';
import { renderReads } from './renderReads';
import { signIn } from './signIn';

/**
 * The signed-in user and the records of the server, for the rows of a table of commands. Such a test says
 * `jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }))`.
 */
export const signedIn = {} as { user: MobileSession; world: World };

/** Signs the user in at a new server before each row. */
export function signInForEach(...user: [role: MobileRole, options?: { account: string }]): void {
  beforeEach(async () => {
    jest.useFakeTimers();
    queryClient.clear();
    forgetUnansweredCommands();
    const { world } = connectSandbox();
    Object.assign(signedIn, { world, user: await signIn(...user) });
  });
  afterEach(() => jest.useRealTimers());
}

/** What a read gives to the screens. It stays on view behind the command. */
export async function shown<Data>(useIt: () => { data: Data }): Promise<NonNullable<Data>> {
  const { result } = await renderReads(useIt);
  await act(answers);
  const { data } = result.current;
  if (data === undefined || data === null) throw new Error('Nothing has been read.');
  return data;
}

/** The first record that matches. A row without one would test nothing. */
export function first<Found>(records: Found[], isIt: (record: Found) => boolean = () => true): Found {
  const found = records.find(isIt);
  if (!found) throw new Error('There is no such record.');
  return found;
}

type Mutation<Input> = { mutateAsync: (input: Input) => Promise<unknown> };

/**
 * A command in a table: its hook, and what it is given, looked up once. It has to fail if its request is lost, and to
 * succeed if only the answer is lost. `preview` is the path of a POST that comes before it and changes nothing.
 */
export const given =
  <Input>(useIt: () => Mutation<Input>, find: NoInfer<() => Input | Promise<Input>>, preview?: string) =>
  async (): Promise<void> => {
    const input = await find();
    const { result } = await renderReads(useIt);
    async function send(kind: Fault['kind']) {
      signedIn.world.faults = ['POST', 'PUT', 'PATCH', 'DELETE'].map((method) => ({ method, kind, next: 1 }));
      if (preview) signedIn.world.faults.unshift({ path: preview, kind: 'slow', delayMs: 0, next: 1 });
      const [outcome] = await act(async () => {
        const sent = Promise.allSettled([result.current.mutateAsync(input)]);
        await answers();
        return sent;
      });
      if (outcome.status === 'rejected') throw outcome.reason;
    }

    await expect(send('drop')).rejects.toMatchObject({ code: 'NETWORK' });
    // The app looks again after five seconds.
    await act(() => jest.advanceTimersByTimeAsync(5_000));
    await send('dropAnswer');
  };
