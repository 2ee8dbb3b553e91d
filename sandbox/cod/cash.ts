import { DAMASCUS } from '../accounts/places.ts';
import { TENANT } from '../accounts/tenant.ts';
import { deliveredAt, type Order } from '../orders/orders.ts';
import { cashDueOf } from '../payments/payments.ts';
import { DAY, type Due, MINUTE, timeText } from '../server/clock.ts';
import type { World } from '../server/world.ts';

export type CashPoint = {
  id: string;
  type: string;
  name: string;
  governorateId?: string | null;
  cityId?: string | null;
  zoneId?: string | null;
  notes?: string | null;
  address?: string | null;
  latitude?: number | null;
  longitude?: number | null;
  /** Empty for a point that is always open. */
  openingHours?: Record<string, [string, string][]>;
  acceptedCurrencies: string[];
  capacityByCurrency?: Record<string, number>;
  authorizedCashierIds: string[];
  active: boolean;
  priority: number;
  updatedAt: string;
};

/**
 * The cash that a driver hands over at once. It holds orders and no amounts, so that its sums always match the orders.
 */
export type Batch = {
  id: string;
  driverId: string;
  cashPointId: string;
  orderIds: string[];
  status: 'AWAITING_RECEIVER' | 'AWAITING_DRIVER_CONFIRMATION' | 'UNDER_REVIEW' | 'CLOSED' | 'CANCELLED';
  actualMinor?: number;
  receiptReference?: string;
  pin: string;
  token: string;
  createdByActorId: string;
  receiverActorId?: string;
  receiverConfirmedAt?: string;
  driverConfirmedAt?: string;
  closedAt?: string;
  createdAt: string;
  updatedAt: string;
};

export type CashPolicy = {
  directDepositPriority: boolean;
  cashPointNetworkEnabled: boolean;
  tenantOfficeFallback: boolean;
  endOfShiftRequired: boolean;
  maxCustodyAgeMinutes: number;
  thresholdByCurrency: Record<string, number>;
  dailyCutoffLocalTime: string | null;
  blockNewCodAssignmentsWhenDue: boolean;
};

export type CashNetwork = { policy: CashPolicy; points: CashPoint[]; batches: Batch[] };

const newPolicy: CashPolicy = {
  directDepositPriority: false,
  cashPointNetworkEnabled: true,
  tenantOfficeFallback: true,
  endOfShiftRequired: true,
  maxCustodyAgeMinutes: 1440,
  thresholdByCurrency: { SYP: 2_000_000_00 },
  dailyCutoffLocalTime: null,
  blockNewCodAssignmentsWhenDue: false,
};

const CASH_AT_DRIVERS = 2 * DAY;

/**
 * The cash network of each operator. Cash that was collected more than `CASH_AT_DRIVERS` ago has been handed over in
 * weekly batches.
 */
export function createCashNetworks(market: CashFlow, now: number): Map<string, CashNetwork> {
  const points = createPoints(timeText(now - 30 * DAY));
  const settled = cashOrders(market).filter((order) => Date.parse(deliveredAt(order) ?? '') < now - CASH_AT_DRIVERS);
  const weeks = Map.groupBy(settled, (order) => {
    const week = Math.floor(Date.parse(deliveredAt(order) ?? '') / (7 * DAY));
    return `${order.driverId} ${week}`;
  });
  const batches = [...weeks.values()].map((delivered, index): Batch => {
    const last = Math.max(...delivered.map((order) => Date.parse(deliveredAt(order) ?? '')));
    const at = timeText(Math.min(last + 3 * 60 * MINUTE, now - CASH_AT_DRIVERS));
    return {
      id: `BATCH-${String(index + 1).padStart(4, '0')}`,
      driverId: delivered[0]?.driverId ?? '',
      cashPointId: 'point-office',
      orderIds: delivered.map(({ id }) => id),
      status: 'CLOSED',
      actualMinor: sumOf(delivered, market),
      pin: '000000',
      token: crypto.randomUUID(),
      createdByActorId: 'tenant',
      receiverActorId: 'tenant',
      createdAt: at,
      receiverConfirmedAt: at,
      driverConfirmedAt: at,
      closedAt: at,
      updatedAt: at,
    };
  });
  return new Map([[TENANT.id, { policy: newPolicy, points, batches }]]);
}

export function cashNetworkOf(world: World, tenantId: string): CashNetwork {
  const known = world.cashNetworks.get(tenantId);
  if (known) return known;
  const empty: CashNetwork = { policy: newPolicy, points: [], batches: [] };
  world.cashNetworks.set(tenantId, empty);
  return empty;
}

function createPoints(updatedAt: string): CashPoint[] {
  const usual = {
    governorateId: DAMASCUS.governorateId,
    cityId: null,
    zoneId: null,
    notes: null,
    acceptedCurrencies: ['SYP'],
    active: true,
    priority: 100,
    updatedAt,
  };
  return [
    {
      ...usual,
      id: 'point-office',
      type: 'TENANT_OFFICE',
      name: 'مكتب المزة',
      address: 'أوتوستراد المزة 3',
      latitude: 33.503,
      longitude: 36.256,
      authorizedCashierIds: [],
      openingHours: {},
    },
    {
      ...usual,
      id: 'point-bank',
      type: 'BANK_DEPOSIT',
      name: 'الحساب البنكي',
      acceptedCurrencies: ['SYP', 'USD'],
      authorizedCashierIds: [],
    },
    {
      ...usual,
      id: 'point-maya',
      type: 'AUTHORIZED_CASHIER',
      name: 'Maya Hariri',
      authorizedCashierIds: ['tenant2'],
      capacityByCurrency: { SYP: 3_000_000_00 },
    },
  ];
}

type CashFlow = Pick<World, 'orders' | 'payments'>;

/** Orders for which a driver collected cash at the door: the whole amount, or what the wallet had not paid. */
export function cashOrders(world: CashFlow): Order[] {
  return world.orders.filter((order) => order.driverId && deliveredAt(order) !== null && cashDueOf(order, world) > 0);
}

export function sumOf(orders: Order[], world: CashFlow): number {
  return orders.reduce((sum, order) => sum + cashDueOf(order, world), 0);
}

/** The batch in which the order's cash was handed over and confirmed by both sides. */
export function closingBatch({ batches }: CashNetwork, { id }: Order): Batch | undefined {
  return batches.find(({ status, orderIds }) => status === 'CLOSED' && orderIds.includes(id));
}

/** What a driver has collected and not handed over yet. */
export function cashWith(driverId: string, world: World): number {
  const collected = cashOrders(world).filter((order) => order.driverId === driverId);
  return sumOf(
    collected.filter((order) => !closingBatch(cashNetworkOf(world, order.tenantId), order)),
    world,
  );
}

export const isOpen = ({ status }: Batch) => status !== 'CLOSED' && status !== 'CANCELLED';

export function expectedIn({ orderIds }: Batch, world: World): number {
  return sumOf(
    world.orders.filter(({ id }) => orderIds.includes(id)),
    world,
  );
}

/** How long support takes to look into a difference. */
const REVIEW = 60 * MINUTE;

function reviewsDue(world: World): Due[] {
  return [...world.cashNetworks.values()].flatMap(({ batches }) =>
    batches
      .filter(({ status }) => status === 'UNDER_REVIEW')
      .map((batch) => ({
        at: Date.parse(batch.updatedAt) + REVIEW / world.pace,
        act: () => {
          const updatedAt = world.clock.version(batch.updatedAt);
          const ending = isCountedAgain(batch, batches, world)
            ? { status: 'CLOSED', closedAt: updatedAt }
            : { status: 'CANCELLED' };
          Object.assign(batch, ending, { updatedAt });
        },
      })),
  );
}

/**
 * Whether support has cancelled a batch with this cash and the same difference before. It does so once, so that a
 * mistyped amount can be mended. What is still missing then is missing. The driver may have collected more meanwhile.
 */
function isCountedAgain(batch: Batch, batches: Batch[], world: World): boolean {
  const differenceOf = (one: Batch) => (one.actualMinor ?? 0) - expectedIn(one, world);
  return batches.some(
    (earlier) =>
      earlier.status === 'CANCELLED' &&
      earlier.orderIds.some((id) => batch.orderIds.includes(id)) &&
      differenceOf(earlier) === differenceOf(batch),
  );
}

/**
 * What happens next to batches: the driver confirms the amount that the receiver has counted, and support ends reviews.
 */
export function batchesDue(world: World): Due[] {
  const confirmations = [...world.cashNetworks.values()].flatMap(({ batches }) =>
    batches
      .filter(({ status }) => status === 'AWAITING_DRIVER_CONFIRMATION')
      .map((batch) => ({
        at: Date.parse(batch.receiverConfirmedAt ?? '') + MINUTE / world.pace,
        act: () => {
          const at = world.clock.version(batch.updatedAt);
          const closes = batch.actualMinor === expectedIn(batch, world);
          Object.assign(batch, {
            status: closes ? 'CLOSED' : 'UNDER_REVIEW',
            driverConfirmedAt: at,
            updatedAt: at,
            ...(closes && { closedAt: at }),
          });
        },
      })),
  );
  return [...confirmations, ...reviewsDue(world)];
}
