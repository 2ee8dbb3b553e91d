import { qk } from '@/core/queryKeys';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { isOrderOf, type TenantOrderRequest } from './newOrder';
import { createTenantOrder, listCatalog } from './newOrder.api';
import type { TenantOrderRow } from './tenantOrders';
import { listTenantOrders } from './tenantOrders.api';

const catalogKey = ['tenant', 'store-catalog'];

/** The store's products. They are read again with each choice of a store, because products may have sold out since. */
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
  /** Time at which the form was first sent. It tells one form from the next, and its order from earlier ones. */
  askedAt: number;
};
type Found = { id?: string; orders: TenantOrderRow[] };

/** Creates an order and resolves to its id. After a lost answer, the order is searched in the list of orders. */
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
    // The products are read again as well: after a refusal, the store may have changed them.
    changes: () => [qk.tenant.orders(), catalogKey],
  });
}
