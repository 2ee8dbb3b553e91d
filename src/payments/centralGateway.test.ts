/*
 * Tests the schema that guards the wallet's record, and the small decisions that are built on it:
 * whether checkout is open, which roles may enter, which payout limits are valid and when a payout
 * may still be approved. The fixtures below form one valid record, and the tests spread a single
 * change over it, so that a refusal can be traced to that change. Nothing is rendered or sent.
 */
import { centralCheckoutReady, centralGatewayAnswer, gatewayRole } from './centralGateway';
import { isBeyondApproval } from './centralGatewayActions';
import { gatewaySecurityPolicySchema } from './securityPolicy';

const wallet = {
  id: 'wallet-1',
  nickname: 'Main',
  holderName: 'NOLTO',
  receivingIdentifier: 'W-1',
  currencyCodes: ['SYP'],
  receivingQrUrl: null,
  ownershipStatus: 'VERIFIED',
  connectionStatus: 'CONNECTED',
  lastSyncAt: null,
};
/**
 * Amounts are text in minor units. The leading zeros of `amountMinor` survive parsing, since the
 * first test expects this same text back.
 */
const collection = {
  id: 'collection-1',
  reference: 'SC-1',
  status: 'AWAITING_PAYMENT',
  currencyCode: 'SYP',
  amountMinor: '00150050',
  cashDueMinor: '0',
  expiresAt: null,
  verifiedAt: null,
  createdAt: '2026-05-01T10:00:00Z',
  orders: [{ orderId: 'order-1', tenantId: 't', merchantId: 'm', electronicMinor: '150050', cashMinor: '0' }],
};
/**
 * Paying out is not ready here on purpose: checkout must count as open all the same. The odd
 * `receivingAccounts` show that the schema accepts entries of any shape there.
 */
const gateway = {
  contract: 'nolto_central_sham_cash_v1',
  role: 'tenant',
  centralCollection: true,
  recipient: 'NOLTO_PLATFORM',
  readiness: {
    walletConfigured: true,
    connectionAvailable: true,
    incomingVerificationReady: true,
    checkoutAvailable: true,
    outgoingPayoutReady: false,
    realMoneyAuthorized: true,
    reasons: ['PAYOUT_CAPABILITY_UNPROVEN'],
  },
  payment: {
    available: true,
    reason: null,
    receivingAccount: { holderName: 'NOLTO', receivingIdentifier: 'W-1' },
    receivingQrUrl: 'https://pay.example/qr.png',
  },
  wallet: null,
  summary: { collections: 1, incomingUnmatched: 0, payoutsUnknown: 0, pendingJobs: 0 },
  collections: [collection],
  payouts: [],
  receivingAccounts: [7, { anything: true }],
};

test('a record keeps what is known and drops the rest, such as a payment that is listed twice', () => {
  // Unknown keys are stripped at both levels, `refunds: null` reads as absent, and the two
  // collections share an id, so one remains.
  const extra = { ...gateway, secret: 'x', refunds: null, collections: [{ ...collection, secret: 'x' }, collection] };
  expect(centralGatewayAnswer.parse(extra)).toEqual(gateway);
});

// The wallet may be null but not left out: `undefined` fails, while the fixture's null passes.
test.each([
  ['another contract', { contract: 'nolto_central_sham_cash_v2' }],
  ['a wallet of somebody else', { recipient: 'MERCHANT' }],
  ['no word about the wallet', { wallet: undefined }],
  ['an amount as a number', { collections: [{ ...collection, amountMinor: 150050 }] }],
  ['an amount with a point', { collections: [{ ...collection, amountMinor: '1500.50' }] }],
  ['a negative amount', { collections: [{ ...collection, cashDueMinor: '-1' }] }],
  ['an unknown currency', { collections: [{ ...collection, currencyCode: 'EUR' }] }],
])('%s refuses the whole record', (_, change) => {
  expect(() => centralGatewayAnswer.parse({ ...gateway, ...change })).toThrow();
});

test('a customer never gets to see the wallet itself', () => {
  expect(centralGatewayAnswer.parse({ ...gateway, wallet }).wallet).toEqual(wallet);
  // The role is compared without regard to case, so `Customer` cannot slip past the check.
  expect(() => centralGatewayAnswer.parse({ ...gateway, wallet, role: 'Customer' })).toThrow('PRIVATE_WALLET_EXPOSED');
});

test('customers are sent to pay only when their money can be received and recognised', () => {
  // Each change has to pass the schema first, so a false here means a well-formed record that is
  // not ready.
  const isReady = (change: object = {}) => centralCheckoutReady(centralGatewayAnswer.parse({ ...gateway, ...change }));
  const { readiness, payment } = gateway;
  expect(isReady()).toBe(true);
  expect(isReady({ readiness: { ...readiness, incomingVerificationReady: false } })).toBe(false);
  expect(isReady({ payment: { ...payment, receivingAccount: null } })).toBe(false);
  // For the schema this address is plain text. It is the check of the QR code that turns it down.
  expect(isReady({ payment: { ...payment, receivingQrUrl: 'http://pay.example/qr.png' } })).toBe(false);
  expect(centralCheckoutReady(undefined)).toBe(false);
});

test('the wallet is open to five roles, by their exact names', () => {
  const roles = ['superadmin', 'tenant', 'merchant', 'driver', 'customer', 'support', 'TENANT', '', undefined];
  expect(roles.filter(gatewayRole)).toEqual(['superadmin', 'tenant', 'merchant', 'driver', 'customer']);
});

// Most rows lie one step outside a bound: 18 digits pass and 19 do not, 59 minutes fall short of
// 60, and 301 seconds exceed 300.
test.each([
  [{}, true],
  [{ limit: '9'.repeat(18) }, true],
  [{ limit: '9'.repeat(19) }, false],
  [{ limit: '0' }, false],
  [{ limit: '0100' }, false],
  [{ recipientCoolingMinutes: 59 }, false],
  [{ recipientCoolingMinutes: 60.5 }, false],
  [{ balanceFreshnessSeconds: 301 }, false],
  [{ velocityWindowSeconds: 86_401 }, false],
])('limits for payouts with %j are accepted: %s', ({ limit = '100', ...change }: Record<string, unknown>, accepted) => {
  // `limit` fills all three amounts of the currency, and whatever else a row names replaces the
  // valid default through the spread at the end.
  const policy = {
    currencyLimits: {
      SYP: { dualApprovalThresholdMinor: limit, maxPayoutMinor: limit, maxWindowAmountMinor: limit },
    },
    recipientCoolingMinutes: 60,
    balanceFreshnessSeconds: 300,
    velocityWindowSeconds: 86_400,
    ...change,
  };
  expect(gatewaySecurityPolicySchema.safeParse(policy).success).toBe(accepted);
});

test('limits for payouts are read from numbers as text, and invalid ones refuse nothing else', () => {
  const read = (securityPolicy: object) =>
    centralGatewayAnswer.parse({ ...gateway, wallet: { ...wallet, securityPolicy } }).wallet?.securityPolicy;
  const policy = {
    currencyLimits: {},
    recipientCoolingMinutes: 60,
    balanceFreshnessSeconds: 300,
    velocityWindowSeconds: 86_400,
  };
  expect(read({ ...policy, recipientCoolingMinutes: '60' })).toEqual(policy);
  // Reading undefined also proves that parsing did not throw: the wallet and the rest of the
  // record survive a bad policy.
  expect(read({ ...policy, recipientCoolingMinutes: 59 })).toBeUndefined();
});

test('a payout is approved only while nothing has been sent for it, or what was sent has failed', () => {
  const statuses = ['AWAITING_APPROVAL', 'FAILED', 'SUBMITTED', 'UNKNOWN', 'DISPUTED', 'COMPLETED', 'VOIDED'];
  expect(statuses.filter((status) => !isBeyondApproval(status))).toEqual(['AWAITING_APPROVAL', 'FAILED']);
});
