/*
 * Plays an operator's review of a merchant's application from first reading to approval, against
 * the sandbox server. Further tests check that confirmations with numeric ids are accepted and
 * which operators may decide. In the long test the order matters: each step changes the
 * application on the server, and later steps rely on both old and new readings of it.
 */
import type { MobileSession } from '@/core/session/record';
import { changeMerchantWorkspace } from '@/network/workspace/merchantWorkspace.api';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { submitApplicationDraft } from '../registration/applicantSignUp.api';
import {
  type ApplicationDecisionPayload,
  decideTenantApplication,
  getTenantApplicationDetail,
  reviewApplicationDocument,
  startTenantApplicationReview,
} from './review.api';
import { mayApprove, mayReviewApplications, type TenantApplicationDetail } from './tenantApplicationDetail';

/**
 * Operators use the tenant role; only the account differs.
 */
const signInAs = (account: string) => signIn('tenant', { account });

test('an operator asks for one more document, accepts them all and lets the store in', async () => {
  const { world } = connectSandbox();
  const operator = await signInAs('tenant');
  const application = world.applications.find(({ accountId }) => accountId === 'merchant-applicant');
  if (!application) throw new Error('Somebody has applied.');
  const store = { type: 'MERCHANT_APPLICATION', id: application.id } as const;
  const read = () => getTenantApplicationDetail(operator, store);

  // Kept until the end, where it serves as the outdated reading.
  const first = await read();
  await startTenantApplicationReview(operator, store, first);
  expect(await read()).toMatchObject({ reviewStage: 'UNDER_REVIEW', businessName: 'حلويات الشام' });
  for (const { id: documentId } of first.applicationDocuments.documents) {
    await reviewApplicationDocument(operator, store, { action: 'ACCEPT', documentId });
  }
  // The spaces around the comment are there to be trimmed: the answer below has it without them.
  const wanted = { documentType: 'VAT_CERTIFICATE', comment: ' The last one, please ' };
  const { requests } = await reviewApplicationDocument(operator, store, { action: 'REQUEST_ADDITIONAL', ...wanted });
  expect(requests).toEqual([{ type: 'VAT_CERTIFICATE', comment: 'The last one, please', status: 'OPEN' }]);
  // All the files are accepted by now, but the new request is still open and holds the approval
  // back.
  expect(mayApprove(await read())).toBe(false);

  // Stands in for the applicant's upload by changing the server's records directly. The
  // application has to be read again to see it.
  for (const request of application.requests) request.status = 'FULFILLED';
  const complete = await read();
  expect(mayApprove(complete)).toBe(true);
  const terms: ApplicationDecisionPayload = {
    markupSelection: { mode: 'DEFAULT' },
    deliveryRate: { type: 'NONE', value: 0, currency: 'SYP' },
  };
  // `first` has the `updatedAt` from before the review began, so the server answers with a
  // conflict. The same decision goes through with `complete`.
  await expect(decideTenantApplication(operator, store, first, 'approve', terms)).rejects.toMatchObject({
    status: 409,
  });
  await decideTenantApplication(operator, store, complete, 'approve', terms);
  expect(await read()).toMatchObject({ status: 'APPROVED' });
  const account = world.accounts.find(({ id }) => id === 'merchant-applicant');
  expect(world.stores.some(({ id }) => id === account?.merchantId)).toBe(true);
});

// The ids are asked for as the string '7' and confirmed as the number 7. Each sender has to take
// the two for the same record, or a command that was carried out would look like a failure.
test.each<[string, string, object, (session: MobileSession) => Promise<void>]>([
  [
    'a decision',
    '/api/tenant/driver-applications/7/reject',
    { applicationId: 7, status: 'REJECTED' },
    (session) => {
      // Deciding reads nothing but `updatedAt` from the detail, so the rest can be left out.
      const detail = { updatedAt: '' } as TenantApplicationDetail;
      return decideTenantApplication(session, { type: 'DRIVER_APPLICATION', id: '7' }, detail, 'reject', {
        reason: '',
      });
    },
  ],
  [
    'a submission',
    '/api/merchant/signup/submit',
    { applicationId: 7, status: 'PENDING' },
    () => {
      const draft = { applicationId: '7', status: 'DRAFT', registrationToken: '' } as const;
      return submitApplicationDraft('merchant', draft, 'en');
    },
  ],
  [
    'a turn to another operator',
    '/api/merchant/tenant-relationships/workspace',
    { tenant: { id: 7 } },
    (session) => changeMerchantWorkspace(session, '7'),
  ],
])('%s is confirmed also by a server that numbers its records', async (_, path, answer, send) => {
  const { world } = connectSandbox();
  const session = await signInAs('tenant');
  // The planned answer has status 200, so despite its kind it arrives as a success with exactly
  // this body.
  planFault(world, { path, kind: 'refuse', status: 200, body: { success: true, ...answer } });
  await expect(send(session)).resolves.toBeUndefined();
});

// Both accounts sign in with the same role, so the role alone does not give the right to decide.
test.each([
  ['tenant', true],
  ['tenant2', false],
])('%s decides about applications: %s', async (name, may) => {
  connectSandbox();
  expect(mayReviewApplications(await signInAs(name))).toBe(may);
});
