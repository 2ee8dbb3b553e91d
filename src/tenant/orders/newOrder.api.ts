/*
 * Reads a store's catalog and posts a new order, both with the session's call options. Each
 * request hands `http` a schema for its answer.
 */
import { z } from 'zod';
import { call } from '@/core/call';
import { http } from '@/core/http';
import type { MobileSession } from '@/core/session/record';
import { catalogSchema, type TenantOrderRequest } from './newOrder';

/**
 * Unwraps the answer, so callers hold a plain array that `previewOf` can search by product id.
 */
export async function listCatalog(session: MobileSession, merchantId: string) {
  const { products } = await http({
    path: '/api/tenant/orders/catalog',
    query: { merchantId },
    ...call(session),
    answer: catalogSchema,
  });
  return products;
}

/** Creates an order. The server creates only one order for each idempotency key. */
export function createTenantOrder(session: MobileSession, request: TenantOrderRequest, key: string) {
  return http({
    method: 'POST',
    path: '/api/tenant/orders',
    ...call(session, { 'idempotency-key': key }),
    body: request,
    answer: z.object({ id: z.string() }),
  });
}
