import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { randomUuid } from '@/platform/randomId';
import { useSessionQuery } from '../useSessionQuery';
import { ordersLike, type TenantOrderRequest } from './newOrder';
import { createTenantOrder, listCatalog } from './newOrder.api';
import type { TenantOrderRow } from './tenantOrders';
import { listTenantOrders } from './tenantOrders.api';

export function useStoreCatalog(merchantId: string) {
  return useSessionQuery({
    key: ['tenant', 'store-catalog', merchantId],
    read: (tenant) => listCatalog(tenant, merchantId),
    needs: merchantId,
  });
}

type Creation = { request: TenantOrderRequest; known: TenantOrderRow[] };

/** Resolves to the new order's id. Without an answer, the list of orders tells whether there is one. */
export function useCreateTenantOrder() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const last = useRef({ body: '', key: '' });
  const refresh = () => void cache.invalidateQueries({ queryKey: qk.tenant.orders() });

  return useMutation({
    mutationFn: async ({ request, known }: Creation) => {
      const session = requireUser(user);
      const body = JSON.stringify(request);
      if (last.current.body !== body) last.current = { body, key: randomUuid() };
      const { key } = last.current;

      const before = ordersLike(request, known);
      const isNew = (id: string, earlier: string[]) => !earlier.includes(id);
      const after = await settle({
        record: 'new order',
        wish: request,
        before,
        send: async (earlier) => [(await createTenantOrder(session, request, key)).id, ...earlier],
        read: async () => {
          const orders = await listTenantOrders(session);
          refresh();
          return ordersLike(request, orders);
        },
        isDone: (now, earlier) => now.some((id) => isNew(id, earlier)),
      });
      return after.find((id) => isNew(id, before)) ?? after[0];
    },
    onSettled: refresh,
  });
}
