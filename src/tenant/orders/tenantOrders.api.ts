import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { normalizeTenantOrderListRow } from './tenantOrders';

const tenantOrder = z.looseObject({ id: z.string() }).transform(normalizeTenantOrderListRow);

export function listTenantOrders(session: MobileSession) {
  return http({ path: '/api/tenant/orders', ...call(session), answer: z.array(tenantOrder) });
}

export function getTenantOrder(session: MobileSession, orderId: string) {
  return http({ path: '/api/tenant/orders/{orderId}', values: { orderId }, ...call(session), answer: tenantOrder });
}
