/*
 * Puts the commands of a tenant operator through one shared test, one row per command. A row joins
 * a title with the result of given, which takes a hook that supplies the command and a function
 * that prepares its input. Inputs are mostly read through the same query hooks as the screens use,
 * by way of shown, so ids and versions match what an operator would have in view. Where the
 * sandbox lacks the right starting point, a row first changes signedIn.world. The test body only
 * calls what given returned.
 */
import { useTenantAreas } from '@/accounts/geography/geography.queries';
import type { DirectRequest } from '@/business/directRequests/directRequest';
import { applyStatus, collectCash, emptyDraft, quote, startReview } from '@/direct-requests/tenant/actions';
import {
  type DirectRequestAction,
  useTenantDirectRequest,
  useTenantDirectRequestSettings,
  useTenantUpdateDirectRequest,
  useTenantUpdateDirectRequestSettings,
} from '@/direct-requests/tenantRequests.queries';
import type { TenantRelationship } from '@/network/relationships/relationships';
import type { RequestDecision } from '@/network/relationships/relationships.api';
import { useRelationshipCommands, useRelationships } from '@/network/relationships/relationships.queries';
import { first, given, shown, signedIn, signInForEach } from '@/testing/lostCommands';
import { TENANT } from '../../sandbox/accounts/tenant';
import {
  useDecideApplication,
  useReviewDocument,
  useStartReview,
  useTenantApplicationReview,
} from './applications/review.queries';
import { useAreaCommand } from './areas/areas.queries';
import { findEligibleDrivers } from './dispatch/dispatch.api';
import { useConfirmTenantDispatch } from './dispatch/dispatch.queries';
import { emptyDraftItem, emptyOrderForm, previewOf } from './orders/newOrder';
import { useCreateTenantOrder } from './orders/newOrder.queries';
import { useTenantOrders } from './orders/tenantOrders.queries';
import { useCreateTenantMerchant, useUpdateTenantMerchant } from './partners/merchantEditor.queries';
import { merchantBody, type TenantMerchantDraft, tenantMerchantDraftOf } from './partners/merchantForm';
import { useTenantMerchantDetails, useTenantMerchants } from './partners/partners.queries';
import { WHOLE_REGION } from './pricing/deliveryPolicy.api';
import { useDeliveryPolicy, useSaveDeliveryPolicy } from './pricing/deliveryPolicy.queries';
import { buildDeliveryPolicyDraft, policyInputValues, zonePriceDraftRows } from './pricing/deliveryPolicyDraft';
import { useTenantPricingSettings, useUpdatePricingSettings } from './pricing/pricingSettings.queries';
import { useTenantProfile, useUpdateTenantProfile } from './settings/organisation.queries';
import { createPlatformRequest } from './support/tickets.api';
import {
  useTenantSupportCreateTicket,
  useTenantSupportDeleteTicket,
  useTenantSupportTickets,
  useTenantSupportUpdateTicket,
} from './support/tickets.queries';
import { defaultAccess } from './team/team';
import { useCreateTenantUser, useTenantUsers, useUpdateTenantUser } from './team/team.queries';
import { useTenantWorkflow, useUpdateTenantWorkflow } from './workflow/workflow.queries';

// Jest lifts this call above the imports, so the factory cannot use the imported signedIn and
// fetches the module itself. The property is read at each call of useAuth, not once when the mock
// is made.
jest.mock('@/core/auth/AuthProvider', () => ({ useAuth: () => jest.requireActual('@/testing/lostCommands').signedIn }));

// Stands at the top level so that it covers all the rows below, which act as a tenant user.
signInForEach('tenant');

/**
 * The first area on page 1, from the archived list when true is passed. The rows need some area,
 * not a particular one.
 */
const area = async (archived = false) => first((await shown(() => useTenantAreas({ page: 1, archived }))).items);

/** What the form of a store sends. */
const termsOf = (form: TenantMerchantDraft) => merchantBody(form) ?? { name: '' };

/**
 * Looks in the sandbox world at the time of the call, so it must run inside a test and not while
 * the table is being built.
 */
const applicationOf = (applicant: string) =>
  first(signedIn.world.applications, ({ accountId }) => accountId === applicant);
/**
 * Functions and not constants, because the ids exist only in the signed-in world. The const
 * assertion keeps type as a literal, which the review hooks can tell apart.
 */
const ofStore = () => ({ type: 'MERCHANT_APPLICATION', id: applicationOf('merchant-applicant').id }) as const;
const ofDriver = () => ({ type: 'DRIVER_APPLICATION', id: applicationOf('driver-applicant').id }) as const;
const driverApplication = () => shown(() => useTenantApplicationReview(ofDriver()));
/**
 * Takes the id from the review as the operator sees it, and picks the document by its type, so the
 * order of the documents does not matter.
 */
const identityOfDriver = async () => {
  const { applicationDocuments } = await driverApplication();
  return first(applicationDocuments.documents, ({ type }) => type === 'ID').id;
};

/**
 * Three rows use this to take up, pass on and resolve a ticket. It has to be an incoming one from
 * the last 7 days.
 */
const ticket = async () =>
  first(await shown(() => useTenantSupportTickets({ direction: 'INCOMING', range: '7d', sourceType: 'ALL' })));
/**
 * Shared by the rows on platform requests. The row that rewords one spreads it and replaces the
 * subject, so the description stays as it was.
 */
const question = { subject: 'Refund', description: 'Who pays for it?' };
/**
 * Creates the request directly through the API, as preparation for the rows that change or delete
 * it. It passes 'first', while the row that tests creating passes 'second' as its form.
 */
const askPlatform = () => createPlatformRequest(signedIn.user, question, 'first');

/** An action on a direct request. Each of them is at another step. */
const onRequest = (id: string, actionOn: (seen: DirectRequest) => DirectRequestAction | undefined) =>
  given(
    () => useTenantUpdateDirectRequest(id),
    async () => {
      // The request is read before the action is built, and the same reading goes along as seen,
      // so the action and the state it was based on cannot differ.
      const seen = await shown(() => useTenantDirectRequest(id));
      // By its type actionOn may return undefined. The cast states that a row pairs a request with
      // a step that is possible for it, so a new row must choose its request id with care.
      return { seen, action: actionOn(seen) as DirectRequestAction };
    },
  );

/** The operator's decision on a store that wants to work with him. */
const onStore = (decision: RequestDecision) =>
  given(
    () => {
      // The review command takes two arguments, but given works with an object that has
      // mutateAsync and one input. The wrapper fixes the decision and leaves the id open.
      const { review } = useRelationshipCommands('tenant');
      return { mutateAsync: (id: string) => review(id, decision) };
    },
    () => {
      // No pending request is assumed to exist, so one is planted for this tenant. It must be
      // PENDING, since the row is about deciding it.
      const request = { id: 'asked', storeId: 'store-new', tenantId: TENANT.id, status: 'PENDING' } as const;
      // The creation time comes from the clock of the sandbox, which keeps the request in line
      // with the other times in that world.
      const history = { createdAt: signedIn.world.clock.text(), reviewedAt: null, previousRequestId: null };
      signedIn.world.relationshipRequests.push({ ...request, ...history, rejectionReason: null });
      // This id becomes the argument of mutateAsync above.
      return request.id;
    },
  );

// The table is built while the file loads, before a test runs. Whatever reads signedIn therefore
// sits inside a function, and helpers such as onRequest and onStore only prepare closures at this
// point.
test.each([
  [
    'invites a colleague',
    given(useCreateTenantUser, () => ({ name: 'Rim', email: 'rim@devid.example', ...defaultAccess('TENANT_FINANCE') })),
  ],
  [
    'changes the rights of a colleague',
    given(useUpdateTenantUser, async () => {
      const { users } = await shown(useTenantUsers);
      // Skips the signed-in user, so that the row changes someone else's rights and not its own.
      return { id: first(users, ({ id }) => id !== signedIn.user.id).id, ...defaultAccess('TENANT_FINANCE') };
    }),
  ],

  [
    'lays out an area',
    given(useAreaCommand, () => ({
      kind: 'create',
      // The name of another area begins like this.
      body: { cityId: 'city-damascus', nameEn: 'Mez', kind: 'ZONE', sortOrder: 0 },
    })),
  ],
  [
    'names an area anew',
    given(useAreaCommand, async () => ({ kind: 'change', area: await area(), body: { nameEn: 'West' } })),
  ],
  [
    'closes an area',
    given(useAreaCommand, async () => ({ kind: 'change', area: await area(), body: { isActive: false } })),
  ],
  ['archives an area', given(useAreaCommand, async () => ({ kind: 'archive', area: await area() }))],
  [
    'restores an area',
    given(useAreaCommand, async () => {
      // Archives an area in the world first, so that the archived list read on the next line has
      // at least one entry to restore.
      first(signedIn.world.areas).archivedAt = signedIn.world.clock.text();
      return { kind: 'change', area: await area(true), body: { restore: true } };
    }),
  ],

  [
    'creates a store',
    given(useCreateTenantMerchant, async () => ({
      body: termsOf({
        ...tenantMerchantDraftOf({ name: 'Nofara Tea', ownerName: 'Rim', ownerEmail: 'rim@devid.example' }),
        storeCategoryId: 'coffee',
      }),
      form: 'first',
      known: (await shown(useTenantMerchants)).merchants,
    })),
  ],
  [
    'changes the terms of a store',
    given(useUpdateTenantMerchant, async () => {
      // The details supply both the terms to start from and the version to send, so the two belong
      // to the same state of the store.
      const { editor } = await shown(() => useTenantMerchantDetails('store-yasmin'));
      // Begins with the stored terms and replaces only the delivery rate. A null editor is turned
      // into undefined, the form in which the draft function takes a missing store.
      const body = termsOf({ ...tenantMerchantDraftOf(editor ?? undefined), deliveryRateValue: '2500' });
      return { id: 'store-yasmin', body: { ...body, expectedVersion: editor?.version } };
    }),
  ],
  [
    'switches a step of the orders off',
    given(useUpdateTenantWorkflow, async () => {
      // Looks for a step that is not a system step and is still active; with one already off, the
      // command would change nothing.
      const { id } = first(await shown(useTenantWorkflow), ({ isSystem, isActive }) => !isSystem && isActive);
      return { id, isActive: false };
    }),
  ],

  [
    'changes the markup',
    given(useUpdatePricingSettings, async () => ({
      stored: await shown(useTenantPricingSettings),
      changes: { markup: '12' },
    })),
  ],
  [
    'saves delivery prices',
    given(useSaveDeliveryPolicy, async () => {
      // Version and policy are taken from the same history entry, the first, so expectedVersion
      // fits the policy that the draft is built on.
      const { version, policy: saved } = first((await shown(() => useDeliveryPolicy(WHOLE_REGION))).history);
      // The inputs are text, as in a form. All of them repeat the saved policy except the base
      // fee, which is overridden after the spread.
      const inputs = { ...policyInputValues(saved), baseFeeMinor: '4321' };
      const policy = buildDeliveryPolicyDraft(saved, inputs, zonePriceDraftRows(saved));
      return { ...WHOLE_REGION, expectedVersion: version, policy, effectiveFrom: null };
    }),
  ],
  [
    'changes the language of the organisation',
    given(useUpdateTenantProfile, async () => ({
      stored: await shown(useTenantProfile),
      changes: { defaultLanguage: 'en' },
    })),
  ],

  [
    'begins to review an application',
    given(
      () => useStartReview(ofStore()),
      () => shown(() => useTenantApplicationReview(ofStore())),
    ),
  ],
  [
    'accepts a document',
    given(
      () => useReviewDocument(ofDriver()),
      async () => ({ action: 'ACCEPT', documentId: await identityOfDriver() }),
    ),
  ],
  [
    'wants a document replaced',
    given(
      () => useReviewDocument(ofDriver()),
      async () => ({ action: 'REQUEST_REPLACEMENT', documentId: await identityOfDriver(), comment: 'Too dark' }),
    ),
  ],
  [
    'wants another document',
    given(
      () => useReviewDocument(ofDriver()),
      async () => {
        // The action names a type and no document id, so nothing is taken from the review. It is
        // awaited only to have it loaded before the command runs.
        await driverApplication();
        return { action: 'REQUEST_ADDITIONAL', documentType: 'INSURANCE', comment: 'Of this year' };
      },
    ),
  ],
  [
    'lets a driver in',
    given(
      () => useDecideApplication(ofDriver()),
      async () => {
        // Must come before the review is read two steps below, so that onView already shows the
        // documents as accepted when the approval is sent. It relies on applicationOf handing out
        // the stored record itself.
        for (const document of applicationOf('driver-applicant').documents) document.reviewStatus = 'ACCEPTED';
        // The const assertions keep PERCENT, SYP and CONTRACTOR as literal types; as plain strings
        // they would not fit a union.
        const payoutRule = { type: 'PERCENT', value: 60, currency: 'SYP' } as const;
        const payload = { employmentType: 'CONTRACTOR', payoutRule } as const;
        return { onView: await driverApplication(), decision: 'approve', payload };
      },
    ),
  ],
  [
    'rejects an application',
    given(
      () => useDecideApplication(ofDriver()),
      async () => ({ onView: await driverApplication(), decision: 'reject', payload: { reason: 'Too far away' } }),
    ),
  ],

  [
    'takes a ticket up',
    given(useTenantSupportUpdateTicket, async () => ({
      seen: await ticket(),
      patch: { status: 'IN_PROGRESS', updateNote: 'We call the driver.' },
    })),
  ],
  [
    'passes a ticket on',
    given(useTenantSupportUpdateTicket, async () => ({
      seen: await ticket(),
      patch: { escalateToSuperAdmin: true, updateNote: 'Please look.' },
    })),
  ],
  [
    'resolves a ticket',
    given(useTenantSupportUpdateTicket, async () => ({
      seen: await ticket(),
      patch: { status: 'RESOLVED', resolutionNotes: 'It has come.' },
    })),
  ],
  [
    'asks the platform something',
    given(useTenantSupportCreateTicket, () => ({
      request: question,
      form: 'second',
      since: signedIn.world.clock.now(),
    })),
  ],
  [
    'words a request to the platform anew',
    given(useTenantSupportUpdateTicket, async () => ({
      seen: await askPlatform(),
      patch: { ...question, subject: 'Refunds' },
    })),
  ],
  ['deletes a request to the platform', given(useTenantSupportDeleteTicket, askPlatform)],

  ['begins to look into a direct request', onRequest('request-1', (seen) => startReview(seen, emptyDraft))],
  [
    'names the price of a direct request',
    onRequest('request-2', (seen) => quote(seen, { ...emptyDraft, baseQuote: '500' })),
  ],
  ['brings a direct request', onRequest('request-6', (seen) => applyStatus(seen, emptyDraft, 'DELIVERED'))],
  [
    'records the cash for a direct request',
    onRequest('request-7', (seen) => collectCash(seen, { ...emptyDraft, collected: '82000' })),
  ],
  [
    'changes the fee of direct requests',
    given(useTenantUpdateDirectRequestSettings, async () => {
      // Read once and used twice: as seen, and for the updatedAt that the update expects to find
      // unchanged.
      const seen = await shown(useTenantDirectRequestSettings);
      return { seen, update: { type: 'PERCENT', value: 5, currency: 'SYP', expectedUpdatedAt: seen.updatedAt } };
    }),
  ],

  [
    'suspends the link to a store',
    given(
      () => {
        // As with the decision on a store, a command with two arguments is wrapped into one that
        // takes only the link.
        const { changeStatus } = useRelationshipCommands('tenant');
        return { mutateAsync: (link: TenantRelationship) => changeStatus(link, 'SUSPENDED') };
      },
      async () => first((await shown(() => useRelationships('tenant'))).relationships),
    ),
  ],
  ['links a store', onStore({ decision: 'APPROVED', markup: { mode: 'DEFAULT' } })],
  ['refuses a store', onStore({ decision: 'REJECTED', reason: 'Too far away' })],

  [
    'sends a driver',
    given(useConfirmTenantDispatch, async () => {
      // Only an order with status READY is picked, and its updatedAt travels with the command as
      // the expected state.
      const { id: orderId, updatedAt } = first(await shown(useTenantOrders), ({ status }) => status === 'READY');
      // Candidates are asked for this very order, so the driver sent along is one that was offered
      // for it.
      const { candidates } = await findEligibleDrivers(signedIn.user, orderId);
      return { orderId, driverId: first(candidates).id, expectedUpdatedAt: updatedAt };
    }),
  ],
  [
    'enters an order',
    given(useCreateTenantOrder, async () => {
      // Id and delivery rate come from the same merchant, which keeps the previewed total in step
      // with the merchant named in the draft.
      const { merchants } = await shown(useTenantMerchants);
      const { id: merchantId, deliveryRate } = first(merchants);
      const item = { ...emptyDraftItem('custom'), name: 'Bread', unitPrice: '5000' };
      const draft = { ...emptyOrderForm(), merchantId, customerName: 'Rim', address: 'Malki 3', items: [item] };
      // The total is computed from the very draft that is sent, one custom item at 5000 plus
      // whatever the rate adds, so what the operator was shown and what he enters agree.
      return { draft, shownTotal: previewOf(draft, [], deliveryRate).total, askedAt: signedIn.world.clock.now() };
    }),
  ],
])('an operator who %s learns whether it has arrived', (_, isTold) => isTold());
