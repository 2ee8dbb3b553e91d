/*
 * Serves the accounts on which operators, stores and drivers receive money, and keeps them in the
 * world's list. Every route first works out from the caller's role for whom it acts, and what it
 * may see or change follows from that owner. Owners register and edit their accounts, and an
 * operator approves those of its stores and drivers. An edit takes the approval away, and a new
 * receiving address leads to a new account. Edits and reviews must name the `updatedAt` that the
 * caller last saw.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type {
  ManualAccountCapabilitiesAnswer,
  ManualReceivingAccountDetailAnswer,
} from '../../src/payments/receivingAccounts/receivingAccounts.ts';
import { permissionsOf } from '../accounts/rights.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { driverOf, merchantStoreOf, tenantIdOf } from '../server/viewer.ts';
import { maskedDestination, type ReceivingAccount, recordEvent } from './receivingAccounts.ts';

const PAGE = 20;

/**
 * Trimming comes before the length checks, so a text of nothing but spaces is refused as empty.
 */
const line = (longest: number) => z.string().trim().min(1).max(longest);
const reason = z.string().trim().min(8).max(500);
const idempotencyKey = z.string().min(16);
/**
 * Unknown keys fail the request instead of being dropped, and the two schemas extended from this
 * one keep that rule.
 */
const details = z.strictObject({
  displayName: line(120),
  accountHolderName: line(120),
  receivingAddress: line(160),
  receivingQrUrl: z.url().max(2048).nullish(),
  receivingInstructions: line(1000).optional(),
  bankName: line(120).optional(),
  bankAccountNumber: line(160).optional(),
  iban: line(64).optional(),
  branchDetails: line(300).optional(),
  idempotencyKey,
});
const newAccount = details.extend({
  method: z.enum(['SHAM_CASH', 'BANK_TRANSFER']),
  currency: z.enum(['SYP', 'USD']),
});
/**
 * Method and currency are missing on purpose of the schema's strictness: sending them with an edit
 * is refused, so an account keeps both for good.
 */
const changedAccount = details.extend({ expectedUpdatedAt: z.string(), reason });
const review = z.strictObject({
  action: z.enum(['VERIFY', 'PRIMARY', 'DISABLE']),
  expectedUpdatedAt: z.string(),
  reason,
  idempotencyKey,
});

export const receivingAccounts = new Hono<SandboxEnv>()
  .get('/api/finance/v2/manual-accounts/capabilities', (c) => {
    const { canManage } = viewerOfAccounts(c);
    const answer = { accountsEnabled: true, encryptionReady: true, canManageAccounts: canManage };
    return c.json(answer satisfies ManualAccountCapabilitiesAnswer);
  })

  .get('/api/finance/v2/manual-accounts', (c) => {
    const { owner, tenantId, canManage } = viewerOfAccounts(c);
    // The flag has an effect for operators only. It widens the list from the operator's own
    // accounts to those of its stores and drivers too; others still get just their own.
    const isReview = c.req.query('review') === 'true' && owner.type === 'TENANT';
    const seen = c.var.world.receivingAccounts.filter((account) =>
      isReview ? account.tenantId === tenantId : account.owner.id === owner.id,
    );
    // The cursor is an offset, and a missing or unreadable one starts at 0. With 45 accounts the
    // pages give the cursors 20, 40 and then null.
    const from = Number(c.req.query('cursor')) || 0;
    const accounts = seen.slice(from, from + PAGE).map((account) => recordOf(account, c));
    return c.json({ accounts, canManage, nextCursor: seen.length > from + PAGE ? String(from + PAGE) : null });
  })

  .get('/api/finance/v2/manual-accounts/:id', (c) => {
    const account = findAccount(c);
    const record = recordOf(account, c);
    return c.json({
      account: record,
      details: account.details,
      history: account.history,
    } satisfies ManualReceivingAccountDetailAnswer);
  })

  .post('/api/finance/v2/manual-accounts', async (c) => {
    const { owner, tenantId } = managerOf(c);
    const { method, currency, ...body } = await readBody(c, newAccount);
    return c.json({ id: register(c, { owner, tenantId, method, currency, ...contentOf(body) }).id }, 201);
  })

  .patch('/api/finance/v2/manual-accounts/:id', async (c) => {
    const account = findAccount(c);
    const { expectedUpdatedAt, reason, ...body } = await readBody(c, changedAccount);
    // All checks come before the first assignment, so a refused edit leaves the account as it was.
    requireOwn(account, c);
    requireCurrent(account, expectedUpdatedAt);
    const changed = contentOf(body);
    if (changed.details.receivingAddress === account.details.receivingAddress) {
      // Even a new display name costs the approval and the primary place. The details are replaced
      // as a whole, so an optional field left out of the request is gone afterwards.
      Object.assign(account, changed, { isVerified: false, isPrimary: false });
      recordEvent(account, c.var.world, 'MANUAL_RECEIVING_ACCOUNT_EDITED', reason);
      return c.json({ id: account.id });
    }
    // The old account stays, as earlier transfers refer to it.
    Object.assign(account, { isActive: false, isPrimary: false });
    recordEvent(account, c.var.world, 'MANUAL_RECEIVING_ACCOUNT_EDIT_REPLACED', reason);
    // `register` picks its fields by name, so the old id, flags and history in the spread are not
    // carried over. The caller gets a new id and has to go on with that one.
    return c.json({ id: register(c, { ...account, ...changed }).id });
  })

  .post('/api/finance/v2/manual-accounts/:id/review', async (c) => {
    const { world } = c.var;
    const account = findAccount(c);
    const { action, expectedUpdatedAt, reason } = await readBody(c, review);
    // Approval is kept from the owner, while the other two actions are kept for the owner. An
    // account that is already approved is refused here as well.
    if (action === 'VERIFY' && !mayVerify(account, c)) refuse(403, 'Somebody else has to approve this account.');
    if (action !== 'VERIFY') requireOwn(account, c);
    requireCurrent(account, expectedUpdatedAt);
    if (action === 'VERIFY') account.isVerified = true;
    if (action === 'DISABLE') Object.assign(account, { isActive: false, isPrimary: false });
    if (action === 'PRIMARY') {
      if (!account.isVerified || !account.isActive) refuse(409, 'This account is not approved.');
      const { owner, currency } = account;
      const siblings = world.receivingAccounts.filter((one) => one.owner.id === owner.id && one.currency === currency);
      // One pass sets the chosen account and clears the rest, so an owner has at most one primary
      // account per currency. The method plays no part: a bank account in SYP displaces a wallet
      // in SYP, but not one in USD.
      for (const one of siblings) one.isPrimary = one === account;
    }
    recordEvent(account, world, `MANUAL_RECEIVING_ACCOUNT_${action}`, reason);
    return c.json({ success: true });
  });

function viewerOfAccounts(c: Context<SandboxEnv>) {
  const { account } = caller(c);
  if (account.role === 'MERCHANT') {
    const { id, tenantId } = merchantStoreOf(c);
    return { owner: { type: 'MERCHANT' as const, id }, tenantId, canManage: true };
  }
  if (account.role === 'DRIVER') {
    const { id, tenantId } = driverOf(c);
    return { owner: { type: 'DRIVER' as const, id }, tenantId, canManage: true };
  }
  // Every role besides store and driver acts for an operator. It may look without
  // `manage:finance`, but not change anything.
  const tenantId = tenantIdOf(c, 'view:billing');
  const canManage = permissionsOf(account).includes('manage:finance');
  return { owner: { type: 'TENANT' as const, id: tenantId }, tenantId, canManage };
}

function managerOf(c: Context<SandboxEnv>) {
  const viewer = viewerOfAccounts(c);
  return viewer.canManage ? viewer : refuse(403, 'This account may not do that.');
}

function findAccount(c: Context<SandboxEnv>): ReceivingAccount {
  const { owner, tenantId } = viewerOfAccounts(c);
  const found = c.var.world.receivingAccounts.find(({ id }) => id === c.req.param('id'));
  // An account of somebody else gives the same 404 as an unknown id, so the answer doesn't tell
  // whether it exists.
  const isSeen = found?.owner.id === owner.id || (owner.type === 'TENANT' && found?.tenantId === tenantId);
  return found && isSeen ? found : refuse(404, 'There is no such account.');
}

/**
 * Only ids are compared, not the types of owner, so stores, drivers and operators must not share
 * an id.
 */
const isOwn = ({ owner }: ReceivingAccount, c: Context<SandboxEnv>) => {
  const viewer = viewerOfAccounts(c);
  return viewer.canManage && viewer.owner.id === owner.id;
};

function requireOwn(account: ReceivingAccount, c: Context<SandboxEnv>): void {
  if (!isOwn(account, c)) refuse(403, 'This account belongs to somebody else.');
  if (!account.isActive) refuse(409, 'This account is no longer used.');
}

/**
 * An operator's own accounts can't be approved this way, whatever its rights. The tenant is not
 * compared here, so callers must pass an account that the viewer may see.
 */
function mayVerify({ owner, isVerified }: ReceivingAccount, c: Context<SandboxEnv>): boolean {
  const viewer = viewerOfAccounts(c);
  return !isVerified && viewer.canManage && viewer.owner.type === 'TENANT' && owner.type !== 'TENANT';
}

/**
 * The texts must be identical; the same moment written in another format counts as a change.
 */
function requireCurrent({ updatedAt }: ReceivingAccount, expected: string): void {
  if (updatedAt !== expected) refuse(409, 'The account has changed meanwhile.');
}

/**
 * Keeps the request's key and the bank account number out of the stored details.
 */
function contentOf({ displayName, idempotencyKey: _, bankAccountNumber: __, ...rest }: z.infer<typeof details>) {
  return { displayName, details: rest };
}

/**
 * A whole account fits this type too, which the edit route relies on when it replaces one.
 */
type NewAccount = Pick<ReceivingAccount, 'owner' | 'tenantId' | 'method' | 'currency' | 'displayName' | 'details'>;

function register(c: Context<SandboxEnv>, content: NewAccount): ReceivingAccount {
  const { world } = c.var;
  const { owner, tenantId, method, currency, displayName, details } = content;
  const account: ReceivingAccount = {
    owner,
    tenantId,
    method,
    currency,
    displayName,
    details,
    id: `account-${crypto.randomUUID()}`,
    isVerified: false,
    isActive: true,
    isPrimary: false,
    updatedAt: world.clock.text(),
    history: [],
  };
  recordEvent(account, world, 'MANUAL_RECEIVING_ACCOUNT_REGISTERED');
  // Added at the front, so the newest account opens the first page.
  world.receivingAccounts.unshift(account);
  return account;
}

/**
 * Carries only the masked destination. The last two flags depend on the viewer, so the same
 * account can give different records to its store and its operator.
 */
function recordOf(account: ReceivingAccount, c: Context<SandboxEnv>) {
  const { id, currency, displayName, owner, method, details, isVerified, isActive, isPrimary, updatedAt } = account;
  return {
    id,
    currency,
    displayName,
    updatedAt,
    ownerType: owner.type,
    maskedDestination: maskedDestination(account),
    bankName: details.bankName,
    accountHolderName: details.accountHolderName,
    provider: method === 'SHAM_CASH' ? ('sham_cash_manual' as const) : ('bank_transfer_manual' as const),
    verificationStatus: isVerified ? 'MANUALLY_VERIFIED' : 'PENDING_REVIEW',
    active: isActive,
    primary: isPrimary,
    canManage: isOwn(account, c),
    canVerify: mayVerify(account, c),
  };
}
