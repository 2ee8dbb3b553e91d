/*
 * Reads the operator's orders from the server, either the whole list or one order with its
 * details. Each answer passes through a schema that requires a record with an id and then
 * normalizes it, so callers never handle the raw fields.
 */
import { readFinishedOnce } from '@/business/orders/finishedOrders';
import { call } from '@/core/call';
import { recordWithId } from '@/core/fields';
import { http } from '@/core/http';
import { eachOnce, listAnswer } from '@/core/listOf';
import type { MobileSession } from '@/core/session/record';
import { normalizeTenantOrderDetails } from '../orderDetail/orderDetail';
import { normalizeTenantOrderListRow } from './tenantOrders';

/**
 * Built once for the module, so that all reads of the list share one wrapped normalizer. The names
 * added in the queries are remembered per row object, which helps only as long as unchanged rows
 * remain the same objects.
 */
const tenantOrdersSchema = listAnswer(recordWithId.transform(readFinishedOnce(normalizeTenantOrderListRow))).transform(
  eachOnce,
);
const tenantOrderSchema = recordWithId.transform(normalizeTenantOrderDetails);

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
    answer: tenantOrderSchema,
  });
}
