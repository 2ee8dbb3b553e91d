/*
 * Tests the wallet's gateway through its routes, with people of several roles in a sandbox that is
 * new for each test. Where no request would bring about the starting point, the tests change the
 * sandbox's world directly: they switch orders to the wallet, stop it or move the clock. The
 * payout tests cross into the manual settlements, because an approved payout becomes a transfer
 * there and its recipient answers it there.
 */
import { centralCheckoutReady, centralGatewayAnswer } from '../../src/payments/centralGateway';
import { isLost, type Order } from '../orders/orders';
import { HOUR } from '../server/clock';
import { type Json, person } from '../server/inTests';
import { createSandbox, type Sandbox } from '../server/sandbox';
import { openCollection, paymentStatusOf } from './payments';

const CONSOLE = '/api/superadmin/finance/v2/sham-cash';
const WORKSPACE = '/api/finance/v2/sham-cash';

let sandbox: Sandbox;
beforeEach(() => {
  sandbox = createSandbox();
});

/**
 * The key is made once per call, so a command object that is sent twice repeats its key. Commands
 * for holds are written out instead, since their strict schemas take no key.
 */
const command = (action: string, fields: object = {}) => ({
  action,
  ...fields,
  idempotencyKey: `gateway:${crypto.randomUUID()}`,
});

test.each([
  ['customer', 'CUSTOMER', WORKSPACE],
  ['driver', 'DRIVER', WORKSPACE],
  ['merchant', 'MERCHANT', WORKSPACE],
  ['tenant', 'TENANT_ADMIN', WORKSPACE],
  ['superadmin', 'SUPERADMIN', CONSOLE],
])('%s reads a wallet that is ready, with what concerns them', async (name, role, path) => {
  const ask = await person(sandbox, name, role);
  const { body } = await ask(`GET ${path}`);
  const gateway = centralGatewayAnswer.parse(body);
  // The code's address is replaced by an https one, so the check does not depend on the address
  // that the sandbox gives.
  expect(centralCheckoutReady({ ...gateway, payment: { ...gateway.payment, receivingQrUrl: 'https://a.b/c' } })).toBe(
    true,
  );
  expect(gateway.collections.length).toBeGreaterThan(0);
  // The wallet itself is shown to superadmins alone, and the other roles get null.
  expect(gateway.wallet === null).toBe(role !== 'SUPERADMIN');
});

test('money on hold is not refunded before another superadmin has released it', async () => {
  const { world } = sandbox;
  // The order is lost already, so a refund is due as soon as its payment counts as paid.
  const order = world.orders.find((one) => one.paymentMethod === 'SHAM_CASH' && isLost(one)) as Order;
  const request = { customerId: order.customerId, idempotencyKey: '', requestBinding: '', bought: [] };
  const paid = openCollection(world, { ...request, mode: 'FULL_SHAM_CASH' }, [order]);
  // Marks the payment as paid by hand, without waiting for the wallet to verify a transfer.
  Object.assign(paid, { status: 'VERIFIED_PAID', verifiedAt: world.clock.text() });
  // A stopped wallet refunds nothing by itself.
  world.gateway.isStopped = true;

  const first = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const second = await person(sandbox, 'superadmin2', 'SUPERADMIN');
  const place = { action: 'PLACE_HOLD', entityType: 'ORDER', entityId: order.id, reason: 'Asked twice' };
  expect(await first(`POST ${CONSOLE}`, place)).toMatchObject({ status: 200 });
  // The id ends in 1 because nothing has been refunded on this order yet.
  const approve = command('APPROVE_REFUND', { refundId: `refund-${order.id}-1` });
  expect(await first(`POST ${CONSOLE}`, approve)).toMatchObject({ status: 409 });

  const release = { action: 'RELEASE_HOLD', holdId: world.gateway.holds[0]?.id, reason: 'Checked' };
  // The first superadmin has the right to manage holds and is refused just for having placed this
  // one.
  expect(await first(`POST ${CONSOLE}`, release)).toMatchObject({ status: 403 });
  expect(await second(`POST ${CONSOLE}`, release)).toMatchObject({ status: 200 });
  // Releasing the hold moves no money; the refund still needs its approval.
  expect(paymentStatusOf(order, world)).toBe('REFUND_PENDING');
  // The same command that got 409 above now succeeds, so a refusal does not use up its key. The
  // wallet is still stopped, which does not block an approved refund.
  expect(await first(`POST ${CONSOLE}`, approve)).toMatchObject({ status: 200 });
  expect(paymentStatusOf(order, world)).toBe('REFUNDED');
  // The payment has this one order, so refunding it refunds the whole payment.
  expect(paid.status).toBe('REFUNDED');
});

test.each(['EMERGENCY_STOP', 'DISCONNECT', 'ENQUEUE_RECONCILIATION'])(
  'a superadmin without rights is refused %s',
  async (action) => {
    const observer = await person(sandbox, 'superadmin-observer', 'SUPERADMIN');
    expect(await observer(`POST ${CONSOLE}`, command(action))).toMatchObject({ status: 403 });
    // The empty audit shows that the right is checked before anything is carried out or recorded.
    expect(sandbox.world.gateway).toMatchObject({ isStopped: false, isConnected: true, jobs: [], audit: [] });
  },
);

test('an operator offers only what the platform allows, and not on an old policy', async () => {
  const superadmin = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const tenant = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const allowed = { tenantId: 'tenant-damascus', allowedModes: ['FULL_SHAM_CASH'] };
  await superadmin(`POST ${CONSOLE}`, command('SET_TENANT_POLICY', allowed));

  const prefer = (mode: string, expectedPolicyUpdatedAt?: string) =>
    tenant(`POST ${WORKSPACE}`, { action: 'SET_COLLECTION_MODES', selectedModes: [mode], expectedPolicyUpdatedAt });
  // The mode is allowed, but the request does not name the time that the superadmin's change has
  // set, so it counts as outdated.
  expect(await prefer('FULL_SHAM_CASH')).toMatchObject({ status: 409 });
  const { policyUpdatedAt } = (await tenant(`GET ${WORKSPACE}`)).body.collectionPolicy;
  // With the right time, the mode itself is what gets refused. The refusal leaves the policy's
  // time as it was, so the next request can use it again.
  expect(await prefer('SHAM_CASH_PRODUCTS_CASH_DELIVERY', policyUpdatedAt)).toMatchObject({ status: 422 });
  expect(await prefer('FULL_SHAM_CASH', policyUpdatedAt)).toMatchObject({ status: 200 });
});

test('a payout that the platform has approved is a transfer that the store can confirm, and is not paid again', async () => {
  const { world } = sandbox;
  // Payouts come from orders paid by wallet, so all orders are switched to it to give the merchant
  // one that awaits approval.
  for (const order of world.orders) order.paymentMethod = 'SHAM_CASH';
  const superadmin = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const payouts = async () => (await merchant(`GET ${WORKSPACE}`)).body.payouts;
  const [waiting] = (await payouts()).filter(({ status }: Json) => status === 'AWAITING_APPROVAL');
  const approve = command('APPROVE_PAYOUT', { payoutId: waiting.id });
  expect(await superadmin(`POST ${CONSOLE}`, approve)).toMatchObject({ status: 200 });

  // A first payout's id is its statement's id with a prefix, which leads back to the statement.
  const statementId = waiting.id.replace('payout-', '');
  const { position } = (await merchant(`GET /api/finance/v2/manual-settlements/${statementId}`)).body;
  // The approved amount has been reported in full but not confirmed: all of it is pending, and
  // nothing is left for the operator to pay by hand.
  expect(position).toMatchObject({ pendingReportedMinor: waiting.amountMinor, unreportedMinor: '0' });
  expect(await payouts()).toContainEqual(expect.objectContaining({ id: waiting.id, status: 'COMPLETED' }));
});

test('the record of a payout stays the same while nothing happens, as nobody could approve one that changes', async () => {
  const superadmin = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const { payouts } = (await superadmin(`GET ${CONSOLE}`)).body;
  // Moves the clock by a second and changes nothing else, so a value taken from the present time
  // would show up as a difference.
  sandbox.world.clock.moveBy(1000);
  expect((await superadmin(`GET ${CONSOLE}`)).body.payouts).toEqual(payouts);
});

test('a payout pays what the operator has not paid by hand, and is void once that is the whole statement', async () => {
  const { world } = sandbox;
  for (const order of world.orders) order.paymentMethod = 'SHAM_CASH';
  const superadmin = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const operator = await person(sandbox, 'tenant', 'TENANT_ADMIN');
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const payouts = async () => (await merchant(`GET ${WORKSPACE}`)).body.payouts;
  const { id, amountMinor } = (await payouts()).find(({ status }: Json) => status === 'AWAITING_APPROVAL');
  const now = async () => (await payouts()).find((payout: Json) => payout.id === id);

  const statements = '/api/finance/v2/manual-settlements';
  const statementId = id.replace('payout-', '');
  await operator(`POST ${statements}/prepare`, { statementId });
  // Reports by hand exactly what the payout would have paid, which leaves nothing for the wallet.
  const transfer = {
    allocations: [{ statementId, amountMinor }],
    currency: 'SYP',
    method: 'CASH_HANDOVER',
    receivingAccountId: null,
    paymentReference: 'R-1',
    idempotencyKey: 'report:0123456789',
  };
  expect(await operator(`POST ${statements}/transfers`, transfer)).toMatchObject({ status: 201 });
  // The void payout keeps its amount instead of dropping to 0.
  expect(await now()).toMatchObject({ status: 'VOIDED', amountMinor });
  expect(await superadmin(`POST ${CONSOLE}`, command('APPROVE_PAYOUT', { payoutId: id }))).toMatchObject({
    status: 409,
  });

  const receipt = {
    reportId: `${statementId}-transfer-1`,
    action: 'REJECT',
    reason: 'Nothing has come',
    actualCurrency: 'SYP',
    actualTotalMinor: amountMinor,
    receivingAccountId: null,
    idempotencyKey: 'receipt:0123456789',
  };
  expect(await merchant(`POST ${statements}/receipts`, receipt)).toMatchObject({ status: 200 });
  // The rejected transfer no longer counts as paid, so the payout comes back under the same id and
  // with the full amount.
  expect(await now()).toMatchObject({ status: 'AWAITING_APPROVAL', amountMinor });

  const allocations = [{ statementId, amountMinor: '100' }];
  // A second report needs its own reference and key, or it would look like a repeat of the first.
  const part = { ...transfer, allocations, paymentReference: 'R-2', idempotencyKey: 'report:9876543210' };
  expect(await operator(`POST ${statements}/transfers`, part)).toMatchObject({ status: 201 });
  // The payout shrinks by what was paid by hand: 5000 would become 4900. The subtraction turns the
  // string amount into a number, hence the conversion back.
  expect(await now()).toMatchObject({ status: 'AWAITING_APPROVAL', amountMinor: String(amountMinor - 100) });
});

test('a payout that has not arrived awaits approval again, and a disputed one does once it has come back', async () => {
  const { world } = sandbox;
  for (const order of world.orders) order.paymentMethod = 'SHAM_CASH';
  const superadmin = await person(sandbox, 'superadmin', 'SUPERADMIN');
  const merchant = await person(sandbox, 'merchant', 'MERCHANT');
  const payouts = async (): Promise<Json[]> => (await merchant(`GET ${WORKSPACE}`)).body.payouts;
  const { id, amountMinor } = (await payouts()).find(({ status }) => status === 'AWAITING_APPROVAL');
  // Later attempts add "-2" and "-3" to the first id, so the prefix finds the whole series. The
  // newest comes first.
  const own = async () => (await payouts()).filter((payout) => payout.id.startsWith(id)).map(({ status }) => status);
  const approveAndAnswer = async (payoutId: string, action: string) => {
    expect(await superadmin(`POST ${CONSOLE}`, command('APPROVE_PAYOUT', { payoutId }))).toMatchObject({ status: 200 });
    // The payout's own id serves as the id of the report, since approval has made it a transfer of
    // the statement.
    const receipt = { reportId: payoutId, action, reason: 'Nothing has come', receivingAccountId: null };
    const amount = { actualCurrency: 'SYP', actualTotalMinor: amountMinor };
    const body = { ...receipt, ...amount, idempotencyKey: `receipt:${payoutId}` };
    expect(await merchant('POST /api/finance/v2/manual-settlements/receipts', body)).toMatchObject({ status: 200 });
  };

  await approveAndAnswer(id, 'REJECT');
  // The rejected payout stays as FAILED, and a new one for the same money waits under the id that
  // ends in "-2".
  expect(await own()).toEqual(['AWAITING_APPROVAL', 'FAILED']);
  await approveAndAnswer(`${id}-2`, 'DISPUTE');
  // While the dispute is open, no new payout is offered, as the money might still arrive and would
  // then be paid twice.
  expect(await own()).toEqual(['DISPUTED', 'FAILED']);
  const confirmAll = `POST /api/merchant/settlements/${id.replace('payout-', '')}/confirm`;
  // The merchant cannot confirm the whole settlement either while a transfer in it is disputed.
  expect(await merchant(confirmAll)).toMatchObject({ status: 409 });
  world.clock.moveBy(HOUR);
  // After an hour the disputed money has come back: that payout counts as FAILED, and a third one
  // awaits approval.
  expect(await own()).toEqual(['AWAITING_APPROVAL', 'FAILED', 'FAILED']);
  await approveAndAnswer(`${id}-3`, 'CONFIRM');
  expect(await own()).toEqual(['COMPLETED', 'FAILED', 'FAILED']);
});
