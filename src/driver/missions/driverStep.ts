import { isWaitingFor, type OrderStatus, type OrderWaitingFor } from '@/business/orders/orderStatus';

/** The steps of a driver for an order, in this sequence. */
export type DriverStep = 'accept' | 'pickup' | 'journey' | 'handOver';

/**
 * The step for each status that waits for the driver. A new status does not compile without one, because the driver
 * would be left without a button.
 */
const steps: Record<OrderWaitingFor<'driver'>, DriverStep> = {
  ASSIGNED: 'pickup',
  PICKED_UP: 'journey',
  ON_THE_WAY: 'handOver',
};

/** The driver's next step, or undefined for an order that does not wait for the driver. */
export function driverStepOf({ status, accepted }: { status: OrderStatus; accepted: boolean }): DriverStep | undefined {
  if (!isWaitingFor(status, 'driver')) return undefined;
  return status === 'ASSIGNED' && !accepted ? 'accept' : steps[status];
}

/** The status that a step leads to. Accepting has a request of its own, and handing over a screen. */
export const statusAfter = { pickup: 'PICKED_UP', journey: 'ON_THE_WAY' } as const satisfies Partial<
  Record<DriverStep, OrderStatus>
>;
