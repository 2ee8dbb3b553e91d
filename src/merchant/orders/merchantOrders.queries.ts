import { type QueryClient, queryOptions, skipToken, useQueryClient } from '@tanstack/react-query';
import { api } from '@/business/adapter';
import type { Order } from '@/business/orders/order';
import { hasReached } from '@/business/orders/orderStatus';
import { useAuth } from '@/core/auth/AuthProvider';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';
import { merchantSettlements } from '@/finance/statements/merchantSettlements';
import { useRead } from '@/ui/reads/useRead';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { countIn } from '../dashboard/dashboard';
import { classifyMerchantOrderQueue } from './merchantOrders';
import { useStatusChanges } from './orderStatus.queries';
import { type StoreOrder, withContentsBefore } from './storeOrder';

const POLLING_MS = 5_000;

const storeOf = (user: MobileSession | null) => user?.storeId ?? 'no-store';
const listKey = (user: MobileSession | null) => qk.orders.merchantList(user?.tenantId ?? 'unscoped', storeOf(user));

/** The signed-in store's orders in the order of the server's list. */
export function useMerchantOrders() {
  const withChanges = useStatusChanges();
  return useRead({
    ...useOrderList(),
    select: (orders) => orders.map(withChanges),
    refetchInterval: POLLING_MS,
  });
}

/**
 * How many orders wait for the store's answer. The list may be long, so while no screen shows it, it is read again only
 * after a message, and each minute as long as an order waits: no message says that a colleague has answered it.
 */
export function useNewOrderCount(): number {
  const withChanges = useStatusChanges();
  const countNew = (orders: Order[] = []) => countIn('new', orders.map(withChanges)) ?? 0;
  const { data = 0 } = useRead({
    ...useOrderList(),
    select: countNew,
    staleTime: Infinity,
    refetchInterval: ({ state }) => countNew(state.data) > 0 && 60_000,
  });
  return data;
}

/** Whether the store has never had an order. The list may be long, so it is not read again for this alone. */
export function useIsNewStore(): boolean {
  const { data } = useRead({ ...useOrderList(), select: ({ length }) => length === 0, staleTime: Infinity });
  return data === true;
}

function useOrderList() {
  const { user } = useAuth();
  const cache = useQueryClient();
  const readOrders = async (session: MobileSession) => {
    const orders = (await api().orders.list(session)).filter(({ storeId }) => storeId === storeOf(session));
    const lastRead = cache.getQueryData<StoreOrder[]>(listKey(session));
    if (lastRead && deliveriesIn(orders) !== deliveriesIn(lastRead)) readIncomeAgain(cache);
    const known = new Set(lastRead?.map(({ id }) => id));
    // The notifications ring for it, as its push message may be late.
    if (lastRead && orders.some(({ id }) => !known.has(id))) {
      void cache.invalidateQueries({ queryKey: qk.merchant.notifications() }, { cancelRefetch: false });
    }
    return withContentsBefore(orders, lastRead);
  };
  return queryOptions({ queryKey: listKey(user), queryFn: user ? () => readOrders(user) : skipToken });
}

/** A text that changes with each delivery. */
function deliveriesIn(orders: Order[]): string {
  return orders.flatMap(({ id, status }) => (hasReached(status, 'DELIVERED') ? `${id} ${status}` : [])).join();
}

/** Reads again what the store has earned, on whatever screen, as a phone may get no message of a delivery. */
function readIncomeAgain(cache: QueryClient): void {
  const income = [qk.merchant.income(), qk.finance.merchant(), qk.finance.account()];
  for (const queryKey of income) void cache.invalidateQueries({ queryKey });
}

/** One order, polled. Until the first answer it shows the order as the cached list has it. */
export function useMerchantOrderDetails(orderId: string) {
  const { user } = useAuth();
  const cache = useQueryClient();
  const readOrder = async (session: MobileSession): Promise<StoreOrder> => {
    const order = await api().orders.details(session, orderId);
    const lastRead = cache.getQueryData<StoreOrder>(qk.orders.details(orderId));
    return withContentsBefore([order], lastRead && [lastRead])[0] ?? order;
  };
  return useRead({
    queryKey: qk.orders.details(orderId),
    queryFn: user && orderId ? () => readOrder(user) : skipToken,
    initialData: () => cache.getQueryData<StoreOrder[]>(listKey(user))?.find(({ id }) => id === orderId),
    initialDataUpdatedAt: () => cache.getQueryState(listKey(user))?.dataUpdatedAt,
    select: useStatusChanges(),
    refetchInterval: POLLING_MS,
  });
}

export const settlementKey = (orderId: string) => ['merchant', 'orders', orderId, 'settlement-preview'];

/** The settlement of an order. Only delivered orders have one, so it is not requested for the others. */
export function useSettlementPreview({ id, status }: Order) {
  return useSessionQuery({
    role: 'merchant',
    key: settlementKey(id),
    read: async (merchant) =>
      (await merchantSettlements.merchantSummary(merchant)).settlements.find(({ orderId }) => orderId === id) ?? null,
    enabled: classifyMerchantOrderQueue(status) === 'completed',
  });
}
