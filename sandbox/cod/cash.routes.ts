/*
 * Keeps account of the cash that an operator's drivers collect and hand over in batches. An order
 * counts as held by its driver until `closingBatch` finds a batch for it. `openBatch` gathers held
 * orders of one driver into a batch with a PIN and a token, and the receive route checks the
 * receiver, records the counted amount and leaves the batch waiting for the driver's confirmation.
 * The handlers change the policy, points and batches of the operator's `CashNetwork` in place.
 * Records for the client are built anew for each answer, with amounts in minor units written as
 * text.
 */
import { type Context, Hono } from 'hono';
import { z } from 'zod';
import type { Account } from '../accounts/accounts.ts';
import { deliveredAt, type Order } from '../orders/orders.ts';
import { cashDueOf } from '../payments/payments.ts';
import { DAY } from '../server/clock.ts';
import { caller, readBody, refuse, type SandboxEnv } from '../server/requests.ts';
import { tenantIdOf } from '../server/viewer.ts';
import {
  type Batch,
  type CashNetwork,
  type CashPoint,
  cashNetworkOf,
  cashOrders,
  closingBatch,
  expectedIn,
  isOpen,
  sumOf,
} from './cash.ts';

const id = z.string().trim().min(1).max(191);
/**
 * Zero is allowed, so a receiver can also record that no money came.
 */
const minor = z.int().nonnegative();
const byCurrency = z.strictObject({ SYP: minor.optional(), USD: minor.optional() });
/**
 * From 00:00 to 23:59, with both digits of the hour. `isOpenNow` compares these times as text,
 * which only works at a fixed width.
 */
const time = z.string().regex(/^([01]\d|2[0-3]):[0-5]\d$/);
/**
 * Every field is required, because the route puts the body in place of the whole old policy.
 */
const policy = z.strictObject({
  directDepositPriority: z.boolean(),
  cashPointNetworkEnabled: z.boolean(),
  tenantOfficeFallback: z.boolean(),
  endOfShiftRequired: z.boolean(),
  maxCustodyAgeMinutes: z.int().min(15).max(10_080),
  thresholdByCurrency: byCurrency,
  dailyCutoffLocalTime: time.nullable(),
  blockNewCodAssignmentsWhenDue: z.boolean(),
});
const optionalId = id.nullable().optional();
const newPoint = z.strictObject({
  type: id,
  name: z.string().trim().min(1).max(200),
  governorateId: optionalId,
  cityId: optionalId,
  zoneId: optionalId,
  notes: z.string().max(2000).nullable().optional(),
  address: z.string().max(1000).nullable().optional(),
  latitude: z.number().min(-90).max(90).nullable().optional(),
  longitude: z.number().min(-180).max(180).nullable().optional(),
  openingHours: z.record(z.string(), z.array(z.tuple([time, time])).max(8)).optional(),
  acceptedCurrencies: z
    .array(z.enum(['SYP', 'USD']))
    .min(1)
    .max(2),
  capacityByCurrency: byCurrency.optional(),
  authorizedCashierIds: z.array(id).max(100).optional(),
  active: z.boolean().optional(),
  priority: z.int().min(0).max(10_000).optional(),
});
/**
 * A field that is left out keeps its old value, while null, where the field allows it, overwrites
 * it.
 */
const pointChange = newPoint.partial().extend({ expectedUpdatedAt: z.iso.datetime() });
const newBatch = z.strictObject({
  driverId: id,
  currencyCode: z.enum(['SYP', 'USD']),
  cashPointId: id,
  receiptReference: z.string().trim().min(1).max(1000).optional(),
  orderIds: z.array(id).min(1).max(500).optional(),
});
/**
 * Both codes are optional here, since one of them is enough. The route checks that one fits.
 */
const receipt = z.strictObject({
  handoverToken: z.string().trim().min(24).max(512).optional(),
  pin: z
    .string()
    .regex(/^\d{6}$/)
    .optional(),
  actualMinor: minor,
  receiptReference: z.string().trim().max(1000).optional(),
});

/**
 * At points of these types `openBatch` asks for the reference of the deposit.
 */
const DEPOSITS = ['BANK_DEPOSIT', 'WALLET_PROVIDER'];
const LATEST = 200;
/** How long cash that was handed over stays in the list. */
const SHOWN_AFTERWARDS = 7 * DAY;

/** The cash that drivers have collected, and how it gets to the operator. */
export const cashNetwork = new Hono<SandboxEnv>()
  .get('/api/tenant/cod/overview', (c) => {
    const network = networkOf(c);
    const { world } = c.var;
    const orders = ownCashOrders(c);
    // The time runs from the delivery, not from the handover. Cash that is still held stays in the
    // list however old it is, and an order without a delivery time is listed only while it is
    // held.
    const since = world.clock.now() - SHOWN_AFTERWARDS;
    return c.json({
      policy: network.policy,
      cashPoints: network.points.map((point) => pointRecord(point, c)),
      batches: network.batches
        .toSorted((one, other) => other.createdAt.localeCompare(one.createdAt))
        .slice(0, LATEST)
        .map((batch) => batchRecord(batch, c)),
      heldByCurrency: [
        {
          currencyCode: 'SYP',
          heldMinor: String(
            sumOf(
              orders.filter((order) => isHeld(network, order)),
              world,
            ),
          ),
        },
      ],
      custodyOrders: orders
        .filter((order) => isHeld(network, order) || Date.parse(deliveredAt(order) ?? '') > since)
        .map((order) => custodyRecord(network, order, cashDueOf(order, world))),
    });
  })

  .patch('/api/tenant/cod/policy', async (c) => {
    const network = networkOf(c, 'configure');
    // If the body cannot be read and `readBody` throws, the old policy stays in force.
    network.policy = await readBody(c, policy);
    return c.json({ policy: network.policy });
  })

  .get('/api/tenant/cod/cashiers', (c) => {
    const { q = '', page = '1', pageSize = '20' } = c.req.query();
    const staff = staffOf(c).filter(({ name }) => name.includes(q));
    const size = Number(pageSize);
    // Pages count from 1: page 2 with a size of 20 starts at index 20 and ends before 40. The
    // total in the answer counts all the matching staff, not just this page.
    const start = (Number(page) - 1) * size;
    const items = staff.slice(start, start + size).map(({ id: staffId, name }) => ({ id: staffId, name }));
    return c.json({ items, total: staff.length, page: Number(page), pageSize: size });
  })

  .post('/api/tenant/cod/cash-points', async (c) => {
    const network = networkOf(c, 'configure');
    const body = await readBody(c, newPoint);
    requireStaff(c, body.authorizedCashierIds);
    // The body comes after the defaults so that it can override them, and before `updatedAt`,
    // which is set here. It cannot replace the `id`, because the strict schema refuses unknown
    // fields.
    const point: CashPoint = {
      id: `point-${crypto.randomUUID()}`,
      authorizedCashierIds: [],
      active: true,
      priority: 100,
      ...body,
      updatedAt: c.var.world.clock.text(),
    };
    network.points.push(point);
    return c.json(pointRecord(point, c));
  })
  .patch('/api/tenant/cod/cash-points/:id', async (c) => {
    const network = networkOf(c, 'configure');
    const { expectedUpdatedAt, ...body } = await readBody(c, pointChange);
    const point = network.points.find((one) => one.id === c.req.param('id')) ?? refuse(404, 'There is no such point.');
    // Compared after the body has been read, with no await before the assignment, so no other
    // change can slip in between.
    if (point.updatedAt !== expectedUpdatedAt) refuse(409, 'The point has changed.');
    requireStaff(c, body.authorizedCashierIds);
    Object.assign(point, body, { updatedAt: c.var.world.clock.version(point.updatedAt) });
    return c.json(pointRecord(point, c));
  })

  .post('/api/tenant/cod/remittance-batches', async (c) => {
    const network = networkOf(c);
    const body = await readBody(c, newBatch);
    // `openBatch` only checks and builds. It runs without an await up to the push, so two requests
    // at the same time cannot both find the driver without an open batch.
    const batch = openBatch(c, network, body);
    network.batches.push(batch);
    // `batchRecord` leaves out the PIN and the token, so they are added here for the one who opens
    // the batch.
    return c.json({
      batch: batchRecord(batch, c),
      handoverPin: batch.pin,
      handoverToken: batch.token,
      qrPayload: JSON.stringify({ type: 'NOLTO_COD_REMITTANCE', batchId: batch.id, token: batch.token }),
    });
  })
  .post('/api/tenant/cod/remittance-batches/:id/receive', async (c) => {
    const network = networkOf(c);
    const { pin, handoverToken, actualMinor, receiptReference } = await readBody(c, receipt);
    const batch = network.batches.find((one) => one.id === c.req.param('id')) ?? refuse(404, 'There is no such batch.');
    const point = network.points.find((one) => one.id === batch.cashPointId);
    // Lets a batch be received once: the change below moves it out of this status, and a second
    // receipt ends here.
    if (batch.status !== 'AWAITING_RECEIVER') {
      refuse(409, 'The batch has changed.', 'COD_REMITTANCE_RECEIVER_CONFIRM_NOT_ALLOWED');
    }
    const { account } = caller(c);
    const cashiers = point?.authorizedCashierIds ?? [];
    const isDeposit = DEPOSITS.includes(point?.type ?? '');
    // Where a point names its cashiers, a manager who is not among them may not receive. Where it
    // names none, any manager of the operator may. Administrators and finance staff do not depend
    // on the list.
    const mayReceive =
      isDeposit ||
      ['TENANT_ADMIN', 'TENANT_FINANCE'].includes(account.role) ||
      (cashiers.length > 0 ? cashiers.includes(account.id) : account.role === 'TENANT_MANAGER');
    if (!mayReceive) refuse(403, 'Somebody else receives here.', 'COD_RECEIVER_NOT_AUTHORIZED_FOR_CASH_POINT');
    // Either the PIN or the token will do, and one wrong code does no harm if the other fits.
    if (!isDeposit && pin !== batch.pin && handoverToken !== batch.token) {
      refuse(422, 'The code is wrong.', 'COD_REMITTANCE_HANDOVER_AUTH_INVALID');
    }
    const at = c.var.world.clock.version(batch.updatedAt);
    // The counted amount is stored even when it differs from the expected one, and `batchRecord`
    // shows the difference. A receipt without a reference keeps the one given at the opening.
    Object.assign(batch, {
      status: 'AWAITING_DRIVER_CONFIRMATION',
      actualMinor,
      receiverActorId: account.id,
      receiverConfirmedAt: at,
      updatedAt: at,
      receiptReference: receiptReference ?? batch.receiptReference,
    });
    return c.json(batchRecord(batch, c));
  });

/**
 * With `configure`, dispatchers are turned away. Without it, whoever gets past `tenantIdOf` has
 * access.
 */
function networkOf(c: Context<SandboxEnv>, right?: 'configure'): CashNetwork {
  const tenantId = tenantIdOf(c);
  if (right && caller(c).account.role === 'TENANT_DISPATCHER') refuse(403, 'This account may not do that.');
  return cashNetworkOf(c.var.world, tenantId);
}

function ownCashOrders(c: Context<SandboxEnv>): Order[] {
  const tenantId = tenantIdOf(c);
  return cashOrders(c.var.world).filter((order) => order.tenantId === tenantId);
}

const isHeld = (network: CashNetwork, order: Order) => closingBatch(network, order) === undefined;

function openBatch(
  c: Context<SandboxEnv>,
  network: CashNetwork,
  { driverId, currencyCode, cashPointId, orderIds, receiptReference }: z.infer<typeof newBatch>,
): Batch {
  const { world } = c.var;
  const { clock } = world;
  const point = network.points.find((one) => one.id === cashPointId) ?? refuse(404, 'There is no such point.');
  if (!point.active || !isOpenNow(point, clock.now())) refuse(409, 'The point is closed.', 'COD_CASH_POINT_CLOSED');
  if (DEPOSITS.includes(point.type) && !receiptReference) {
    refuse(422, 'A deposit needs its reference.', 'COD_DIRECT_DEPOSIT_REFERENCE_REQUIRED');
  }
  if (network.batches.some((batch) => batch.driverId === driverId && isOpen(batch))) {
    refuse(409, 'The driver has an open batch.', 'COD_DRIVER_ALREADY_HAS_OPEN_BATCH');
  }
  const held = ownCashOrders(c).filter((order) => order.driverId === driverId && isHeld(network, order));
  // Drivers' cash is counted in SYP only, so a batch in USD finds no orders and is refused below.
  const chosen = held.filter((order) => currencyCode === 'SYP' && (!orderIds || orderIds.includes(order.id)));
  // One order that is not held by this driver spoils the whole request: of three ids with one
  // already handed over, two are chosen, and 2 < 3. An id given twice is refused too, as it
  // matches a single order.
  if (orderIds && chosen.length < orderIds.length) {
    refuse(409, 'An order is not eligible.', 'COD_REMITTANCE_ORDER_NOT_ELIGIBLE');
  }
  if (chosen.length === 0) refuse(409, 'Nothing is due.', 'COD_REMITTANCE_NOTHING_DUE');
  // A currency without a capacity has no limit, while 0 means that the point takes nothing. A sum
  // equal to the capacity still fits.
  if (sumOf(chosen, world) > (point.capacityByCurrency?.[currencyCode] ?? Number.POSITIVE_INFINITY)) {
    refuse(409, 'The point cannot take so much.', 'COD_CASH_POINT_CAPACITY_EXCEEDED');
  }
  const createdAt = clock.text();
  // The number follows from the count of batches, so after 12 of them comes `BATCH-0013`; removing
  // a batch from the list would lead to a number used before. The PIN is the end of a random
  // number, filled up with zeros to the six digits that `receipt` demands: 42 becomes `000042`.
  return {
    id: `BATCH-${String(network.batches.length + 1).padStart(4, '0')}`,
    driverId,
    cashPointId,
    receiptReference,
    createdAt,
    updatedAt: createdAt,
    orderIds: chosen.map((order) => order.id),
    status: 'AWAITING_RECEIVER',
    pin: String(crypto.getRandomValues(new Uint32Array(1))[0] ?? 0)
      .slice(-6)
      .padStart(6, '0'),
    token: crypto.randomUUID(),
    createdByActorId: caller(c).account.id,
  };
}

/** The team without those who have left it. */
function staffOf(c: Context<SandboxEnv>): Account[] {
  const tenantId = tenantIdOf(c);
  return c.var.world.accounts.filter(
    (account) => account.tenantId === tenantId && account.role.startsWith('TENANT_') && account.isActive,
  );
}

/**
 * A missing or empty list passes. A single id outside the active team refuses the whole list.
 */
function requireStaff(c: Context<SandboxEnv>, ids: string[] = []): void {
  const staff = staffOf(c).map((account) => account.id);
  if (!ids.every((cashier) => staff.includes(cashier))) {
    refuse(422, 'Nobody of that name works here.', 'COD_CASH_POINT_CASHIER_SCOPE_INVALID');
  }
}

/**
 * Sunday has to come first, because `getUTCDay` counts from it. These are also the keys under
 * which `openingHours` is looked up.
 */
const DAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'];
const DAMASCUS_AHEAD = 3 * 3_600_000;

function isOpenNow({ openingHours = {} }: CashPoint, now: number): boolean {
  // A point without any hours is open at all times. Once it has hours for some day, a day without
  // an entry is closed.
  if (Object.keys(openingHours).length === 0) return true;
  // Shifts the moment and then reads it as UTC, so that weekday and time both belong to the place:
  // 22:30 UTC on a Sunday becomes 01:30 on Monday.
  const there = new Date(now + DAMASCUS_AHEAD);
  const clockTime = there.toISOString().slice(11, 16);
  const windows = openingHours[DAYS[there.getUTCDay()] ?? ''] ?? [];
  // The first minute of a window belongs to it and the last does not: from 09:00 to 17:00, the
  // point is open at 16:59 and closed at 17:00.
  return windows.some(([from, to]) => from <= clockTime && clockTime < to);
}

function pointRecord(point: CashPoint, c: Context<SandboxEnv>) {
  return { ...point, openNow: isOpenNow(point, c.var.world.clock.now()) };
}

function batchRecord(batch: Batch, c: Context<SandboxEnv>) {
  // Takes the PIN and the token out, so that lists and receipts do not show them. A new
  // confidential field of `Batch` has to be named here as well, or it ends up in `shown`.
  const { pin: _, token: __, orderIds, actualMinor, ...shown } = batch;
  const { world } = c.var;
  const { points } = cashNetworkOf(world, tenantIdOf(c));
  const orders = world.orders.filter((order) => orderIds.includes(order.id));
  const point = points.find((one) => one.id === batch.cashPointId);
  const expected = expectedIn(batch, world);
  // A negative difference means that money is missing: 480000 counted against 500000 expected
  // gives `-20000`. Until somebody has counted, the amount is null and the difference `0`.
  return {
    ...shown,
    destinationType: point?.type ?? 'TENANT_OFFICE',
    currencyCode: 'SYP',
    expectedMinor: String(expected),
    actualMinor: actualMinor === undefined ? null : String(actualMinor),
    differenceMinor: String(actualMinor === undefined ? 0 : actualMinor - expected),
    cashPoint: point ? pointRecord(point, c) : null,
    items: orders.map((order) => ({
      id: `${batch.id}-${order.id}`,
      orderId: order.id,
      currencyCode: 'SYP',
      amountMinor: String(cashDueOf(order, world)),
    })),
  };
}

/**
 * An order is either held in full or handed over in full. With 500000 collected, `heldMinor` is
 * `500000` and `remittedMinor` is `0`, and a closing batch swaps the two.
 */
function custodyRecord(network: CashNetwork, order: Order, collectedMinor: number) {
  const held = isHeld(network, order);
  const amount = String(collectedMinor);
  return {
    orderId: order.id,
    driverId: order.driverId,
    merchantId: order.storeId,
    currencyCode: 'SYP',
    totalMinor: amount,
    collectedMinor: amount,
    remittedMinor: held ? '0' : amount,
    heldMinor: held ? amount : '0',
    collectedAt: deliveredAt(order),
    deliveredAt: deliveredAt(order),
    status: held ? 'HELD' : 'REMITTED',
    holderType: held ? 'DRIVER' : 'TENANT',
    holderId: held ? order.driverId : null,
    collectorType: 'DRIVER',
    collectorId: order.driverId,
  };
}
