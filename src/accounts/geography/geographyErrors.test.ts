/*
 * Checks which English sentence geographyErrorCopy picks for a failure, covering known reasons,
 * refusals without a known reason, and errors that never came from the server.
 */
import { ApiError } from '@/core/apiError';
import { geographyErrorCopy } from './geographyErrors';

const refusal = (status: number, details?: object) => new ApiError('', 'UNKNOWN', status, details);

// The second row pins the order of lookup: `error` is tried before `code`, so the concurrent
// update wins over RESTORE_PARENT_FIRST. FORBIDDEN has no sentence of its own, so its status 403
// decides.
test.each([
  [refusal(403, { code: 'RESTORE_PARENT_FIRST' }), 'Restore the parent area before restoring this child.'],
  [refusal(409, { error: 'AREA_CONCURRENT_UPDATE_RETRY', code: 'RESTORE_PARENT_FIRST' }), 'The areas changed.'],
  [refusal(409, { error: '', code: 'PLACE_OUTSIDE_GOVERNORATE' }), 'The reference place is outside'],
  [refusal(403, { code: 'FORBIDDEN' }), 'You do not have permission to manage areas.'],
  [refusal(503), 'Unable to complete the request.'],
  [new Error('offline'), 'Unable to complete the request.'],
])('%j reads %s', (error, sentence) => {
  // A row may give just the start of its sentence, as toContain looks for a part.
  expect(geographyErrorCopy(error, 'en')).toContain(sentence);
});
