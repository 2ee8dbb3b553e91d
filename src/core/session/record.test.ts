/*
 * Checks how an answer of the server becomes a session: which fields it takes, which answers it
 * refuses, and when an earlier token survives. The rows spread small changes over shared samples,
 * so a change to a sample reaches several tables.
 */
import { type MobileSession, mapWhoAmI, supportLoginDestination } from './record';

const identity = { id: 'u1', role: 'CUSTOMER', isActive: true, approvalStatus: 'APPROVED', email: 'a@devid.example' };
const tokens = { accessToken: 'token', accessTokenExpiresAt: '2030-01-01T00:00:00Z', sessionId: 's1' };
/**
 * An application needs a role that may apply and a non-empty text as its id, or the status is
 * refused. `isActive` plays no part in its account status: DRAFT with PENDING gives PENDING.
 */
const applicant = {
  ...identity,
  role: 'DRIVER',
  isActive: false,
  approvalStatus: 'PENDING',
  applicationOnly: true,
  applicationId: 'a1',
  applicationStatus: 'DRAFT',
};

test.each([
  ['finds the identity behind an empty session', { session: {}, user: identity }, { id: 'u1' }],
  ['reads the answer itself', identity, { id: 'u1', name: 'a@devid.example', locale: 'ar' }],
  ['gives a customer the customer id', { ...identity, customerId: 'c1' }, { id: 'c1', authUserId: 'u1' }],
  ['gives a driver the account id', { ...identity, role: 'DRIVER', driverId: 'd1' }, { id: 'u1', driverId: 'd1' }],
  [
    'maps every tenant role',
    { ...identity, role: ' tenant_finance ' },
    { role: 'tenant', backendRole: 'TENANT_FINANCE' },
  ],
  ['takes a number as an id', { ...identity, id: 7, merchantId: 9 }, { id: '7', storeId: '9' }],
  ['takes no word on applicants for no applicant', { ...identity, applicationOnly: null }, { applicationOnly: false }],
  ['calls an inactive account suspended', { ...identity, isActive: false }, { accountStatus: 'SUSPENDED' }],
  [
    'holds an applicant without a token',
    { user: applicant, ...tokens },
    { accountStatus: 'PENDING', kxSession: expect.any(String) },
  ],
  ['shows a refused applicant', { ...applicant, approvalStatus: 'REJECTED' }, { accountStatus: 'REJECTED' }],
  ['keeps the token of an answer', { user: identity, ...tokens }, { ...tokens, kxSession: undefined }],
])('%s', (_, answer, expected) => {
  // Compares the named fields only, but an expected `undefined` still demands that the value be
  // undefined.
  expect(mapWhoAmI(answer)).toMatchObject(expected);
});

// The role is checked before the status, which decides the code: a page names no role and ends as
// FORBIDDEN, while an empty id beside a known role gets as far as the status and ends as UNKNOWN.
test.each([
  ['an unknown role', { ...identity, role: 'ADMIN' }, 'FORBIDDEN'],
  ['nobody', { ...identity, id: '' }, 'UNKNOWN'],
  ['a flag that is a text', { ...identity, isActive: 'true' }, 'UNKNOWN'],
  ['an unknown approval', { ...identity, approvalStatus: 'MAYBE' }, 'UNKNOWN'],
  ['an active account without approval', { ...identity, approvalStatus: undefined }, 'UNKNOWN'],
  ['an applicant of a role that needs no application', { ...applicant, role: 'CUSTOMER' }, 'UNKNOWN'],
  ['an applicant without an application', { ...applicant, applicationId: 5 }, 'UNKNOWN'],
  ['a token that never expires', { user: identity, ...tokens, accessTokenExpiresAt: 'soon' }, 'UNKNOWN'],
  ['a page instead of an answer', '<!doctype html>', 'FORBIDDEN'],
])('refuses %s', (_, answer, code) => {
  expect(() => mapWhoAmI(answer)).toThrow(expect.objectContaining({ code }));
});

describe('with the session from before', () => {
  // The answers below bring no locale and the fallback is `ar`, so `en` can only come from this
  // session. Its session id and expiry are needed too: without them the token would not be carried
  // over.
  const previous: MobileSession = { ...mapWhoAmI({ user: identity, ...tokens }), locale: 'en' };

  test.each([
    ['keeps its token when the answer does not speak of one', identity, 'token'],
    ['drops its token when the answer says so', { user: identity, accessToken: null }, undefined],
    ['never hands its token to somebody else', { ...identity, id: 'u2' }, undefined],
    ['never hands its token to another role', { ...identity, role: 'MERCHANT' }, undefined],
  ])('%s', (_, answer, accessToken) => {
    const session = mapWhoAmI(answer, previous);
    expect(session).toMatchObject({ accessToken, locale: 'en' });
    // `kxSession` is built just when no token is left, so a session holds one or the other.
    expect(Boolean(session.kxSession)).toBe(!accessToken);
  });
});

// The account's status is looked at before its role, so the pending merchant does not reach the
// merchant's support screen.
test.each([
  [{}, '/(customer)/customer-support'],
  [{ role: 'SUPPORT' }, '/support/tickets'],
  [{ role: 'MERCHANT', approvalStatus: 'PENDING' }, '/(auth)/pending'],
])('the support portal leads %j to %s', (change, destination) => {
  expect(supportLoginDestination(mapWhoAmI({ ...identity, ...change }))).toBe(destination);
});
