/*
 * Sends the two tenant requests of driver assignment: one reads who can take an order, the other
 * gives it to a driver.
 */
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { type DispatchAssignment, eligibleDriversSchema } from './dispatch';

/**
 * The schema checks the answer, and the drivers are returned in the server's order.
 */
export async function findEligibleDrivers(session: MobileSession, orderId: string) {
  const { drivers } = await http({
    path: '/api/tenant/orders/{orderId}/eligible-drivers',
    values: { orderId },
    ...call(session),
    answer: eligibleDriversSchema,
  });
  return { candidates: drivers };
}

/**
 * Only driverId and expectedUpdatedAt form the body, since orderId is already in the path.
 */
export async function assignDriver(session: MobileSession, { orderId, ...body }: DispatchAssignment): Promise<void> {
  await http({
    method: 'POST',
    path: '/api/tenant/orders/{orderId}/assign-driver',
    values: { orderId },
    ...call(session),
    body,
  });
}
