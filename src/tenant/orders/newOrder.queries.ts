import { qk } from '@/core/queryKeys';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { isOrderOf, type TenantOrderRequest } from './newOrder';
import { createTenantOrder, listCatalog } from './newOrder.api';
import type { TenantOrderRow } from './tenantOrders';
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

type NewOrder = {
  request: TenantOrderRequest;
  /** When the form was first sent. It tells one form from the next, and its order from earlier ones. */
  askedAt: number;
};
type Found = { id?: string; orders: TenantOrderRow[] };

/** Resolves to the new order's id. Without an answer, the list of orders tells whether there is one. */
export function useCreateTenantOrder() {
  return useCommand<NewOrder, Found>({
    role: 'tenant',
    lock: ({ askedAt }) => `new order ${askedAt}`,
    plan: (session, { request, askedAt }) => {
      const isIt = isOrderOf(request, askedAt);
      return {
        record: `new order ${askedAt}`,
        form: String(askedAt),
        intent: request,
        before: { orders: [] },
        send: async (_, keyFor) => ({
          id: (await createTenantOrder(session, request, keyFor(request))).id,
          orders: [],
        }),
        read: async () => {
          const orders = await listTenantOrders(session);
          return { id: orders.find(isIt)?.id, orders };
        },
        isDone: ({ orders }) => orders.some(isIt),
      };
    },
    // After a refusal, the store may have changed what it sells.
    changes: () => [qk.tenant.orders(), catalogKey],
  });
}
