import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { randomUuid } from '@/platform/randomId';
import { useSessionQuery } from '../useSessionQuery';
import { isOrderOf, type TenantOrderRequest } from './newOrder';
import { createTenantOrder, listCatalog } from './newOrder.api';
import { listTenantOrders } from './tenantOrders.api';

const catalogKey = ['tenant', 'store-catalog'];

/** Read anew with every choice of a store: what has sold out since would only be refused. */
export function useStoreCatalog(merchantId: string) {
  return useSessionQuery({
    key: [...catalogKey, merchantId],
    read: (tenant) => listCatalog(tenant, merchantId),
    needs: merchantId,
    staleTime: 0,
  });
}

/** Resolves to the new order's id. Without an answer, the list of orders tells whether there is one. */
export function useCreateTenantOrder() {
  const { user } = useAuth();
  const cache = useQueryClient();
  /** What was asked for, and is not known to exist. Once it does, the same form asks for another order. */
  const open = useRef({ body: '', key: '', askedAt: 0 });
  const refresh = () => void cache.invalidateQueries({ queryKey: qk.tenant.orders() });

  return useMutation({
    mutationFn: async (request: TenantOrderRequest) => {
      const session = requireUser(user);
      const body = JSON.stringify(request);
      if (open.current.body !== body) open.current = { body, key: randomUuid(), askedAt: serverNow() };
      const { key, askedAt } = open.current;

      const [id] = await settle<string[]>({
        record: 'new order',
        wish: request,
        before: [],
        send: async () => [(await createTenantOrder(session, request, key)).id],
        read: async () => {
          const orders = await listTenantOrders(session);
          refresh();
          return orders.filter(isOrderOf(request, askedAt)).map((order) => order.id);
        },
        isDone: (found) => found.length > 0,
      });
      open.current = { body: '', key: '', askedAt: 0 };
      return id;
    },
    onSettled: refresh,
    // The store may have changed what it sells.
    onError: () => void cache.invalidateQueries({ queryKey: catalogKey }),
  });
}
