/*
 * Drives the relationships screen as a store and as an operator against the sandbox server, then
 * compares what is on the screen with what `sandbox.world` holds. `planFault` spoils chosen
 * answers to show how the screen copes. Each test connects a sandbox of its own in `beforeEach`. A
 * test that needs a request calls `haveRequest` before `open`, because the screen reads the list
 * when it opens.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, person } from '../../../sandbox/server/inTests';
import type { Sandbox } from '../../../sandbox/server/sandbox';
import { TenantRelationships } from './TenantRelationships';

/**
 * The server paths of the two sides, used for planned faults as well as for calls made without the
 * screen.
 */
const paths = { merchant: '/api/merchant/tenant-relationships', tenant: '/api/tenant/merchant-relationships' };
let sandbox: Sandbox;

beforeEach(() => {
  sandbox = connectSandbox();
});

/**
 * A group in parentheses is not part of the address, so both pages answer to `/links`.
 */
const pages = {
  '(merchant)/links': () => <TenantRelationships role="merchant" />,
  '(tenant)/links': () => <TenantRelationships role="tenant" />,
};

/**
 * The account defaults to the name of the role. Tests of the operator pass "tenant-homs" instead,
 * as this is the operator that `haveRequest` asks.
 */
async function open(role: 'merchant' | 'tenant', { account = role as string, query = '' } = {}) {
  await signIn(role, { account });
  const path = `(${role})/links` as const;
  // Only the page of the given role is registered, since both would claim the same address.
  await renderRoutes({ [path]: pages[path] }, { initialUrl: `/links${query}` });
  await settle();
}

/**
 * A function, so that it reads the requests at the moment of the check and not when the file
 * loads.
 */
const asked = () => sandbox.world.relationshipRequests.map(({ tenantId, status }) => [tenantId, status]);
const noOffer = 'No additional tenant is currently available in the store service area.';

test('a store asks another operator once, although the answer is lost', async () => {
  await open('merchant');
  expect(screen.getByText('No relationship requests yet.')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Request relationships' })).toBeDisabled();
  await press('Homs Express', 'checkbox');
  // The request reaches the server but its answer does not come back. The screen must still end in
  // success, and the single entry checked at the end shows that nothing was saved twice.
  planFault(sandbox.world, { path: paths.merchant, method: 'POST', kind: 'dropAnswer' });
  await press('Request relationships');
  expect(await screen.findByText('Request saved successfully.')).toBeTruthy();
  expect(screen.getByRole('heading', { name: 'Homs Express' })).toBeTruthy();
  expect(screen.getByText('Awaiting review')).toBeTruthy();
  expect(screen.getByText(noOffer)).toBeTruthy();
  expect(asked()).toEqual([['tenant-homs', 'PENDING']]);
});

test('a list that could not be read is never told as empty', async () => {
  planFault(sandbox.world, { path: paths.merchant, kind: 'drop' });
  await open('merchant');
  // Both texts would claim that there is nothing, which nobody knows after a failed read. The
  // reload then shows the operator that was there all along.
  expect(screen.queryByText(noOffer)).toBeNull();
  expect(screen.queryByText('No relationship requests yet.')).toBeNull();
  await press('Reload relationships');
  expect(screen.getByLabelText('Homs Express')).toBeTruthy();
});

test('a store reads its requests where the server writes null for empty lists', async () => {
  const known = { id: 'r1', tenantId: 'tenant-homs', status: 'PENDING', createdAt: '2026-05-01T10:00:00Z' };
  const request = { ...known, reviewedAt: null, rejectionReason: null, previousRequestId: null, merchant: null };
  const body = { requests: [request], eligibleTenants: null, relationships: null };
  // With status 200, this fault serves as a way to put a chosen body in place of the server's own
  // answer.
  planFault(sandbox.world, { path: paths.merchant, kind: 'refuse', status: 200, body });
  await open('merchant');
  expect(screen.getByText('Awaiting review')).toBeTruthy();
  expect(screen.getByText(noOffer)).toBeTruthy();
});

/**
 * Sends the store's request straight to the server, so that a test of the operator's side starts
 * with one pending request.
 */
async function haveRequest() {
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  await merchant(`POST ${paths.merchant}`, { tenantIds: ['tenant-homs'] });
}

test('an operator keeps what it has written when a rejection could not be saved', async () => {
  await haveRequest();
  await open('tenant', { account: 'tenant-homs' });
  await press('Review request');
  expect(screen.getByRole('button', { name: 'Reject with reason' })).toBeDisabled();
  await fireEvent.changeText(screen.getByLabelText('Rejection reason'), ' Too far away ');
  // Only the first attempt is refused. The second press succeeds without any typing in between,
  // which proves that the reason was still in the field.
  planFault(sandbox.world, { path: paths.tenant, method: 'POST', kind: 'refuse', status: 422 });
  await press('Reject with reason');
  expect(await screen.findByText(/^Unable to save the decision/)).toBeTruthy();
  await press('Reject with reason');
  expect(await screen.findByText(/Request saved successfully\.$/)).toBeTruthy();
  expect(screen.getByText('Too far away')).toBeTruthy();
  // The message of the failed attempt must not outlive the successful one.
  expect(screen.queryByText(/^Unable/)).toBeNull();
  expect(sandbox.world.relationshipRequests[0]?.rejectionReason).toBe('Too far away');
});

test('a request that the app cannot read hides no other one', async () => {
  await haveRequest();
  const { relationshipRequests } = sandbox.world;
  // Loops over a copy, because the body adds to the same array and a loop over the original would
  // never end.
  for (const request of [...relationshipRequests]) {
    // A status outside the declared ones, which is why it needs the cast.
    relationshipRequests.push({ ...request, id: 'newer', status: 'WITHDRAWN' as never });
  }
  await open('tenant', { account: 'tenant-homs' });
  // Exactly one button: the unreadable request is left out, and the readable one stays.
  expect(screen.getAllByLabelText('Review request')).toHaveLength(1);
});

test('a request that a colleague has decided meanwhile cannot be decided again', async () => {
  await haveRequest();
  await open('tenant', { account: 'tenant-homs' });
  const [request] = sandbox.world.relationshipRequests;
  // Changes the world behind the screen's back, so the card still shows the request as pending.
  // Pressing the review button reads the list again, and this brings the rejection into the open
  // sheet.
  Object.assign(request ?? {}, { status: 'REJECTED', rejectionReason: 'Too far away' });
  await press('Review request');
  expect(screen.getByText('This request has been decided already: Rejected')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Approve and link store' })).toBeDisabled();
});

test('a decision is not told as saved when a colleague has approved the request with another markup', async () => {
  await haveRequest();
  await open('tenant', { account: 'tenant-homs' });
  await press('Review request');
  const [request] = sandbox.world.relationshipRequests;
  const colleague = await person(sandbox, 'tenant-homs', 'TENANT_ADMIN');
  // The colleague decides after the sheet has opened, so the screen still offers the approval when
  // it is pressed next.
  await colleague(`POST ${paths.tenant}/${request?.id}/review`, { decision: 'APPROVED', markup: { mode: 'DEFAULT' } });
  await press('Approve and link store');
  expect(screen.queryByText(/Request saved successfully\.$/)).toBeNull();
  expect(screen.getByText('This request has been decided already: Approved')).toBeTruthy();
});

test('a store that turns to another operator on one device goes on with the first on the others', async () => {
  // Two sessions of the same store account, standing for two devices.
  const [counter, office] = [
    await person(sandbox, 'merchant', 'MERCHANT'),
    await person(sandbox, 'merchant', 'MERCHANT'),
  ];
  const { relationships } = sandbox.world;
  // Puts an active second link straight into the world, without a request and its approval.
  relationships.push({ id: 'second', storeId: 'store-yasmin', tenantId: 'tenant-homs', status: 'ACTIVE' });
  await office(`POST ${paths.merchant}/workspace`, { tenantId: 'tenant-homs' });
  const ordersOn = async (device: typeof office) => {
    const { body } = await device('GET /api/orders?merchantId=store-yasmin');
    return body?.length ?? 0;
  };
  // Only the device that switched loses sight of the first operator's orders, so the choice
  // belongs to the session and not to the account.
  expect(await ordersOn(office)).toBe(0);
  expect(await ordersOn(counter)).toBeGreaterThan(0);
});

test('an operator takes a store on, suspends it and takes it back', async () => {
  await haveRequest();
  await open('tenant', { account: 'tenant-homs' });
  await press('Review request');
  await press('Approve and link store');
  // Waits until the button is enabled, since the buttons are disabled while a step runs and an
  // earlier press would have no effect.
  const ready = (name: string) => screen.findByRole('button', { name, disabled: false });
  // Looks the link up on each call, so that it gives the status after the latest step.
  const status = () => sandbox.world.relationships.find(({ tenantId }) => tenantId === 'tenant-homs')?.status;
  await fireEvent.press(await ready('Suspend relationship'));
  const back = await ready('Reactivate relationship');
  expect(status()).toBe('SUSPENDED');
  await fireEvent.press(back);
  await ready('Suspend relationship');
  expect(status()).toBe('ACTIVE');
});

test('a request that a notification names stands alone until all are asked for', async () => {
  await haveRequest();
  // No request has this id, so the screen must say so and must not show the existing request in
  // its place.
  await open('merchant', { query: '?requestId=another' });
  expect(screen.getByText('This request is unavailable in your account history.')).toBeTruthy();
  expect(screen.queryByText('Awaiting review')).toBeNull();
  await press('Show all requests');
  expect(screen.getByText('Awaiting review')).toBeTruthy();
});
