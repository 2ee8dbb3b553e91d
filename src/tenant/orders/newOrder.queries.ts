import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { isAnswerMissing } from '@/core/apiError';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import { serverNow } from '@/core/serverClock';
import { requireUser } from '@/core/session/oneCommand';
import { settle } from '@/core/settle';
import { randomUuid } from '@/platform/randomId';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { isOrderOf, type TenantOrderRequest } from './newOrder';
import { createTenantOrder, listCatalog } from './newOrder.api';
import { listTenantOrders } from './tenantOrders.api';

const catalogKey = ['tenant', 'store-catalog'];

/** Read anew with every choice of a store: what has sold out since would only be refused. */
export function useStoreCatalog(merchantId: string) {
  return useSessionQuery({
    role: 'tenant',
    key: [...catalogKey, merchantId],
    read: (tenant) => listCatalog(tenant, merchantId),
    needs: merchantId,
    staleTime: 0,
  });
}

/** What was asked for, and of which nobody knows yet whether it exists. */
type OpenRequest = { request: TenantOrderRequest; body: string; key: string; askedAt: number };

/**
 * Resolves to the new order's id. Without an answer, the list of orders tells whether there is one. When it turns out
 * that the order was created before its last change, nothing is sent: one customer would get two.
 */
export function useCreateTenantOrder() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const open = useRef<OpenRequest>(undefined);
  const refresh = () => void cache.invalidateQueries({ queryKey: qk.tenant.orders() });

  return useMutation({
    mutationFn: async (request: TenantOrderRequest) => {
      const session = requireUser(user);
      const find = async (asked: OpenRequest) => {
        const orders = await listTenantOrders(session);
        refresh();
        return orders.filter(isOrderOf(asked.request, asked.askedAt)).map(({ id }) => id);
      };

      const body = JSON.stringify(request);
      if (open.current && open.current.body !== body) {
        const [id] = await find(open.current);
        open.current = undefined;
        if (id) return { id, isWithoutChange: true };
      }
      open.current ??= { request, body, key: randomUuid(), askedAt: serverNow() };
      const asked = open.current;

      const [id] = await settle<string[]>({
        record: 'new order',
        wish: request,
        before: [],
        send: async () => [(await createTenantOrder(session, request, asked.key)).id],
        read: () => find(asked),
        isDone: (found) => found.length > 0,
      });
      open.current = undefined;
      return { id, isWithoutChange: false };
    },
    onSettled: refresh,
    onError: (error) => {
      if (!isAnswerMissing(error)) open.current = undefined;
      // The store may have changed what it sells.
      void cache.invalidateQueries({ queryKey: catalogKey });
    },
  });
}
