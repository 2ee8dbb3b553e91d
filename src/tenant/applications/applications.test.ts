/*
 * Checks how the list schema treats bad answers and what the badge shows for each state of a read.
 */
import { tenantApplicationBadge, tenantApplicationListSchema, tenantApplicationListState } from './applications';

/**
 * `changes` is spread last, so a test replaces whole top-level fields: new `counts` must name
 * every counter it needs.
 */
const page = (changes: object = {}) => ({
  items: [{ id: 'application-1', status: 'PENDING', phone: null }],
  counts: { PENDING: 12, APPROVED: 0, REJECTED: 0 },
  pagination: { page: 1, pageSize: 25, totalPages: 1, total: 1 },
  ...changes,
});

test.each([
  [{}, true],
  [{ counts: { APPROVED: 0, REJECTED: 0 } }, false],
  [{ counts: { PENDING: -1, APPROVED: 0, REJECTED: 0 } }, false],
  [{ pagination: { page: 1, pageSize: 25, totalPages: 0, total: 1 } }, false],
  [{ items: undefined }, false],
])('a page of applications with %j is read: %s', (changes, isRead) => {
  expect(tenantApplicationListSchema.safeParse(page(changes)).success).toBe(isRead);
});

// The three entries fail for different reasons: no id, a review stage in place of a status, and no
// object at all. The good one comes last, which shows that reading goes on after a failure.
test('a damaged application takes no other one away', () => {
  const damaged = [{ status: 'PENDING' }, { id: 'application-2', status: 'UNDER_REVIEW' }, null];
  const { items } = tenantApplicationListSchema.parse(page({ items: [...damaged, ...page().items] }));
  expect(items.map(({ id }) => id)).toEqual(['application-1']);
});

test('an applicant stays in the list whatever the server knows of the city and the review', () => {
  const items = [{ ...page().items[0], cityId: 12, reviewStage: null }];
  expect(tenantApplicationListSchema.parse(page({ items })).items).toMatchObject([{ cityId: '12' }]);
});

// The last two cases hold the same data, so only `isError` turns '12' into '?'.
test.each([
  [{ isError: false, data: undefined }, '...'],
  [{ isError: false, data: tenantApplicationListSchema.parse(page()) }, '12'],
  [{ isError: true, data: tenantApplicationListSchema.parse(page()) }, '?'],
])('the badge of a list that is read like %j', (read, badge) => {
  expect(tenantApplicationBadge(tenantApplicationListState(read))).toBe(badge);
});
