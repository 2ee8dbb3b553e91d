/*
 * Checks the route guard against a table: each row names a person, a verification state and a
 * route, and the decision expected from routeAccess. The rows work as a record of the order of its
 * checks, since several of them pass only because one check comes before another. A second,
 * smaller table covers how authGateCopy picks its language.
 */
import type { SessionVerification } from '@/core/auth/authState';
import { testSession } from '@/testing/testSession';
import { authGateCopy, routeAccess } from './routeAccess';

/**
 * Both applicationOnly and the PENDING approval bar this user from a portal. The accountStatus set
 * below then decides whether routeAccess treats them as an applicant.
 */
const applicant = { applicationOnly: true, approvalStatus: 'PENDING', role: 'driver' } as const;

const people = {
  nobody: null,
  customer: testSession(),
  merchant: testSession({ role: 'merchant' }),
  support: testSession({ role: 'support' }),
  superadmin: testSession({ role: 'superadmin' }),
  suspended: testSession({ accountStatus: 'SUSPENDED', isActive: false }),
  waitingApplicant: testSession({ ...applicant, accountStatus: 'PENDING' }),
  rejectedApplicant: testSession({ ...applicant, accountStatus: 'REJECTED' }),
  suspendedApplicant: testSession({ ...applicant, accountStatus: 'SUSPENDED' }),
};

type Case = [person: keyof typeof people, verification: SessionVerification, route: string, decision: string];

/**
 * Open areas come before the applicant check, so a waiting applicant may read "legal" but is sent
 * from "(auth)/role-select" to "pending". A suspended applicant no longer counts as one and gets
 * "deny" even on "(auth)/pending". The payout route must have exactly two segments:
 * "finance/payout-return/x" has three and is denied to a merchant.
 */
const cases: Case[] = [
  ['nobody', 'anonymous', '(auth)/login', 'allow'],
  ['nobody', 'anonymous', '(auth)/pending', 'deny'],
  ['nobody', 'anonymous', '', 'deny'],
  ['nobody', 'anonymous', 'device-setup', 'allow'],
  ['nobody', 'anonymous', '(customer)', 'deny'],
  ['nobody', 'anonymous', 'legal/[document]', 'allow'],

  ['nobody', 'checking', '(customer)/cart', 'checking'],
  ['nobody', 'checking', '(auth)/login', 'allow'],
  ['nobody', 'checking', 'device-setup', 'checking'],
  ['nobody', 'unverified', '', 'recover'],
  ['nobody', 'unverified', '(auth)/role-select', 'allow'],
  ['nobody', 'unverified', '(auth)/pending', 'recover'],
  ['nobody', 'unverified', 'device-locked', 'allow'],

  ['waitingApplicant', 'verified', '(driver)', 'pending'],
  ['waitingApplicant', 'verified', '(auth)/role-select', 'pending'],
  ['waitingApplicant', 'verified', 'legal', 'allow'],
  ['rejectedApplicant', 'verified', '(auth)/pending', 'allow'],
  ['suspendedApplicant', 'verified', '(auth)/pending', 'deny'],

  ['customer', 'verified', '', 'allow'],
  ['customer', 'verified', 'index', 'allow'],
  ['customer', 'verified', '(customer)/cart', 'allow'],
  ['customer', 'verified', '(driver)', 'deny'],
  ['customer', 'verified', 'support', 'deny'],
  ['customer', 'verified', '(auth)/pending', 'home'],
  ['customer', 'verified', 'finance/payout-return', 'deny'],
  ['customer', 'verified', 'device-setup', 'deny'],
  ['customer', 'verified', '+native-intent', 'deny'],
  ['merchant', 'verified', 'device-setup', 'allow'],
  ['merchant', 'verified', 'finance/payout-return', 'allow'],
  ['merchant', 'verified', 'finance/payout-return/x', 'deny'],
  ['support', 'verified', 'support/tickets', 'allow'],
  ['superadmin', 'verified', 'superadmin', 'allow'],
  ['suspended', 'verified', '', 'deny'],
  ['suspended', 'verified', '(customer)', 'deny'],
];

test.each(cases)('%s, %s, on "%s": %s', (person, verification, route, decision) => {
  // Splitting an empty text would give one empty segment, whereas the first screen is tested here
  // with no segments.
  const segments = route === '' ? [] : route.split('/');
  expect(routeAccess(segments, people[person], verification)).toBe(decision);
});

// Case and separator must not matter: "AR-sy" and "ar_SY" both reduce to "ar".
test.each([
  ['AR-sy', true],
  ['ar_SY', true],
  ['en-GB', false],
  ['', false],
])('the texts for the language tag "%s"', (tag, rtl) => {
  expect(authGateCopy(tag).rtl).toBe(rtl);
});
