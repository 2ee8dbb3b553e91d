import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import {
  type ApplicationDecisionPayload,
  decideTenantApplication,
  getTenantApplicationDetail,
  reviewApplicationDocument,
  startTenantApplicationReview,
} from './review.api';
import { mayApprove, mayReviewApplications } from './tenantApplicationDetail';

const signInAs = (account: string) => signIn('tenant', { account });

test('an operator asks for one more document, accepts them all and lets the store in', async () => {
  const { world } = connectSandbox();
  const operator = await signInAs('tenant');
  const application = world.applications.find(({ accountId }) => accountId === 'merchant-applicant');
  if (!application) throw new Error('Somebody has applied.');
  const store = { type: 'MERCHANT_APPLICATION', id: application.id } as const;
  const read = () => getTenantApplicationDetail(operator, store);

  const first = await read();
  await startTenantApplicationReview(operator, store, first);
  expect(await read()).toMatchObject({ reviewStage: 'UNDER_REVIEW', businessName: 'حلويات الشام' });
  for (const { id: documentId } of first.applicationDocuments.documents) {
    await reviewApplicationDocument(operator, store, { action: 'ACCEPT', documentId });
  }
  const wanted = { documentType: 'VAT_CERTIFICATE', comment: ' The last one, please ' };
  const { requests } = await reviewApplicationDocument(operator, store, { action: 'REQUEST_ADDITIONAL', ...wanted });
  expect(requests).toEqual([{ type: 'VAT_CERTIFICATE', comment: 'The last one, please', status: 'OPEN' }]);
  expect(mayApprove(await read())).toBe(false);

  for (const request of application.requests) request.status = 'FULFILLED';
  const complete = await read();
  expect(mayApprove(complete)).toBe(true);
  const terms: ApplicationDecisionPayload = {
    markupSelection: { mode: 'DEFAULT' },
    deliveryRate: { type: 'NONE', value: 0, currency: 'SYP' },
  };
  await expect(decideTenantApplication(operator, store, first, 'approve', terms)).rejects.toMatchObject({
    status: 409,
  });
  await decideTenantApplication(operator, store, complete, 'approve', terms);
  expect(await read()).toMatchObject({ status: 'APPROVED' });
  const account = world.accounts.find(({ id }) => id === 'merchant-applicant');
  expect(world.stores.some(({ id }) => id === account?.merchantId)).toBe(true);
});

test.each([
  ['tenant', true],
  ['tenant2', false],
])('%s decides about applications: %s', async (name, may) => {
  connectSandbox();
  expect(mayReviewApplications(await signInAs(name))).toBe(may);
});
