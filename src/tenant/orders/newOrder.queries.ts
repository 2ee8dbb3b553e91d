import { beforeSending } from '@/core/apiError';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { ChangedMeanwhileError } from '@/ui/commands/commandFailure';
import { useCommand } from '@/ui/commands/useCommand';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { listTenantMerchants } from '../partners/partners.api';
import { isOrderOf, previewOf, requestOf, type TenantOrderDraft } from './newOrder';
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
  });
}

type NewOrder = {
  draft: TenantOrderDraft;
  /** The total that the form showed, in hundredths. The customer has been told this price. */
  shownTotal: number;
  /** Time at which the form was first sent. It tells one form from the next, and its order from earlier ones. */
  askedAt: number;
};
type Found = { id?: string; orders: TenantOrderRow[] };

/** Creates an order and resolves to its id. After a lost answer, the order is searched in the list of orders. */
export function useCreateTenantOrder() {
  return useCommand<NewOrder, Found>({
    role: 'tenant',
    lock: ({ askedAt }) => `new order ${askedAt}`,
    plan: (session, { draft, shownTotal, askedAt }) => {
      const { merchantId } = draft;
      const request = requestOf(draft);
      const isIt = isOrderOf({ ...request, total: shownTotal }, askedAt);
      return {
        record: `new order ${askedAt}`,
        form: String(askedAt),
        intent: request,
        before: { orders: [] },
        send: async (_, keyFor) => {
          // The server charges today's prices, which a colleague or the store may have changed since they were shown.
          const [stores, products] = await beforeSending(readPrices(session, draft));
          const rate = stores.merchants.find(({ id }) => id === merchantId)?.deliveryRate;
          if (shownTotal !== previewOf(draft, products ?? [], rate).total) {
            throw new ChangedMeanwhileError([qk.tenant.merchants(), stores], [[...catalogKey, merchantId], products]);
          }
          return { id: (await createTenantOrder(session, request, keyFor(request))).id, orders: [] };
        },
        read: async () => {
          const orders = await listTenantOrders(session);
          return { id: orders.find(isIt)?.id, orders };
        },
        isDone: ({ orders }) => orders.some(isIt),
      };
    },
    // Products and delivery fees are read again as well: after a refusal, they may have changed.
    changes: () => [qk.tenant.orders(), catalogKey, qk.tenant.merchants()],
  });
}

/**
 * The products are read only for an order that holds one: any other can be entered although they cannot be read. Those
 * on view then stay.
 */
const readPrices = (session: MobileSession, { merchantId, items }: TenantOrderDraft) =>
  Promise.all([
    listTenantMerchants(session),
    items.some(({ productId }) => productId) ? listCatalog(session, merchantId) : undefined,
  ]);
