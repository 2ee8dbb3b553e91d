import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useCustomer } from '@/accounts/useCustomer';
import type { CustomerDeals } from '@/catalogue/marketplace';
import { listCustomerDeals } from '@/catalogue/marketplace.api';
import { qk } from '@/core/queryKeys';
import { requireUser } from '@/core/session/guard';
import { useSessionQuery } from '@/ui/reads/useSessionQuery';
import { listCustomerNotifications, markAllCustomerNotificationsRead, markCustomerNotificationRead } from './home.api';

type DealsOptions = {
  enabled?: boolean;
  /** Leaves out the offers of stores that do not deliver to the customer's address. */
  serviceableOnly?: boolean;
};

export function useCustomerDeals({ enabled = true, serviceableOnly = false }: DealsOptions = {}) {
  return useSessionQuery({
    role: 'customer',
    key: [...qk.customer.deals(), serviceableOnly],
    read: (customer) => listCustomerDeals(customer, serviceableOnly),
    enabled,
    select: withoutTime,
    // Offers last for days, and the answer is long.
    staleTime: 30_000,
    refetchInterval: 60_000,
  });
}

/** The offers without the time of the answer, which changes with every poll and would render them again. */
function withoutTime(deals: CustomerDeals): CustomerDeals {
  return { ...deals, generatedAt: undefined };
}

export function useCustomerNotifications({ enabled = true }: { enabled?: boolean } = {}) {
  return useSessionQuery({
    role: 'customer',
    key: qk.customer.notifications(),
    read: listCustomerNotifications,
    enabled,
  });
}

export function useMarkCustomerNotificationRead() {
  const { user } = useCustomer();
  const refresh = useNotificationRefresh();
  return useMutation({
    mutationFn: async (notificationId: string) => {
      await markCustomerNotificationRead(requireUser(user), notificationId);
      return notificationId;
    },
    onSuccess: refresh,
  });
}

export function useMarkAllCustomerNotificationsRead() {
  const { user } = useCustomer();
  const refresh = useNotificationRefresh();
  return useMutation({
    mutationFn: async () => {
      await markAllCustomerNotificationsRead(requireUser(user));
      return true;
    },
    onSuccess: refresh,
  });
}

/** Reads the notifications again. The command waits for it, so that the badge is right when the command has ended. */
function useNotificationRefresh() {
  const cache = useQueryClient();
  return () => cache.invalidateQueries({ queryKey: qk.customer.notifications() });
}
