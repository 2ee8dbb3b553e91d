/*
 * Checks which words of a failed call reach the user, and that a command counts as unsent when the
 * read before it took too long. The first part feeds errors to `reasonForPeople` in English; the
 * second moves a mocked clock.
 */
import { ApiError, beforeSending, reasonForPeople, UnsentError } from './apiError';

/**
 * With the code `VALIDATION` the error's own message is never used, so `Please review.` must not
 * turn up as a result.
 */
const refusal = (details: object) => new ApiError('Please review.', 'VALIDATION', 422, details);

// The server's `error` is tried before its `message`, and a message nested below `error` replaces
// the outer one. Undefined means that no text was fit to show.
test.each([
  ['The store is closed.', refusal({ error: ' The store is closed. ' })],
  ['Later.', refusal({ error: 'QUOTE_NOT_READY', message: 'Later.' })],
  [undefined, refusal({ error: 'QUOTE_NOT_READY', message: 'Failed with QUOTE_GONE' })],
  ['Later.', refusal({ error: ' ', message: 'Later.' })],
  ['Later.', refusal({ error: 'FORBIDDEN', message: 'Later.' })],
  ['The kitchen is closed.', refusal({ error: 'Bad Request', message: 'The kitchen is closed.' })],
  [
    'The kitchen is closed.',
    refusal({ error: { code: 'CLOSED', message: 'The kitchen is closed.' }, message: 'Later.' }),
  ],
  [undefined, refusal({ error: 'Not found.' })],
  [undefined, refusal({ error: 'Forbidden', message: 'Forbidden resource' })],
  [undefined, refusal({ error: 'Cannot POST /api/orders' })],
  ['The kitchen is closed.', refusal({ error: 'Validation failed', message: 'The kitchen is closed.' })],
  [undefined, refusal({ error: 'Validation failed (uuid is expected)', message: 'Invalid request.' })],
  [undefined, refusal({ error: 'Invalid input: expected string, received null' })],
  [undefined, refusal({ error: 'البيانات غير صالحة' })],
  ['Loctite 401 glue has run out.', refusal({ error: 'Loctite 401 glue has run out.' })],
  ['The code EID_2026 is already used.', refusal({ error: 'The code EID_2026 is already used.' })],
  [undefined, refusal({ error: 'ERROR_17' })],
  ['Try later.', new ApiError('Try later.', 'SERVER', 502, { error: 'Bad gateway' })],
  ['No connection.', new ApiError('No connection.', 'NETWORK')],
  [undefined, new Error('Failed with QUOTE_GONE')],
  [undefined, null],
])('a reason is said in words for people, never in codes: %s', (words, error) => {
  expect(reasonForPeople(error, 'en')).toBe(words);
});

test('a command that needs a read first is not sent when the read has taken all night', async () => {
  const clock = jest.spyOn(Date, 'now');
  const overnight = async () => clock.mockReturnValue(Date.now() + 8 * 60 * 60_000);
  // The `then` delays the clock's jump until `beforeSending` has noted the time of the press.
  // Called directly, `overnight` would move the clock first and the wait would measure zero.
  const outcome = await beforeSending(Promise.resolve().then(overnight)).catch((error) => error);
  clock.mockRestore();
  expect(outcome).toBeInstanceOf(UnsentError);
});
