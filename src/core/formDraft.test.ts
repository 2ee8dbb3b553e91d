/*
 * Plays a restart of the app by reading the drafts from storage and then naming the user, and
 * checks that unsent text comes back to its writer alone.
 */
import { act, renderHook } from '@testing-library/react-native';
import { z } from 'zod';
import { findFormDrafts, forgetFormDrafts, useFormDraft } from './formDraft';

const blank = () => ({ text: '', isSent: false });
const unsent = z.object({ text: z.string(), isSent: z.literal(false) });

/** The app starts, and the server confirms the session. */
async function startAs(user: string | null) {
  // Storage is read first, because `forgetFormDrafts` compares the stored owner with `user` before
  // it decides what to delete.
  await findFormDrafts();
  await act(() => forgetFormDrafts(user));
}

test('what was being written outlasts the end of the app, until it is sent or its user signs out', async () => {
  await startAs('layla');
  const { result } = await renderHook(() => useFormDraft('question', blank, unsent));
  const write = (text: string, isSent = false) => act(() => result.current[1](() => ({ text, isSent })));
  const text = () => result.current[0].text;

  await write('Where is my order?');
  await startAs('layla');
  expect(text()).toBe('Where is my order?');
  // Sent text does not fit `unsent`, so nothing is stored for it; the form still shows it from
  // memory until the next start.
  await write('Where is my order?', true);
  expect(text()).toBe('Where is my order?');
  await startAs('layla');
  expect(text()).toBe('');

  for (const next of [null, 'omar']) {
    await write('And my money?');
    await startAs(next);
    expect(text()).toBe('');
    await startAs('layla');
    expect(text()).toBe('');
  }
});
