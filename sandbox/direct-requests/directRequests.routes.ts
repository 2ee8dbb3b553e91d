/*
 * Takes a customer's free-form request from submission through quote, decision and delivery to the
 * collection of cash. Customers submit requests and approve or reject quotes, while a tenant's
 * staff move them on through a single PATCH route whose action field selects the step. Writes to
 * an existing request first compare the updatedAt that the client last saw, then change the shared
 * record and note an event on it. Accounting and approval states are not stored but derived from
 * the record whenever it is shown.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { permissionsOf } from '../accounts/rights.ts';
import { TENANT } from '../accounts/tenant.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { customerOf, tenantIdOf } from '../server/viewer.ts';
import { type DirectRequest, dueMinor, feeOf, isClosed, note, requestStatuses } from './directRequests.ts';

/**
 * Trimming comes before the length check, so a text of blanks is refused.
 */
const text = z.string().trim().min(1);
const newRequest = z.looseObject({
  title: text,
  description: text,
  deliveryAddress: text,
  phone: z.string().trim().min(6),
  quantityDetails: z.string().default(''),
  notes: z.string().default(''),
});
/**
 * The client sends back the updatedAt it last read. Spread into the bodies below, it makes a write
 * without a version invalid.
 */
const version = { expectedUpdatedAt: z.string() };
const decision = z.strictObject(version);
const minor = z.int().nonnegative();
/**
 * The action decides which payload is accepted. The outer objects are strict, so an unknown key
 * beside action and payload is refused, whereas the loose payloads tolerate extra fields.
 */
const step = z.discriminatedUnion('action', [
  z.strictObject({ action: z.literal('under_review'), ...version }),
  z.strictObject({
    action: z.literal('quote'),
    ...version,
    payload: z.object({
      baseQuoteAmountCents: minor,
      quoteNotes: z.string().default(''),
      overrideRuleType: z.enum(['FIXED', 'PERCENT', 'MANUAL']).optional(),
      overrideRuleValue: z.number().nonnegative().default(0),
      manualDeliveryFeeCents: minor.default(0),
    }),
  }),
  z.strictObject({
    action: z.literal('status'),
    ...version,
    payload: z.looseObject({ status: z.enum(requestStatuses) }),
  }),
  z.strictObject({ action: z.literal('collect_cod'), ...version, payload: z.looseObject({ amountCents: minor }) }),
]);
const settingsBody = z.strictObject({
  type: z.enum(['FIXED', 'PERCENT']),
  value: z.number().nonnegative(),
  currency: z.string().regex(/^[A-Z]{3}$/),
  ...version,
});

export const directRequests = new Hono<SandboxEnv>()
  .get('/api/customer/direct-requests', (c) => {
    const { id } = customerOf(c);
    return c.json(newestFirst(c, (request) => request.customerId === id).map(requestRecord));
  })
  .post('/api/customer/direct-requests', async (c) => {
    const { id: customerId, name: customerName } = customerOf(c);
    const { title, description, deliveryAddress, phone, quantityDetails, notes } = await readBody(c, newRequest);
    const createdAt = c.var.world.clock.text();
    // Fields are picked one by one because the body schema lets unknown keys through. The fee rule
    // is taken from the settings at this moment and stays with the request.
    const request: DirectRequest = {
      id: `request-${crypto.randomUUID()}`,
      tenantId: TENANT.id,
      customerId,
      customerName,
      customerPhone: phone,
      title,
      description,
      deliveryAddress,
      quantityDetails,
      notes,
      status: 'NEW_DIRECT_REQUEST',
      quote: null,
      isApproved: false,
      collectedMinor: null,
      rule: c.var.world.requestSettings.rule,
      timeline: [{ id: crypto.randomUUID(), type: 'REQUEST_SUBMITTED', createdAt }],
      createdAt,
      updatedAt: createdAt,
    };
    c.var.world.directRequests.push(request);
    return c.json(requestRecord(request));
  })
  .get('/api/customer/direct-requests/:id', (c) => c.json(requestRecord(findRequest(c))))
  .post('/api/customer/direct-requests/:id/approve', (c) => decide(c, true))
  .post('/api/customer/direct-requests/:id/reject', (c) => decide(c, false))

  .get('/api/tenant/direct-requests', (c) => {
    const tenantId = tenantIdOf(c, 'view:orders');
    return c.json(newestFirst(c, (request) => request.tenantId === tenantId).map(requestRecord));
  })
  .get('/api/tenant/direct-requests/accounting', (c) => {
    const tenantId = tenantIdOf(c, 'view:orders');
    const requests = newestFirst(c, (request) => request.tenantId === tenantId);
    const at = (...statuses: string[]) => requests.filter((request) => statuses.includes(accountingStatus(request)));
    // Both states mean approved with the cash still to come. Recording the cash turns a request
    // into COLLECTED, which takes its amount out of expectedCodCents and adds the recorded one to
    // collectedCodCents. Cancelled and unquoted requests count in totalRequests alone, so the
    // other counts may add up to less.
    const approved = at('READY_FOR_COLLECTION', 'COLLECTION_PENDING');
    return c.json({
      summary: {
        totalRequests: requests.length,
        awaitingApproval: at('AWAITING_CUSTOMER_APPROVAL').length,
        readyForCollection: approved.length,
        collected: at('COLLECTED').length,
        expectedCodCents: approved.reduce((sum, request) => sum + dueMinor(request), 0),
        collectedCodCents: requests.reduce((sum, { collectedMinor }) => sum + (collectedMinor ?? 0), 0),
      },
      requests: requests.map(requestRecord),
    });
  })
  .get('/api/tenant/direct-requests/settings', (c) => {
    tenantIdOf(c, 'view:orders');
    return c.json(settingsRecord(c));
  })
  .patch('/api/tenant/direct-requests/settings', async (c) => {
    // The fee stands on the page of whoever does the accounts.
    const doesAccounts = permissionsOf(caller(c).account).includes('manage:finance');
    // Either permission is enough, but the check takes one. It therefore asks for the finance
    // right if the caller has it and for the orders right otherwise.
    tenantIdOf(c, doesAccounts ? 'manage:finance' : 'manage:orders');
    const { requestSettings } = c.var.world;
    const { expectedUpdatedAt, ...rule } = await readBody(c, settingsBody);
    if (expectedUpdatedAt !== requestSettings.updatedAt) refuse(409, 'The settings have changed.');
    // The limit depends on the type, so it is checked here and not in the field's schema. Exactly
    // 100 is allowed, and a FIXED value has no upper limit.
    if (rule.type === 'PERCENT' && rule.value > 100) refuse(422, 'A percentage ends at 100.');
    // Puts a new rule object in place and leaves the old one untouched. Requests hold on to the
    // object they were created with, so changing it in place would alter their fees as well.
    Object.assign(requestSettings, { rule, updatedAt: c.var.world.clock.version(requestSettings.updatedAt) });
    return c.json(settingsRecord(c));
  })
  .get('/api/tenant/direct-requests/:id', (c) => {
    // Hono tries routes in the order of registration. This one has to follow accounting and
    // settings, or it would take those words for ids.
    tenantIdOf(c, 'view:orders');
    return c.json(requestRecord(findRequest(c)));
  })
  .patch('/api/tenant/direct-requests/:id', async (c) => {
    const request = findRequest(c);
    // The body is read before the permission check because the needed permission depends on the
    // action.
    const change = await readBody(c, step);
    // The cash is recorded by whoever does the accounts, too.
    tenantIdOf(c, change.action === 'collect_cod' ? 'view:orders' : 'manage:orders');
    expectVersion(request, change);
    // The argument is evaluated first, so a step that carryOut refuses leaves no event behind.
    note(request, carryOut(request, change), c.var.world.clock);
    return c.json(requestRecord(request));
  });

function newestFirst(c: Context<SandboxEnv>, belongs: (request: DirectRequest) => boolean): DirectRequest[] {
  // The filter returns a new array, so sorting does not reorder the world's own list.
  return c.var.world.directRequests.filter(belongs).sort((one, other) => other.createdAt.localeCompare(one.createdAt));
}

function findRequest(c: Context<SandboxEnv>): DirectRequest {
  const { customerId, tenantId } = caller(c).account;
  const request = c.var.world.directRequests.find(({ id }) => id === c.req.param('id'));
  if (!request) return refuse(404, 'There is no such request.');
  // The path decides whose request it must be: the account's tenant under /api/tenant/, its
  // customer elsewhere. Reads and writes share this check. An unknown id gives 404, somebody
  // else's request 403.
  const mayRead = c.req.path.startsWith('/api/tenant/')
    ? request.tenantId === tenantId
    : request.customerId === customerId;
  return mayRead ? request : refuse(403, 'This is the request of somebody else.');
}

function expectVersion({ updatedAt }: DirectRequest, { expectedUpdatedAt }: z.infer<typeof decision>): void {
  // Compares the exact text. Whoever read the request before its updatedAt moved gets a conflict
  // and does not overwrite the newer state.
  if (expectedUpdatedAt !== updatedAt) refuse(409, 'The request has changed.', 'DIRECT_REQUEST_CONFLICT');
}

async function decide(c: Context<SandboxEnv>, isApproved: boolean): Promise<Response> {
  customerOf(c);
  const request = findRequest(c);
  expectVersion(request, await readBody(c, decision));
  // A decision moves the status on, so the same quote cannot be decided twice.
  if (request.status !== 'PENDING_CUSTOMER_APPROVAL') refuse(409, 'There is no quote to decide on.');
  // Kept apart from the status, which later steps overwrite, so that the approval is still known
  // once delivery is under way.
  request.isApproved = isApproved;
  request.status = isApproved ? 'APPROVED_BY_CUSTOMER' : 'REJECTED_BY_CUSTOMER';
  note(request, isApproved ? 'CUSTOMER_APPROVED_QUOTE' : 'CUSTOMER_REJECTED_QUOTE', c.var.world.clock);
  return c.json(requestRecord(request));
}

/** Carries an operator's action out and returns the name of its event. */
function carryOut(request: DirectRequest, change: z.infer<typeof step>): string {
  // Stands before the switch and so holds for all actions, cancelling included.
  if (isClosed(request)) refuse(409, 'The request is closed.');
  switch (change.action) {
    case 'under_review':
      request.status = 'UNDER_REVIEW';
      return 'REQUEST_UNDER_REVIEW';
    case 'quote': {
      const { baseQuoteAmountCents: baseMinor, overrideRuleType: type, quoteNotes: notes, ...fee } = change.payload;
      // An override applies to this quote and leaves the request's own rule as it was.
      const rule = type ? { type, value: fee.overrideRuleValue, currency: 'SYP' } : request.rule;
      // MANUAL takes the given fee and skips the rule: a base of 50000 with a manual fee of 4000
      // is shown as a total of 54000. For other types the manual fee is ignored.
      const feeMinor = type === 'MANUAL' ? fee.manualDeliveryFeeCents : feeOf(rule, baseMinor);
      request.quote = { baseMinor, feeMinor, notes };
      request.status = 'PENDING_CUSTOMER_APPROVAL';
      return 'QUOTE_PREPARED';
    }
    case 'status': {
      const { status } = change.payload;
      // Cancelling is possible without an approval; any other status needs one.
      const isOpen = status === 'CANCELLED' || request.isApproved;
      if (!isOpen) refuse(409, 'The customer has not approved the quote.');
      request.status = status;
      return `STATUS_${status}`;
    }
    case 'collect_cod':
      if (request.status !== 'DELIVERED') refuse(409, 'The request has not been delivered.');
      // Replaces an earlier amount and does not add to it. Zero counts as collected too, since
      // null is what marks cash as outstanding.
      request.collectedMinor = change.payload.amountCents;
      return 'COD_COLLECTED';
  }
}

/**
 * The order of the tests matters, as several can hold at once. An approved, delivered request is
 * COLLECTION_PENDING until its amount is recorded and COLLECTED after that, although its status is
 * still DELIVERED.
 */
function accountingStatus(request: DirectRequest): string {
  if (isClosed(request)) return 'CANCELLED';
  if (request.collectedMinor !== null) return 'COLLECTED';
  if (request.status === 'DELIVERED') return 'COLLECTION_PENDING';
  if (request.isApproved) return 'READY_FOR_COLLECTION';
  return request.quote ? 'AWAITING_CUSTOMER_APPROVAL' : 'PENDING_REVIEW';
}

function approvalState({ status, isApproved, quote }: DirectRequest): string {
  // A rejected request keeps its quote, so without this test it would appear as PENDING.
  if (status === 'REJECTED_BY_CUSTOMER') return 'REJECTED';
  if (isApproved) return 'APPROVED';
  return quote ? 'PENDING' : 'NOT_REQUESTED';
}

function requestRecord(request: DirectRequest) {
  // Holds back the tenant and the raw approval flag, and takes out the fields that are shown under
  // other names. Without a quote, the quote fields are absent and not null. A codCollectedCents of
  // 0 can mean nothing recorded or zero recorded; codCollectionStatus tells them apart.
  const { rule, quote, tenantId: _, isApproved: __, collectedMinor, ...shown } = request;
  return {
    ...shown,
    customerApprovalState: approvalState(request),
    accountingStatus: accountingStatus(request),
    codCollectionStatus: isClosed(request) ? 'CANCELLED' : collectedMinor === null ? 'EXPECTED' : 'COLLECTED',
    ...(quote && {
      baseQuoteAmountCents: quote.baseMinor,
      quotedDeliveryFeeCents: quote.feeMinor,
      quotedTotalCents: quote.baseMinor + quote.feeMinor,
      quoteNotes: quote.notes,
    }),
    codExpectedCents: dueMinor(request),
    codCollectedCents: collectedMinor ?? 0,
    quoteCurrency: 'SYP',
    defaultRuleSnapshot: rule,
  };
}

function settingsRecord(c: Context<SandboxEnv>) {
  const { rule, updatedAt } = c.var.world.requestSettings;
  // The updatedAt given here is what the next settings change must send as expectedUpdatedAt.
  return { defaultRule: rule, currency: rule.currency, updatedAt };
}
