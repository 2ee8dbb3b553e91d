/*
 * Builds the orders that the sandbox starts with: random past ones, followed by the fixed list of
 * current ones. Both are first reduced to the same short form, which createOrder fills with goods,
 * address and history. The history follows from the status and the time of placing alone, and
 * driver, mission, photo and last update are derived from it, so they agree with each other. One
 * random generator serves all draws in turn, so an added draw shifts those after it.
 */
import type { OrderStatus } from '../../src/business/orders/orderStatus.ts';
import { type Customer, otherCustomers } from '../accounts/people.ts';
import type { QuarterId } from '../accounts/places.ts';
import type { Store } from '../catalogue/stores.ts';
import { type Address, address } from '../checkout/addresses.ts';
import { configure, usualConfiguration } from '../checkout/lines.ts';
import { DAY, MINUTE, timeText } from '../server/clock.ts';
import { createRandom, type Random } from '../server/random.ts';
import { BAGS_AT_THE_DOOR, FIRST_NUMBER, type Order, type Step } from './orders.ts';

/** The steps of a successful order, with the minutes after which each is reached. */
const usualSteps: [OrderStatus, minutes: number, by: Step['by']][] = [
  ['PENDING_STORE_CONFIRMATION', 0, 'CUSTOMER'],
  ['ACCEPTED', 2, 'MERCHANT'],
  ['PREPARING', 4, 'MERCHANT'],
  ['READY', 22, 'MERCHANT'],
  ['ASSIGNED', 25, 'DRIVER'],
  ['PICKED_UP', 33, 'DRIVER'],
  ['ON_THE_WAY', 34, 'DRIVER'],
  ['DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 50, 'DRIVER'],
  ['DELIVERED', 53, 'CUSTOMER'],
  ['COMPLETED', 120, 'SYSTEM'],
];
/** The statuses that end an order without a delivery, and who causes them. */
const otherEnds: Partial<Record<OrderStatus, Step['by']>> = {
  REJECTED: 'MERCHANT',
  CANCELLED: 'CUSTOMER',
  MISSED: 'SYSTEM',
  EXPIRED: 'SYSTEM',
};

/** The current orders when the sandbox starts. Every status occurs, so that each screen has something to show. */
const currentOrders: [
  store: string,
  customer: string,
  OrderStatus,
  minutesAgo: number,
  driver?: string | null,
  group?: string,
][] = [
  ['store-yasmin', 'customer-hiba', 'PENDING_STORE_CONFIRMATION', 1],
  ['store-yasmin', 'customer-mazen', 'CREATED', 3],
  ['store-yasmin', 'customer-salma', 'NEW_ORDER', 5],
  ['store-yasmin', 'customer-anas', 'ACCEPTED', 9],
  ['store-yasmin', 'customer-rula', 'PREPARING', 14],
  ['store-yasmin', 'customer-bassel', 'READY', 24],
  ['store-yasmin', 'customer-dima', 'ASSIGNED', 30, 'driver-tamer'],
  ['store-yasmin', 'customer-ghassan', 'PICKED_UP', 38, 'driver-rami'],
  ['store-yasmin', 'customer-layla', 'ON_THE_WAY', 42, 'driver-khaled'],
  ['store-yasmin', 'customer-lina', 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION', 65, 'driver-rami'],
  ['store-yasmin', 'customer-layla', 'DELIVERED', 190, 'driver-yousef'],
  ['store-yasmin', 'customer-wael', 'COMPLETED', 240, 'driver-omar'],
  ['store-yasmin', 'customer-hiba', 'REJECTED', 260],
  ['store-yasmin', 'customer-mazen', 'MISSED', 300],
  ['store-yasmin', 'customer-salma', 'CANCELLED', 320],
  ['store-yasmin', 'customer-anas', 'EXPIRED', 350],
  ['store-qasioun', 'customer-rula', 'PENDING_STORE_CONFIRMATION', 2],
  ['store-qasioun', 'customer-bassel', 'READY', 26],
  ['store-qasioun', 'customer-adam', 'PREPARING', 12],
  ['store-hara', 'customer-dima', 'READY', 23],
  ['store-napoli', 'customer-ghassan', 'ASSIGNED', 28, 'driver-yousef'],
  // Baskets of two stores: one to be collected together, one to be rated.
  ['store-ghouta', 'customer-rula', 'READY', 25, null, 'group-rula'],
  ['store-shifa', 'customer-rula', 'READY', 25, null, 'group-rula'],
  ['store-nawfara', 'customer-layla', 'DELIVERED', 400, 'driver-omar', 'group-layla'],
  ['store-jazmatieh', 'customer-layla', 'DELIVERED', 400, 'driver-omar', 'group-layla'],
];

/** Customers, stores and drivers of past orders. Those listed more often have more of them. */
const regulars = {
  customers: ['customer-layla', 'customer-layla', 'customer-adam', ...otherCustomers.map(({ id }) => id)],
  stores: [
    'store-yasmin',
    'store-yasmin',
    'store-yasmin',
    'store-qasioun',
    'store-hara',
    'store-ghouta',
    'store-fustuq',
  ],
  drivers: ['driver-yousef', 'driver-yousef', 'driver-omar', 'driver-khaled', 'driver-rami'],
};

/**
 * Together with ORDERS_A_DAY this makes 60 × 6 = 360 past orders.
 */
const DAYS = 60;
const ORDERS_A_DAY = 6;

/**
 * Expects the stores and customers that the lists above name by id. The result is in order of
 * number, not of time: past orders from the oldest day on, then the current ones as listed.
 */
export function createInitialOrders(stores: Store[], customers: Map<string, Customer>, now: number): Order[] {
  const random = createRandom('orders');
  // Limits the free choice of a store below. The regular stores are picked by id, whether listed
  // or not.
  const listed = stores.filter(({ isListed }) => isListed);
  const past = Array.from({ length: DAYS * ORDERS_A_DAY }, (_, index): InitialOrder => {
    // Indexes 0 to 5 give 60 days ago and 354 to 359 give 1. No past order is thus younger than a
    // day, which leaves time for all its steps, the last of which comes after 120 minutes.
    const daysAgo = DAYS - Math.floor(index / ORDERS_A_DAY);
    // Seven in ten orders go to the regular stores, where an id that stands three times among
    // seven gets three sevenths of them. A driver is drawn even for orders that end early;
    // createOrder drops it again.
    return {
      storeId: random.chance(0.7) ? random.pick(regulars.stores) : random.pick(listed).id,
      customerId: random.pick(regulars.customers),
      status: random.chance(0.92) ? 'COMPLETED' : random.pick(['CANCELLED', 'REJECTED', 'MISSED']),
      placedAt: now - daysAgo * DAY - random.between(0, 9 * 60) * MINUTE,
      driverId: random.pick(regulars.drivers),
      groupId: null,
    };
  });
  // Entries that a row leaves out become null. Rows with a group but no driver write the null
  // themselves, to keep the group in its place.
  const current = currentOrders.map(
    ([storeId, customerId, status, minutesAgo, driverId = null, groupId = null]): InitialOrder => {
      return { storeId, customerId, status, placedAt: now - minutesAgo * MINUTE, driverId, groupId };
    },
  );
  // The index runs on through both lists, so the first current order gets FIRST_NUMBER + 360.
  const orders = [...past, ...current].flatMap((beginning, index) => {
    const store = stores.find(({ id }) => id === beginning.storeId);
    const customer = customers.get(beginning.customerId);
    // An order whose store or customer is unknown is left out. Its number stays unused, so the
    // numbers of the others do not shift.
    return store && customer ? [createOrder(FIRST_NUMBER + index, beginning, store, customer, random)] : [];
  });
  // A basket goes to one door, from however many stores it comes.
  const baskets = Map.groupBy(orders, ({ id, groupId }) => groupId ?? id);
  // An order without a group is keyed by its own id and so stands alone. In a real basket each
  // order has drawn its own house number, so the address of the first replaces those of the
  // others.
  for (const [first, ...others] of baskets.values()) {
    for (const order of others) order.address = first?.address ?? order.address;
  }
  return orders;
}

/**
 * What is settled about an order before it has goods or a history. The driver is a candidate, kept
 * if the order gets as far as ASSIGNED.
 */
type InitialOrder = {
  storeId: string;
  customerId: string;
  status: OrderStatus;
  placedAt: number;
  driverId: string | null;
  groupId: string | null;
};

function createOrder(number: number, beginning: InitialOrder, store: Store, customer: Customer, random: Random): Order {
  const { status, placedAt, driverId, groupId } = beginning;
  const id = `ORD-${number}`;
  const steps = stepsTo(status, placedAt);
  // This is the very object in the list of steps, so changing its actor below also changes the
  // history.
  const reachedDriver = steps.find((step) => step.status === 'ASSIGNED');
  // The dispatcher has assigned today's order to Yousef, who has not accepted it yet.
  const isAsked = status === 'ASSIGNED' && driverId === 'driver-yousef';
  if (reachedDriver && isAsked) reachedDriver.by = 'OPERATOR';
  // Stays undefined for orders that were not ready, and these get no mission.
  const readyAt = steps.find((step) => step.status === 'READY')?.at;
  const sold = store.products.filter(({ isActive }) => isActive);
  // The set drops products drawn twice, so an order can have fewer lines than draws: three draws
  // with one repeated give two lines.
  const products = new Set(Array.from({ length: random.between(1, 4) }, () => random.pick(sold)));
  const lines = [...products].map((product, index) => ({
    id: `${id}-${index + 1}`,
    ...configure(product, product.priceMinor, random.between(1, 3), usualConfiguration(product)),
  }));
  // Holds for DELIVERED and COMPLETED too, as their history contains this step.
  const isHandedOver = steps.some((step) => step.status === 'DELIVERED_BY_DRIVER_PENDING_CUSTOMER_CONFIRMATION');
  // Orders of one group get the same mission id, which marks them as collected together; an order
  // without a group uses its own id. The driver's acceptance is dated to the ASSIGNED step, unless
  // the driver has only been asked. updatedAt equals the time of the last step, and later
  // revisions are checked against it.
  return {
    id,
    groupId,
    tenantId: store.tenantId,
    storeId: store.id,
    customerId: customer.id,
    customerName: customer.name,
    customerPhone: customer.phone,
    driverId: reachedDriver ? driverId : null,
    rejectedDriverIds: [],
    lines,
    deliveryFeeMinor: store.delivery.type === 'FIXED' ? store.delivery.feeMinor : 10_000_00,
    discountMinor: 0,
    paymentMethod: random.chance(0.75) ? 'COD' : 'SHAM_CASH',
    address: homeOf(customer, placedAt, random),
    notes: random.chance(0.2) ? 'الرجاء الاتصال عند الوصول، الجرس لا يعمل.' : '',
    prepMinutes: store.prepMinutes[1],
    steps,
    mission: readyAt ? { id: `mission-${groupId ?? id}`, offeredAt: readyAt, offeredTo: [] } : undefined,
    driverAcceptedAt: isAsked ? null : (reachedDriver?.at ?? null),
    photoUrl: isHandedOver ? BAGS_AT_THE_DOOR : null,
    signatureUrl: null,
    updatedAt: steps.at(-1)?.at ?? timeText(placedAt),
  };
}

/**
 * Writes the history that leads to a status, with at least one step. Times count from placedAt, so
 * an order must be placed long enough ago: READY needs 22 minutes, or its last step would lie in
 * the future.
 */
function stepsTo(status: OrderStatus, placedAt: number): [Step, ...Step[]] {
  const first: Step = { status: 'PENDING_STORE_CONFIRMATION', at: timeText(placedAt), by: 'CUSTOMER' };
  // These two statuses replace the usual first step instead of following it.
  if (status === 'CREATED' || status === 'NEW_ORDER') return [{ ...first, status }];
  const end = otherEnds[status];
  if (end) {
    // Ends by the system come after 15 minutes, those by people after 3: a MISSED order placed 300
    // minutes ago ended 285 minutes ago.
    const minutes = end === 'SYSTEM' ? 15 : 3;
    return [first, { status, at: timeText(placedAt + minutes * MINUTE), by: end }];
  }
  // Counts the steps up to and including the status. ACCEPTED stands at index 1, so the length is
  // 2 and the slice adds one step to the first. For PENDING_STORE_CONFIRMATION the length is 1 and
  // nothing is added.
  const length = usualSteps.findIndex(([passed]) => passed === status) + 1;
  const later = usualSteps.slice(1, length).map(([passed, minutes, by]) => ({
    status: passed,
    at: timeText(placedAt + minutes * MINUTE),
    by,
  }));
  return [first, ...later];
}

/**
 * Customers named here live in the same quarter in all their orders; for the others it is drawn
 * for each order.
 */
const homes: Record<string, QuarterId> = { 'customer-layla': 'mezzeh', 'customer-adam': 'malki' };
const otherHomes: QuarterId[] = ['mazraa', 'qassaa', 'shaalan', 'kafrSousa', 'midan', 'tijara'];

function homeOf({ id }: Customer, placedAt: number, random: Random): Address {
  // Draws from the generator just when the customer has no fixed quarter.
  const quarter = homes[id] ?? random.pick(otherHomes);
  return address(`${id}-home`, id, 'HOME', quarter, String(random.between(1, 60)), placedAt);
}
