import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import { listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { normalizeTenantOrderDetails } from '../orderDetail/orderDetail';
import { normalizeTenantOrderListRow } from './tenantOrders';

const tenantOrder = z.looseObject({ id: z.string() });

const tenantOrdersSchema = listAnswer(tenantOrder.transform(normalizeTenantOrderListRow));

export function listTenantOrders(session: MobileSession) {
  return http({
    path: '/api/tenant/orders',
    ...call(session),
    answer: tenantOrdersSchema,
  });
}

export function getTenantOrder(session: MobileSession, orderId: string) {
  return http({
    path: '/api/tenant/orders/{orderId}',
    values: { orderId },
    ...call(session),
    answer: tenantOrder.transform(normalizeTenantOrderDetails),
  });
}
