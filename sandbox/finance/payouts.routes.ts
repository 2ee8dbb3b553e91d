/*
 * Plays a payout provider for stores: a merchant can refresh the account, add a currency,
 * disconnect it, and request or cancel payouts. The accounts live in the world, and the routes
 * change them in place. All routes but the refresh of a single payout go through ownAccount, which
 * finds the connected account of the merchant's store. providerPayoutsOf reads the same accounts
 * for other code and adds up what the open requests reserve.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { merchantStoreOf } from '../server/viewer.ts';
import type { World } from '../server/world.ts';

/** A store's account at a payout provider, and the payouts that the store has requested. */
export type PayoutAccount = {
  id: string;
  storeId: string;
  /**
   * Once this is false, the routes answer as if there were no account, but providerPayoutsOf still
   * shows it with its requests.
   */
  isConnected: boolean;
  primaryCurrencies: string[];
  syncedAt: string;
  /**
   * Requests are only added, never removed. The ids of new ones depend on that.
   */
  requests: PayoutRequest[];
};
type PayoutRequest = {
  id: string;
  amountMinor: string;
  currencyCode: string;
  requestedAt: string;
  /**
   * The only state a request can change to. Until then it reserves its amount and blocks
   * disconnecting.
   */
  isCanceled: boolean;
};

/**
 * Only one store starts with an account; for the others, ownAccount answers 404.
 */
export function createPayoutAccounts(now: string): PayoutAccount[] {
  const id = 'payout-account-1';
  return [{ id, storeId: 'store-yasmin', isConnected: true, primaryCurrencies: ['SYP'], syncedAt: now, requests: [] }];
}

const currencyBody = z.object({ currencyCode: z.string() });
/**
 * A whole number above zero without leading zeros, kept as text: 1500 passes, while 0, 015 and 1.5
 * do not.
 */
const requestBody = currencyBody.extend({ amountMinor: z.string().regex(/^[1-9]\d*$/) });

export const payouts = new Hono<SandboxEnv>()
  .post('/api/finance/v2/payout-account/refresh', (c) => {
    ownAccount(c).syncedAt = c.var.world.clock.text();
    return c.json({ ok: true });
  })
  .post('/api/finance/v2/payout-account/:id/primary', async (c) => {
    const { currencyCode } = await readBody(c, currencyBody);
    const account = ownAccount(c);
    // The set keeps the order and ignores a currency that is already there: SYP and then USD stay
    // two entries however often USD is sent.
    account.primaryCurrencies = [...new Set([...account.primaryCurrencies, currencyCode])];
    return c.json({ ok: true });
  })
  .post('/api/finance/v2/payout-account/:id/disconnect', (c) => {
    const account = ownAccount(c);
    if (account.requests.some(({ isCanceled }) => !isCanceled)) refuse(409, 'A payout is under way.');
    account.isConnected = false;
    return c.json({ ok: true });
  })
  .post('/api/finance/v2/payouts', async (c) => {
    const request = await readBody(c, requestBody);
    const { requests } = ownAccount(c);
    // Numbered by the length of the list. Canceled requests stay in it, so after canceling the
    // first one the next is still number 2.
    const id = `payout-request-${requests.length + 1}`;
    requests.push({ id, ...request, requestedAt: c.var.world.clock.text(), isCanceled: false });
    return c.json({ ok: true }, 201);
  })
  .post('/api/finance/v2/payouts/:id/refresh', (c) => {
    merchantStoreOf(c);
    return c.json({ ok: true });
  })
  .post('/api/finance/v2/payouts/:id/cancel', (c) => {
    const request = ownAccount(c).requests.find(({ id }) => id === c.req.param('id'));
    if (!request) return refuse(404, 'There is no such payout.');
    // Releases the reserved amount. Canceling again succeeds and changes nothing.
    request.isCanceled = true;
    return c.json({ ok: true });
  });

function ownAccount(c: Context<SandboxEnv>): PayoutAccount {
  const { id } = merchantStoreOf(c);
  const account = c.var.world.payoutAccounts.find(({ storeId, isConnected }) => storeId === id && isConnected);
  return account ?? refuse(404, 'There is no payout account.');
}

/**
 * The store's account at the payout provider, its requests and the amount reserved for them. Without such an account,
 * no requests.
 */
export function providerPayoutsOf({ payoutAccounts }: World, party: string | undefined) {
  // Unlike ownAccount, this accepts a disconnected account, so that its past requests stay
  // visible.
  const account = payoutAccounts.find(({ storeId }) => storeId === party);
  if (!account) return { reserved: 0, requests: [] };
  const { id, isConnected, primaryCurrencies, syncedAt, requests } = account;
  const destination = {
    provider: 'bemo',
    accountType: 'BANK_ACCOUNT',
    institutionName: 'Bemo Bank',
    maskedDestination: '•••• 4821',
  };
  // Amounts are stored as text and converted for the sum. With a canceled request of 500 and an
  // open one of 1200, 1200 is reserved.
  return {
    reserved: requests.reduce((sum, one) => sum + (one.isCanceled ? 0 : Number(one.amountMinor)), 0),
    requests: requests.map(({ isCanceled, ...request }) => ({
      ...request,
      destination,
      beneficiaryType: 'MERCHANT',
      status: isCanceled ? 'CANCELED' : 'REQUESTED',
      cancelAvailable: !isCanceled,
    })),
    providerAccount: {
      id,
      exists: isConnected,
      eligible: true,
      ...destination,
      verificationStatus: isConnected ? 'VERIFIED' : 'NOT_STARTED',
      payoutReady: isConnected,
      payoutsEnabled: isConnected,
      payoutRequestEnabled: isConnected,
      primaryCurrencies,
      supportedCurrencies: ['SYP', 'USD'],
      settlementCurrency: 'SYP',
      countryCode: 'SY',
      lastProviderSyncAt: syncedAt,
      capabilities: { supportsDestinationDisable: true },
      defaultDestination: true,
      requirementsDue: [],
      updateAvailable: false,
    },
  };
}
