import { skipToken, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCustomer } from '@/accounts/useCustomer';
import { api } from '@/business/adapter';
import { storeCategoriesObserver, storeCategoriesQueryOptions } from '@/business/catalogue/storeCategoriesQuery';
import {
  listCustomerCategories,
  listCustomerFullMarketplaceCategories,
  listCustomerMarketplaceCategories,
} from '@/catalogue/marketplace.api';
import { untilFirstAnswer } from '@/core/queryCache';
import { qk } from '@/core/queryKeys';
import type { MobileSession } from '@/core/session/record';

/** `availableOnly` counts the stores that deliver to the customer's address, and also names categories without any. */
export function useCustomerMarketplaceCategories(availableOnly = false) {
  const { customer, scope, zoneId, language } = useCustomer();
  return useQuery({
    queryKey: [...qk.customer.categories(), ...scope, zoneId, language, availableOnly],
    queryFn: customer ? () => listCustomerMarketplaceCategories(customer, availableOnly) : skipToken,
    refetchInterval: untilFirstAnswer,
  });
}

export function useCustomerFullMarketplaceCategories() {
  const { customer, scope, language } = useCustomer();
  return useQuery({
    queryKey: [...qk.customer.allCategories(), ...scope, language],
    queryFn: customer ? () => listCustomerFullMarketplaceCategories(customer) : skipToken,
    refetchInterval: untilFirstAnswer,
  });
}

/** The categories of one store's products, for its customers and for its merchant. After a failure it shows none. */
export function useStoreCategories(storeId?: string) {
  const { user, language } = useCustomer();
  const observer = storeCategoriesObserver(user, storeId);
  const { tenantId, accessToken, kxSession } = user ?? {};
  const epoch = useEpoch([observer, tenantId, storeId, accessToken, kxSession, language]);
  const enabled = Boolean(accessToken || kxSession);
  const options = storeCategoriesQueryOptions({ observer, tenantId, storeId, enabled, epoch }, async () =>
    user && storeId ? listStoreCategories(user, storeId) : [],
  );
  const query = useQuery(options);
  return { ...query, data: options.enabled && !query.isError ? query.data : undefined };
}

function listStoreCategories(session: MobileSession, storeId: string) {
  return session.role === 'customer'
    ? listCustomerCategories(session, storeId)
    : api().categories.list(session, storeId);
}

let storeCategoriesEpoch = 0;

function nextEpoch(): number {
  storeCategoriesEpoch += 1;
  return storeCategoriesEpoch;
}

/** A number of its own for each use, and a new one whenever one of the facts changes. */
function useEpoch(facts: unknown[]): number {
  const [current, setCurrent] = useState(() => ({ facts, epoch: nextEpoch() }));
  if (facts.every((fact, index) => fact === current.facts[index])) return current.epoch;
  const next = { facts, epoch: nextEpoch() };
  setCurrent(next);
  return next.epoch;
}
