/*
 * Supplies the customers and drivers of the sandbox, each drawn partly from accounts and partly
 * from a fixed list of samples. An account counts as a customer or a driver if it has a
 * `customerId` or `driverId`, and that id, not the account's own, becomes the person's id.
 * `customersOf` builds a new map on each call, and `createDrivers` builds the drivers' starting
 * state.
 */
import type { DriverRate } from '../orders/orders.ts';
import { timeText } from '../server/clock.ts';
import type { Account } from './accounts.ts';
import { cityQuarters, type Point } from './places.ts';
import { TENANT } from './tenant.ts';

export type Customer = { id: string; name: string; phone: string };

/** Sample customers without an account, whose orders the stores see. */
export const otherCustomers: Customer[] = [
  ['customer-hiba', 'هبة الأيوبي', '+963933100201'],
  ['customer-mazen', 'مازن السمان', '+963933100202'],
  ['customer-salma', 'سلمى العظم', '+963933100203'],
  ['customer-anas', 'أنس البيطار', '+963933100204'],
  ['customer-rula', 'رولا مارديني', '+963933100205'],
  ['customer-bassel', 'باسل الحلبي', '+963933100206'],
  ['customer-dima', 'ديما شربجي', '+963933100207'],
  ['customer-ghassan', 'غسان عبد الرحمن القوتلي', '+963933100208'],
  ['customer-lina', 'لينا خوري', '+963933100209'],
  ['customer-wael', 'وائل زيتوني', '+963933100210'],
].map(([id = '', name = '', phone = '']) => ({ id, name, phone }));

/** All customers by id, with and without an account. */
export function customersOf(accounts: Account[]): Map<string, Customer> {
  const signedUp = accounts.flatMap(({ customerId: id, name, phone }) => (id ? [{ id, name, phone }] : []));
  // A later entry replaces an earlier one with the same id, so a sample customer would win over an
  // account that used his id.
  return new Map([...signedUp, ...otherCustomers].map((customer) => [customer.id, customer]));
}

export type Driver = Customer & {
  tenantId: string;
  vehicle: 'BICYCLE' | 'MOTORBIKE' | 'CAR' | 'VAN' | 'SCOOTER';
  isOnline: boolean;
  /**
   * Null while no position is known. `createDrivers` sets it together with `seenAt`: either both
   * are null or both have a value.
   */
  position: Point | null;
  seenAt: string | null;
  /** Terms that the operator set when it approved the driver. Without them, the default pay applies. */
  terms?: { employmentType: 'EMPLOYED' | 'CONTRACTOR'; payoutRule: DriverRate };
};

const colleagues: [id: string, name: string, phone: string, Driver['vehicle'], isOnline: boolean][] = [
  ['driver-khaled', 'خالد المصري', '+963944200301', 'MOTORBIKE', true],
  ['driver-rami', 'رامي حداد', '+963944200302', 'BICYCLE', true],
  ['driver-tamer', 'تامر عبود', '+963944200304', 'MOTORBIKE', true],
  ['driver-nizar', 'نزار الشامي', '+963944200305', 'MOTORBIKE', true],
  ['driver-wissam', 'وسام خضور', '+963944200306', 'CAR', true],
  ['driver-majd', 'مجد الدين قصاب', '+963944200303', 'CAR', false],
];

/** Drivers with an account start offline. */
export function createDrivers(accounts: Account[], now: number): Driver[] {
  // An account without a `tenantId` goes to the default operator. Accounts without a `driverId`
  // yield an empty array, which `flatMap` drops.
  const signedUp = accounts.flatMap(({ driverId: id, name, phone, tenantId = TENANT.id }): Driver[] =>
    id ? [{ id, name, phone, tenantId, vehicle: 'MOTORBIKE', isOnline: false, position: null, seenAt: null }] : [],
  );
  const others = colleagues.map(([id, name, phone, vehicle, isOnline], index): Driver => {
    // Spreads the online drivers over the city by their index: the first stands in Mezzeh, the
    // second in Malki. The value is the quarter object itself and not a copy, so a driver is moved
    // by giving him a new position, never by changing `lat` or `lng` in place.
    const position = isOnline ? (cityQuarters[index] ?? null) : null;
    return { id, name, phone, tenantId: TENANT.id, vehicle, isOnline, position, seenAt: position && timeText(now) };
  });
  return [...signedUp, ...others];
}
