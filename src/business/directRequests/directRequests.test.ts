/*
 * Checks the bodies that are built for direct requests, then plays the customer's and the tenant's
 * calls against the sandbox server. The payload tests need no session, while the later ones sign
 * in and share one sandbox world. Versions run through all of it: a call returns updatedAt, and
 * the next decision or update has to send it back.
 */
import { asArray, asRecord, asString } from '@/core/coercion';
import { signIn } from '@/testing/signIn';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { api } from '../adapter';
import { directRequestCreatePayload, directRequestUpdatePayload } from './directRequests';

/**
 * The blanks around these texts are there to be trimmed away.
 */
const input = { title: ' مفاتيح ', description: 'نسختان ', deliveryAddress: ' المزة', phone: ' 0999123456 ' };
const trimmed = {
  title: 'مفاتيح',
  description: 'نسختان',
  deliveryAddress: 'المزة',
  phone: '0999123456',
  attachments: [],
};

test.each([
  ['only what must be there', {}, trimmed],
  ['empty notes', { notes: '  ', quantityDetails: ' 2 ' }, { ...trimmed, notes: '', quantityDetails: '2' }],
  [
    'files and a place',
    { attachments: [{ id: 'f1', name: 'key.jpg', size: 5 }], location: { lat: 33.5 } },
    { ...trimmed, attachments: [{ id: 'f1' }], location: { lat: 33.5 } },
  ],
])('a new request with %s', (_, changes, sent) => {
  // JSON leaves out keys whose value is undefined, so absent notes disappear while blank ones
  // arrive as an empty text.
  expect(JSON.parse(JSON.stringify(directRequestCreatePayload({ ...input, ...changes })))).toEqual(sent);
});

test('taking a request under review changes nothing else of it', () => {
  // The same payload goes to both actions: 'status' passes it on, 'under_review' drops it.
  const version = { expectedUpdatedAt: '2026-03-01T00:00:00Z', payload: { status: 'DELIVERED' } };
  expect(directRequestUpdatePayload({ action: 'status', ...version }).payload).toEqual(version.payload);
  expect(directRequestUpdatePayload({ action: 'under_review', ...version }).payload).toBeUndefined();
});

const { world } = connectSandbox();
const { directRequests } = api();

const read = (answer: unknown) => {
  const { id, status, updatedAt } = asRecord(answer);
  return { id: asString(id), status, updatedAt: asString(updatedAt) };
};

test('a request goes from the customer to the tenant and back, and an old quote cannot be approved', async () => {
  const customer = await signIn('customer');
  const created = read(await directRequests.customerCreate(customer, input, 'one-request'));
  expect(asArray(await directRequests.customerList(customer)).map((one) => read(one).id)).toContain(created.id);

  const tenant = await signIn('tenant');
  const quote = async (pounds: number) => {
    // The version is read afresh before a quote, because an earlier quote has moved it. The amount
    // is in hundredths: 45,000 pounds are sent as 4,500,000.
    const { updatedAt } = read(await directRequests.tenantDetails(tenant, created.id));
    const payload = { baseQuoteAmountCents: pounds * 100 };
    const update = { action: 'quote', expectedUpdatedAt: updatedAt, payload } as const;
    return read(await directRequests.tenantUpdate(tenant, created.id, update));
  };
  const first = await quote(45_000);
  const second = await quote(90_000);
  expect(second.status).toBe('PENDING_CUSTOMER_APPROVAL');

  const again = await signIn('customer');
  const approve = (version: string | undefined) => directRequests.customerApprove(again, created.id, version);
  // The outdated approval comes first: its 409 must leave the request open, or the approval with
  // the second version could not succeed.
  await expect(approve(first.updatedAt)).rejects.toMatchObject({ status: 409 });
  expect(read(await approve(second.updatedAt)).status).toBe('APPROVED_BY_CUSTOMER');
});

test.each([undefined, '', 'yesterday'])('no decision is sent on a request of version %j', async (version) => {
  const customer = await signIn('customer');
  // The spy starts after the sign-in, so that requests made by the sign-in are not counted.
  const fetch = jest.spyOn(globalThis, 'fetch');
  const refused = { message: 'DIRECT_REQUEST_VERSION_REQUIRED' };
  const update = { action: 'under_review', expectedUpdatedAt: version } as const;
  await expect(directRequests.customerApprove(customer, 'r1', version)).rejects.toMatchObject(refused);
  await expect(directRequests.customerReject(customer, 'r1', version)).rejects.toMatchObject(refused);
  // A customer's session will do even for the tenant's call, since the version is refused before
  // anything is sent.
  await expect(directRequests.tenantUpdate(customer, 'r1', update)).rejects.toMatchObject(refused);
  expect(fetch).not.toHaveBeenCalled();
  fetch.mockRestore();
});

test('the tenant reads its accounting and changes its fee', async () => {
  const tenant = await signIn('tenant');
  expect(await directRequests.tenantAccounting(tenant)).toMatchObject({
    summary: { totalRequests: expect.any(Number) },
  });
  expect(asArray(await directRequests.tenantList(tenant)).length).toBe(world.directRequests.length);
  // Settings carry a version too, so they are read before they are changed.
  const { updatedAt: expectedUpdatedAt } = read(await directRequests.tenantSettings(tenant));
  const changed = directRequests.tenantUpdateSettings(tenant, {
    type: 'PERCENT',
    value: 10,
    currency: 'SYP',
    expectedUpdatedAt,
  });
  expect(await changed).toMatchObject({ defaultRule: { type: 'PERCENT', value: 10 } });
});
