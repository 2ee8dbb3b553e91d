/*
 * Checks how long `useCommand` stays pending after an answer or a refusal, and which account is on
 * view when it ends. `close` loads an active account, slows down every later read and starts the
 * command; the tables then move a fake clock to just before and just after the expected end. The
 * slow reads must be set up after the first load, or there would be no active account to start
 * from.
 */
import { act } from '@testing-library/react-native';
import { ApiError } from '@/core/apiError';
import { pause } from '@/core/pause';
import { queryClient } from '@/core/queryCache';
import { renderReads } from '@/testing/renderReads';
import { testSession } from '@/testing/testSession';
import { useSessionQuery } from '../reads/useSessionQuery';
import { ChangedMeanwhileError } from './commandFailure';
import { useCommand } from './useCommand';

const mockUser = testSession();
// Jest lifts this call above the imports and lets the factory refer to outer variables only if
// their names begin with `mock`. The user is looked up when `useAuth` runs, by which time it has
// been assigned.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => ({ user: mockUser }) }));

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

const ACCOUNT = ['account'];
const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));

/**
 * Sends a command for an active account. Each read after it takes this long, and shows the account as closed. With
 * `isLost`, the first answer is lost.
 */
async function close(send: () => Promise<string>, readTakes: number, isLost = false) {
  const read = jest.fn(async () => 'active');
  const { result } = await renderReads(() => ({
    account: useSessionQuery({ key: ACCOUNT, read }).data,
    ...useCommand({
      shownBy: ACCOUNT,
      endsWithRead: true,
      // With `endsWithRead`, the answer of `send` is not written to the cache, so "closed" can
      // only come from a read or from the news of a refusal.
      plan: () => ({ record: 'account', intent: 'close', before: 'active', send, read, isDone: () => false }),
    }),
  }));
  await pass(0);
  read.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, readTakes * 1000, 'closed')));
  // Fails one read at once; the next falls back to the slow one, so the 3 s row ends after 3 s.
  if (isLost) read.mockRejectedValueOnce(new ApiError('', 'NETWORK'));
  await act(async () => result.current.mutate());
  return result;
}

// In the last row the wait is cut off at 10 s, long before the read ends at 60 s, so the account
// still shows as active.
test.each([
  { readTakes: 4, ends: 4, account: 'closed' },
  { readTakes: 3, ends: 3, account: 'closed', isLost: true },
  { readTakes: 60, ends: 10, account: 'active' },
])(
  'without the changed record, an answer ends the command after $ends s if the read takes $readTakes s',
  async (line) => {
    const command = await close(async () => 'active', line.readTakes, line.isLost);
    await pass(line.ends - 0.1);
    expect(command.current).toMatchObject({ isPending: true, account: 'active' });
    await pass(0.2);
    expect(command.current).toMatchObject({ isSuccess: true, account: line.account });
  },
);

test.each<{ readTakes: number; told: number; account: string; news?: ChangedMeanwhileError['news'] }>([
  { readTakes: 1, told: 1, account: 'closed' },
  { readTakes: 60, told: 2, account: 'active' },
  { readTakes: 60, told: 0.1, account: 'closed', news: [[ACCOUNT, 'closed']] },
])('a refusal is told after $told s if the read takes $readTakes s and the news are $news', async (line) => {
  // The refusal comes after 50 ms, so the row with news is still pending at 0 s and has failed by
  // 0.2 s. Without news, a slow read holds it back for 2 s at most.
  const send = () => pause(50).then(() => Promise.reject(new ChangedMeanwhileError(...(line.news ?? []))));
  const command = await close(send, line.readTakes);
  await pass(line.told - 0.1);
  expect(command.current).toMatchObject({ isPending: true, account: 'active' });
  await pass(0.2);
  expect(command.current).toMatchObject({ isError: true, account: line.account });
});
