import { tenantApplicationBadge, tenantApplicationListSchema, tenantApplicationListState } from './applications';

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
  [{ pagination: { page: 0, pageSize: 25, totalPages: 1, total: 1 } }, false],
  [{ items: [{ id: '', status: 'PENDING' }] }, false],
  [{ items: [{ id: 'application-1', status: 'UNDER_REVIEW' }] }, false],
  [{ items: [{ id: 'application-1', status: 'PENDING', phone: 963 }] }, false],
])('a page of applications with %j is read: %s', (changes, isRead) => {
  expect(tenantApplicationListSchema.safeParse(page(changes)).success).toBe(isRead);
});

test.each([
  [{ isError: false, data: undefined }, '...'],
  [{ isError: false, data: tenantApplicationListSchema.parse(page()) }, '12'],
  [{ isError: true, data: tenantApplicationListSchema.parse(page()) }, '?'],
])('the badge of a list that is read like %j', (read, badge) => {
  expect(tenantApplicationBadge(tenantApplicationListState(read))).toBe(badge);
});
