import { ApiError } from '@/core/apiError';
import { pendingRequestNeedsReplay } from './revision';

test.each([
  [undefined, undefined, true],
  [408, undefined, true],
  [503, { error: 'Down' }, true],
  [409, { revision: {} }, true],
  [409, { code: 'PAYMENT_PROVIDER_PENDING' }, true],
  [409, { code: 'ORDER_REVISION_CONFLICT' }, false],
  [422, 'Unreadable', false],
])('status %s with %j leaves open what became of the change: %j', (status, details, isOpen) => {
  expect(pendingRequestNeedsReplay(new ApiError('Failed.', 'UNKNOWN', status, details))).toBe(isOpen);
});
