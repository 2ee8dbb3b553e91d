/*
 * Tests how a suggested subject merges with typed text. Both hooks run in one render, because the
 * suggestion has to show up in the draft that the other hook returns.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useNewTicket, useSuggestedSubject } from './newTicket';

// In the last row the typed text does not contain the first suggestion, so the new one is put
// before it.
test.each([
  ['Help with order 1', 'Help with order 2'],
  ['Help with order 1: cold', 'Help with order 2: cold'],
  ['', 'Help with order 2'],
  ['Order 1 is cold', 'Help with order 2 - Order 1 is cold'],
])('help with another order turns "%s" into "%s", and keeps the text', async (written, subject) => {
  const { result } = await renderHook(() => ({ suggest: useSuggestedSubject(), ticket: useNewTicket() }));
  await act(() => result.current.ticket[1]((last) => ({ ...last, subject: '', description: '' })));
  await act(() => result.current.suggest('Help with order 1'));
  await act(() => result.current.ticket[1]((last) => ({ ...last, subject: written, description: 'The soup' })));
  await act(() => result.current.suggest('Help with order 2'));
  expect(result.current.ticket[0]).toMatchObject({ subject, description: 'The soup' });
});
